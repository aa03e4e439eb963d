/*
 * Scales pictures and reads them as base64, and hands results to callbacks. resizeImage first
 * measures a picture whose width or height is missing, then passes it on to doResizeImage, which
 * puts remote pictures in the cache before it resizes them. Failures to measure, cache, resize or
 * read go to the error callback, and the returned promise still resolves, so awaiting it doesn't
 * tell whether there is a result.
 */
import type { PictureFormat, PictureSize } from '@/platform/contracts';
import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';

export interface ResizeOptions extends Partial<PictureSize> {
  uri: string;
  /** The picture is scaled to fit a square with sides of this length, in pixels. The default is 1200. */
  resizeSize?: number;
  picType?: PictureFormat;
  /** If true, small pictures are enlarged, because the editor needs pictures of the same size. */
  editorMode?: boolean;
  onCroppedDone: (picture: PictureSize & { uri: string }) => void;
  onCroppedError: (failure: unknown) => void;
}

/**
 * The longer side becomes `side`: with 1200, 3000 x 2000 gives 1200 x 800. The result isn't
 * rounded, so 1100 x 700 gives a height of about 763.6.
 */
function fit({ width, height }: PictureSize, side: number): PictureSize {
  if (width > height) return { width: side, height: (side * height) / width };
  return { width: (side * width) / height, height: side };
}

function isRemote(uri: string) {
  return uri.startsWith('http') && !files.isLocal(uri);
}

export async function doResizeImage(options: ResizeOptions & PictureSize): Promise<void> {
  const { uri, width, height, resizeSize = 1200, picType = 'JPEG', editorMode = false } = options;
  const fits = width <= resizeSize && height <= resizeSize;
  // A picture of 300 x 200 keeps its size, but becomes 1200 x 800 in editor mode.
  const size = fits && !editorMode ? { width, height } : fit({ width, height }, resizeSize);
  let resized;
  try {
    const path = isRemote(uri) ? await pictures.cache(uri) : uri;
    resized = await pictures.resize(path, {
      maxSide: resizeSize,
      format: picType,
      quality: 100,
      enlarge: editorMode,
    });
  } catch (failure) {
    options.onCroppedError(failure);
    return;
  }
  // Outside the try block, so that an exception in this callback isn't reported as a failed
  // resize.
  options.onCroppedDone({ uri: resized.uri, ...size });
}

export async function resizeImage(options: ResizeOptions): Promise<void> {
  const { width, height } = options;
  // A width or height of 0 also counts as unknown.
  if (width && height) return doResizeImage({ ...options, width, height });
  let size;
  try {
    size = await pictures.measure(options.uri);
  } catch (failure) {
    options.onCroppedError(failure);
    return;
  }
  return doResizeImage({ ...options, ...size });
}

interface Base64Request {
  uri: string;
  success: (base64: string) => void;
  error?: (failure: unknown) => void;
}

export async function getImageBase64({ uri, success, error }: Base64Request): Promise<void> {
  if (uri.startsWith('data:image')) {
    success(uri.replace('data:image/png;base64,', '').replace('data:image/jpg;base64,', ''));
    return;
  }
  let base64;
  try {
    base64 = await files.readBase64(uri);
  } catch (failure) {
    error?.(failure);
    return;
  }
  success(base64);
}
