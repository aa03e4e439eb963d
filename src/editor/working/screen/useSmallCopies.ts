import { useEffect } from 'react';

import { files } from '@/platform/files';
import { Images } from '@/services/Images';
import { isPackaged } from '@/templates/pictures';
import { TemplateData } from '@/templates/TemplateData';

import { useStateOf } from '../../workbench/bench';
import type { WorkingBench } from '../WorkingBench';

const longestSide = 1400;

/** Whoever takes a published template over gets its pictures, too: not the photos themselves, but smaller copies. */
export function useSmallCopies(bench: WorkingBench) {
  const { picture, components } = useStateOf(bench, (state) => state.document);
  const addresses = [picture?.uri, ...Object.values(components).map(({ values }) => values.componentImage)];
  const own = addresses.filter((address): address is string => typeof address === 'string' && files.isLocal(address) && !isPackaged(address));
  const key = [...new Set(own)].join('\n');
  useEffect(() => {
    const copies = TemplateData.componentImages;
    for (const uri of key.split('\n').filter((address) => address && !copies[address])) {
      Images.resizeImage({ uri, resizeSize: longestSide, skipBase64: true }).then(
        (copy) => (copies[uri] = copy),
        // Publishing sends a landscape of the app in its place.
        () => undefined,
      );
    }
  }, [key]);
}
