import { type Copied, drawingOf, newCanvas, type Step } from './captureDrawing';
import { describeView, isChromium } from './captureView';
import type { Capture, PictureFormat, PictureSize } from './contracts';
import { encode } from './captureEncoder';
import { drawableSize, loadImage, showImage } from './drawPicture';
import { HttpError } from './failures';
import { serveFiles } from './fileServer';
import { keepBlob } from './fileStore';
import { queue, wait } from './promises';

const inOrder = queue();

const longestWait = 15000;

const notCome = () => new HttpError('A picture has not come', 'NETWORK');

/** Answers when the picture is there, or won't come. */
const settled = (image: HTMLImageElement) =>
  new Promise<void>((resolve, reject) => {
    image.addEventListener('load', () => resolve(), { once: true });
    image.addEventListener('error', () => resolve(), { once: true });
    setTimeout(() => reject(notCome()), longestWait);
  });

/** The finished picture must not lack what only the line has kept back. What its host doesn't have isn't seen on the page either. */
async function comeIn(image: HTMLImageElement): Promise<void> {
  if (!image.complete) await settled(image);
  if (image.naturalWidth > 0) return;
  const { status } = await fetch(image.src, { mode: 'no-cors' }).catch(() => Promise.reject(notCome()));
  if (status >= 500) throw notCome();
  if (status >= 400) return;
  const again = settled(image);
  image.src = `${image.src}`;
  await again;
}

async function loaded(view: HTMLElement) {
  const coming = Array.from(view.querySelectorAll('img')).filter(
    ({ src, complete, naturalWidth }) => src && !(complete && naturalWidth),
  );
  await Promise.all([document.fonts.ready, ...coming.map(comeIn)]);
}

/** Older Safaris only load what is in a picture once they have drawn it, and don't say when. */
const drawings = !isChromium && navigator.userAgent.includes('AppleWebKit') ? 4 : 1;

/** Kept, since browsers take longer to lay out a new canvas than to draw a picture on it. */
let sheet: ReturnType<typeof newCanvas> | undefined;

function emptySheet(size: PictureSize, format: PictureFormat): ReturnType<typeof newCanvas> {
  if (sheet?.[0].width !== size.width || sheet[0].height !== size.height) sheet = newCanvas(size);
  const [canvas, context] = sheet;
  if (format === 'JPEG') {
    context.fillStyle = '#fff';
    context.fillRect(0, 0, size.width, size.height);
  } else context.clearRect(0, 0, size.width, size.height);
  return [canvas, context];
}

async function drawCopy(address: string, size: PictureSize): Promise<HTMLCanvasElement> {
  // Chromium would decode it with the page's next frame. It draws a loaded one as well.
  const image = await (isChromium ? showImage : loadImage)(address);
  const [canvas, context] = newCanvas(size);
  for (let time = 0; time < drawings; time++) {
    if (time > 0) await wait(100);
    context.clearRect(0, 0, size.width, size.height);
    context.drawImage(image, 0, 0, size.width, size.height);
  }
  return canvas;
}

/** The copies of the last picture: mostly the next one needs the same. */
let copies = new Map<string, HTMLCanvasElement>();

/** Elements that follow each other share a copy. */
function together(parts: (Step | Copied)[]): (Step | Copied)[] {
  const joined: (Step | Copied)[] = [];
  for (const part of parts) {
    const last = joined.at(-1);
    if (last && 'copied' in last && 'copied' in part) last.copied.push(...part.copied);
    else joined.push(part);
  }
  return joined;
}

/** The view as steps of drawing. */
async function stepsOf(view: HTMLElement, size: PictureSize): Promise<Step[]> {
  const own = sizeOf(view);
  const parts = isChromium ? together(drawingOf(view, own, size)) : [{ copied: [view] }];
  const kept: typeof copies = new Map();
  const steps = await Promise.all(
    parts.map(async (part): Promise<Step> => {
      if (!('copied' in part)) return part;
      const content = await describeView(view, part.copied, own, size);
      const known = copies.get(content);
      if (known) kept.set(content, known);
      async function draw(context: CanvasRenderingContext2D) {
        const copy = kept.get(content) ?? (await drawCopy(content, size));
        kept.set(content, copy);
        context.drawImage(copy, 0, 0);
      }
      return { content, draw };
    }),
  );
  copies = kept;
  return steps;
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

/** Letters look different once their font has come. */
const countFonts = () => Array.from(document.fonts).filter(({ status }) => status === 'loaded').length;

/** The last picture, and all that it was made of. */
let last: { content: string; picture: Blob } | undefined;

async function makePicture(
  view: HTMLElement,
  { format, quality, ...size }: Wanted,
  pause?: () => Promise<void>,
): Promise<Blob> {
  await loaded(view);
  await pause?.();
  const steps = await stepsOf(view, size);
  const content = [format, quality, size.width, size.height, countFonts(), ...steps.map((step) => step.content)].join(
    '\n',
  );
  if (last?.content !== content) {
    const [canvas, context] = emptySheet(size, format);
    for (const { draw } of steps) {
      await pause?.();
      await draw(context);
    }
    await pause?.();
    last = { content, picture: await encode(canvas, format, quality) };
  }
  return last.picture;
}

let isPressed = false;
for (const event of ['pointerdown', 'pointerup', 'pointercancel']) {
  window.addEventListener(event, () => (isPressed = event === 'pointerdown'), { capture: true });
}

/** Pictures that somebody waits for. */
let awaited = 0;

/** So long the page may be held up by what nobody waits for, in milliseconds. */
const longestStep = 6;

/** For a picture that is made ahead: fingers go first. What they have touched is made another time. */
function pauses(): () => Promise<void> {
  let start = 0;
  return async () => {
    if (awaited > 0 || performance.now() < start + longestStep) return;
    await wait(0);
    const wasPressed = isPressed;
    while (isPressed && awaited === 0) await wait(50);
    // A lifted finger may have pressed the button that asks for the picture.
    if (wasPressed) await wait(0);
    if (wasPressed && awaited === 0) throw new Error('Somebody goes on');
    start = performance.now();
  };
}

export const capture: Capture = {
  drawingTime: 0,
  prepare: (view, wanted) =>
    inOrder(async () => {
      // Another screen has come over it.
      if ((view as HTMLElement).getClientRects().length === 0) return;
      void serveFiles();
      await makePicture(view as HTMLElement, { ...wanted, ...drawableSize(wanted) }, pauses());
    }),
  async view(view, { width, height, format = 'PNG', quality = 1 } = {}) {
    awaited++;
    try {
      return await inOrder(async () => {
        const element = view as HTMLElement;
        void serveFiles();
        const own = sizeOf(element);
        const size = drawableSize({
          width: Math.round(width ?? own.width * window.devicePixelRatio),
          height: Math.round(height ?? own.height * window.devicePixelRatio),
        });
        const picture = await makePicture(element, { ...size, format, quality });
        return { uri: await keepBlob(picture, format === 'PNG' ? '.png' : '.jpg'), ...size };
      });
    } finally {
      awaited--;
    }
  },
};
