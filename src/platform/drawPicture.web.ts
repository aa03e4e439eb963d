/** Draws, scales and crops pictures and video frames in browsers, by means of a canvas. */
import type { PictureFormat, PictureSize } from './contracts';
import { keepBlob, readBlob } from './fileStore.web';

/**
 * Loads and decodes an image, so that it can be drawn. Pictures of other hosts can be measured this way, but a canvas
 * that contains them can't be read.
 */
export async function loadImage(address: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = address;
  try {
    await image.decode();
  } catch {
    throw new Error(`The picture could not be read: ${address.slice(0, 200)}`);
  }
  return image;
}

/** Loads an image as far as it can be shown, even if its file is truncated. */
export function showImage(address: string): Promise<HTMLImageElement> {
  const image = new Image();
  return new Promise((resolve, reject) => {
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error(`The picture could not be read: ${address.slice(0, 200)}`));
    image.src = address;
  });
}

/** Returns the size of a picture without decoding it completely, which would take seconds for a photo. */
export async function measureImage(address: string): Promise<PictureSize> {
  const { naturalWidth, naturalHeight } = await showImage(address);
  return { width: naturalWidth, height: naturalHeight };
}

/** Calls `work` with a temporary address for a blob, and revokes the address afterwards. */
export async function withAddress<Result>(blob: Blob, work: (address: string) => Promise<Result>): Promise<Result> {
  const address = URL.createObjectURL(blob);
  try {
    return await work(address);
  } finally {
    URL.revokeObjectURL(address);
  }
}

/**
 * Safari before 16.4 ignores the EXIF orientation of a photo when it makes a bitmap of its file. `OffscreenCanvas` came
 * with the same version.
 */
const canTurnBitmaps = 'OffscreenCanvas' in globalThis;

/**
 * Decodes a picture in the background and frees its memory after `work`. An image element would be decoded on the main
 * thread when it is drawn, which blocks a slow phone for more than a second. It is only used if the browser can't
 * create a bitmap, for example from an SVG.
 */
export async function whileDecoded<Result>(
  picture: Blob,
  work: (decoded: ImageBitmap | HTMLImageElement) => Result | Promise<Result>,
): Promise<Result> {
  const bitmap = canTurnBitmaps && (await createImageBitmap(picture).catch(() => undefined));
  if (!bitmap) return withAddress(picture, async (address) => work(await loadImage(address)));
  try {
    return await work(bitmap);
  } finally {
    bitmap.close();
  }
}

export function toBlob(canvas: HTMLCanvasElement, format: PictureFormat = 'JPEG', quality = 100): Promise<Blob> {
  return new Promise((resolve, reject) => {
    const finish = (blob: Blob | null) =>
      blob ? resolve(blob) : reject(new Error('The picture is too large to be drawn'));
    canvas.toBlob(finish, format === 'PNG' ? 'image/png' : 'image/jpeg', quality / 100);
  });
}

/**
 * The number of pixels that this browser is known to draw on a canvas. Every browser supports the initial number.
 * Larger canvases stay empty on many iPhones, without an error.
 */
let drawn = 4096 * 4096;

function canDraw({ width, height }: PictureSize): boolean {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  try {
    const context = canvas.getContext('2d', { willReadFrequently: true })!;
    context.fillRect(0, 0, 1, 1);
    return context.getImageData(0, 0, 1, 1).data[3] > 0;
  } catch {
    return false;
  } finally {
    // Frees the memory of the canvas immediately, instead of at the next garbage collection.
    canvas.width = canvas.height = 0;
  }
}

/**
 * Returns the given size or, if the browser can't draw so many pixels, the largest possible one with the same
 * proportions.
 */
export function drawableSize({ width, height }: PictureSize): PictureSize {
  const pixels = width * height;
  if (pixels > drawn && !canDraw({ width, height })) {
    const scale = Math.sqrt(drawn / pixels);
    return { width: Math.floor(width * scale), height: Math.floor(height * scale) };
  }
  drawn = Math.max(drawn, pixels);
  return { width, height };
}

export interface Drawing {
  /** The part of the source picture that is drawn, in pixels. */
  area: PictureSize & { x: number; y: number };
  size: PictureSize;
  format?: PictureFormat;
  quality?: number;
}

/** Creates a new picture from a part of another one. `plan` receives the size of the source. */
export function drawAnew(
  source: Blob,
  plan: (picture: PictureSize) => Drawing,
): Promise<PictureSize & { picture: Blob }> {
  return whileDecoded(source, async (decoded) => {
    const { area, size, format, quality } = plan({ width: decoded.width, height: decoded.height });
    const canvas = document.createElement('canvas');
    Object.assign(canvas, drawableSize({ width: Math.round(size.width), height: Math.round(size.height) }));
    const context = canvas.getContext('2d')!;
    context.imageSmoothingQuality = 'high';
    if (format !== 'PNG') {
      // JPEG doesn't support transparency. Phones use a white background too.
      context.fillStyle = '#fff';
      context.fillRect(0, 0, canvas.width, canvas.height);
    }
    context.drawImage(decoded, area.x, area.y, area.width, area.height, 0, 0, canvas.width, canvas.height);
    return { picture: await toBlob(canvas, format, quality), width: canvas.width, height: canvas.height };
  });
}

/** Creates a new picture from a part of another one, as `drawAnew` does, and stores it as a file. */
export async function redraw(
  uri: string,
  plan: (picture: PictureSize) => Drawing,
): Promise<PictureSize & { uri: string }> {
  const { picture, ...size } = await drawAnew(await readBlob(uri), plan);
  return { uri: await keepBlob(picture, picture.type === 'image/png' ? '.png' : '.jpg'), ...size };
}
