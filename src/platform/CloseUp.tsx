import { useEffect, useState } from 'react';
import { Image } from 'react-native';

import type { CloseUpProps } from './CloseUp.types';
import type { PictureSize } from './contracts';
import { copyOf, isDrawable, mostDrawable } from './pictureCopies';
import { pictures } from './pictures';
import { system } from './system';

/**
 * Returns the picture at full resolution, or the largest copy that Android can draw. Measures the file itself, because
 * the size that a work states for its picture can be wrong, and a picture that is too large would exhaust the phone's
 * memory.
 */
async function findWhole(uri: string): Promise<(PictureSize & { uri: string }) | undefined> {
  const isRemote = uri.startsWith('http');
  const file = isRemote ? await pictures.cache(uri) : uri;
  const size = await pictures.measure(file);
  if (isDrawable(size)) return { ...size, uri: file };
  const fitted = mostDrawable(size);
  return isRemote ? { ...fitted, uri: copyOf(uri, { ...fitted, quality: 95 }) } : undefined;
}

/**
 * Shows a full-resolution copy on top of a picture that the user zooms into. Android downsamples large files, and iOS
 * decodes only as many pixels as a view has before it is enlarged. Therefore this view is as large as the file, and
 * scaled down to the picture.
 */
export function CloseUp({ uri, width }: CloseUpProps) {
  const [whole, setWhole] = useState<PictureSize & { uri: string }>();
  useEffect(() => {
    let isWanted = true;
    findWhole(uri).then(
      (found) => isWanted && setWhole(found),
      // If the full-size picture can't be loaded, the normal one below stays visible.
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
