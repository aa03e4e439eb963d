import { useEffect, useState } from 'react';
import { Image } from 'react-native';

import type { CloseUpProps } from './CloseUp.types';
import type { PictureSize } from './contracts';
import { copyOf, isDrawable, mostDrawable } from './pictureCopies';
import { pictures } from './pictures';
import { system } from './system';

/** By its true size: what others say of a picture may be wrong, and a larger one would take the phone's memory. */
async function findWhole(uri: string): Promise<(PictureSize & { uri: string }) | undefined> {
  const isRemote = uri.startsWith('http');
  const file = isRemote ? await pictures.cache(uri) : uri;
  const size = await pictures.measure(file);
  if (isDrawable(size)) return { ...size, uri: file };
  const fitted = mostDrawable(size);
  return isRemote ? { ...fitted, uri: copyOf(uri, { ...fitted, quality: 95 }) } : undefined;
}

/**
 * Lies on a picture that somebody looks at closely, with all its pixels. Android otherwise shrinks large files, and
 * iPhones give a picture as many as its view has before it is enlarged: here the view is as large as the file.
 */
export function CloseUp({ uri, width }: CloseUpProps) {
  const [whole, setWhole] = useState<PictureSize & { uri: string }>();
  useEffect(() => {
    let isWanted = true;
    findWhole(uri).then(
      (found) => isWanted && setWhole(found),
      // The picture below stays in sight.
      () => undefined,
    );
    return () => void (isWanted = false);
  }, [uri]);
  if (!whole) return null;

  const own = { width: whole.width / system.pixelRatio, height: whole.height / system.pixelRatio };
  return (
    <Image
      source={{ uri: whole.uri }}
      resizeMethod="none"
      fadeDuration={0}
      style={{
        position: 'absolute',
        left: 0,
        top: 0,
        ...own,
        transformOrigin: 'top left',
        transform: [{ scale: width / own.width }],
      }}
    />
  );
}
