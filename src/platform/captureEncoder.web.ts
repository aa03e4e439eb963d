/**
 * Encodes a drawn picture as a file, in a worker. On the page itself, browsers delay the encoding until there is no
 * other work.
 */
import type { PictureFormat } from './contracts';
import { toBlob } from './drawPicture.web';

const script = `
  let canvas;
  let context;
  onmessage = async ({ data: { bitmap, type, quality } }) => {
    try {
      canvas ??= new OffscreenCanvas(1, 1);
      context ??= canvas.getContext('2d', { willReadFrequently: true });
      const { width, height } = bitmap;
      if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
      context.globalCompositeOperation = 'copy';
      context.drawImage(bitmap, 0, 0);
      // Otherwise the page's canvas would have to allocate new memory for its next picture.
      bitmap.close();
      postMessage(await canvas.convertToBlob({ type, quality }));
    } catch {
      postMessage(null);
    }
  }`;

let worker: Worker | undefined;

/** Encodes one picture at a time. Resolves with null if the browser can't encode pictures in a worker. */
async function encodeBeside(canvas: HTMLCanvasElement, type: string, quality: number): Promise<Blob | null> {
  worker ??= new Worker(URL.createObjectURL(new Blob([script], { type: 'text/javascript' })));
  const bitmap = await createImageBitmap(canvas);
  return new Promise((resolve) => {
    worker!.onmessage = ({ data }) => resolve(data);
    worker!.onerror = () => resolve(null);
    worker!.postMessage({ bitmap, type, quality }, [bitmap]);
  });
}

export async function encode(canvas: HTMLCanvasElement, format: PictureFormat, quality: number): Promise<Blob> {
  const type = format === 'PNG' ? 'image/png' : 'image/jpeg';
  const picture = await encodeBeside(canvas, type, quality).catch(() => null);
  return picture ?? toBlob(canvas, format, quality * 100);
}
