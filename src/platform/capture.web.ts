import { describeView, isChromium } from './captureView';
import type { Capture, PictureFormat, PictureSize } from './contracts';
import { encode } from './captureEncoder';
import { serveFiles } from './fileServer';
import { keepBlob } from './fileStore';
import { queue } from './inOrder';

const inOrder = queue();

const longestWait = 15000;

/** Pictures that are still coming; one that fails is not waited for. */
async function loaded(view: HTMLElement) {
  const coming = Array.from(view.querySelectorAll('img')).filter(({ complete }) => !complete);
  const settled = coming.map(
    (image) =>
      new Promise<unknown>((resolve) => {
        image.addEventListener('load', resolve, { once: true });
        image.addEventListener('error', resolve, { once: true });
        setTimeout(resolve, longestWait);
      }),
  );
  await Promise.all([document.fonts.ready, ...settled]);
}

/** Safari and Firefox draw the pictures in a picture once they are decoded, and don't say when. */
const drawings = isChromium ? 1 : 4;

async function draw(address: string, { width, height }: PictureSize, format: PictureFormat) {
  const image = new Image();
  image.src = address;
  await image.decode();
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  for (let time = 0; time < drawings; time++) {
    if (time > 0) await new Promise((resolve) => setTimeout(resolve, 100));
    if (format === 'JPEG') {
      context.fillStyle = '#fff';
      context.fillRect(0, 0, width, height);
    } else context.clearRect(0, 0, width, height);
    context.drawImage(image, 0, 0, width, height);
  }
  return canvas;
}

/** The view's own size in points. */
function sizeOf(view: HTMLElement): PictureSize {
  const { width, height } = getComputedStyle(view);
  return { width: parseFloat(width), height: parseFloat(height) };
}

interface Wanted extends PictureSize {
  format: PictureFormat;
  quality: number;
}

/** The last picture, and all that it was made of. */
let last: { content: string; picture: Blob } | undefined;

async function makePicture(view: HTMLElement, { format, quality, ...size }: Wanted): Promise<Blob> {
  await loaded(view);
  const address = await describeView(view, sizeOf(view), size);
  const content = `${format} ${quality} ${address}`;
  if (last?.content !== content) {
    const canvas = await draw(address, size, format);
    last = { content, picture: await encode(canvas, format, quality) };
  }
  return last.picture;
}

export const capture: Capture = {
  drawingTime: 0,
  prepare: (view, wanted) =>
    inOrder(async () => {
      await makePicture(view as HTMLElement, wanted);
    }),
  view: (view, { width, height, format = 'PNG', quality = 1 } = {}) =>
    inOrder(async () => {
      const element = view as HTMLElement;
      void serveFiles();
      const own = sizeOf(element);
      const size = {
        width: Math.round(width ?? own.width * window.devicePixelRatio),
        height: Math.round(height ?? own.height * window.devicePixelRatio),
      };
      const picture = await makePicture(element, { ...size, format, quality });
      return { uri: await keepBlob(picture, format === 'PNG' ? '.png' : '.jpg'), ...size };
    }),
};
