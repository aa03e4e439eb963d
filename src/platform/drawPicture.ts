/** Pictures and video frames through a canvas, for the browser. */
import type { PictureFormat, PictureSize } from './contracts';
import { keepBlob, readBlob } from './fileStore';

/** Waits until an image can be drawn. Other hosts' pictures can be measured but not drawn. */
export async function loadImage(address: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = address;
  try {
    await image.decode();
  } catch {
    throw new Error(`No readable picture: ${address.slice(0, 200)}`);
  }
  return image;
}

/** An image as far as it can be seen: its file may be cut off. */
export function showImage(address: string): Promise<HTMLImageElement> {
  const image = new Image();
  return new Promise((resolve, reject) => {
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error(`No readable picture: ${address.slice(0, 200)}`));
    image.src = address;
  });
}

/** Reads no more than it must: a whole camera picture takes seconds to decode. */
export async function measureImage(address: string): Promise<PictureSize> {
  const { naturalWidth, naturalHeight } = await showImage(address);
  return { width: naturalWidth, height: naturalHeight };
}

/** Lends the address of a blob for as long as `work` runs. */
export async function withAddress<Result>(blob: Blob, work: (address: string) => Promise<Result>): Promise<Result> {
  const address = URL.createObjectURL(blob);
  try {
    return await work(address);
  } finally {
    URL.revokeObjectURL(address);
  }
}

export function toBlob(canvas: HTMLCanvasElement, format: PictureFormat = 'JPEG', quality = 100): Promise<Blob> {
  return new Promise((resolve, reject) => {
    const finish = (blob: Blob | null) => (blob ? resolve(blob) : reject(new Error('The picture is too large to be drawn')));
    canvas.toBlob(finish, format === 'PNG' ? 'image/png' : 'image/jpeg', quality / 100);
  });
}

export interface Drawing {
  /** The part of the source that is drawn. */
  area: PictureSize & { x: number; y: number };
  size: PictureSize;
  format?: PictureFormat;
  quality?: number;
}

/** Makes a new picture file from a part of another picture. */
export async function redraw(uri: string, plan: (picture: PictureSize) => Drawing): Promise<PictureSize & { uri: string }> {
  return withAddress(await readBlob(uri), async (address) => {
    const image = await loadImage(address);
    const { area, size, format, quality } = plan({ width: image.naturalWidth, height: image.naturalHeight });
    const canvas = document.createElement('canvas');
    canvas.width = Math.round(size.width);
    canvas.height = Math.round(size.height);
    const context = canvas.getContext('2d')!;
    context.imageSmoothingQuality = 'high';
    if (format !== 'PNG') {
      // JPEG knows no transparency; phones put white behind it.
      context.fillStyle = '#fff';
      context.fillRect(0, 0, canvas.width, canvas.height);
    }
    context.drawImage(image, area.x, area.y, area.width, area.height, 0, 0, canvas.width, canvas.height);
    const uri = await keepBlob(await toBlob(canvas, format, quality), format === 'PNG' ? '.png' : '.jpg');
    return { uri, width: canvas.width, height: canvas.height };
  });
}
