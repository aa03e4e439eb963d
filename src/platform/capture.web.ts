import { type Copied, drawingOf, newCanvas, type Step } from './captureDrawing.web';
import { encode } from './captureEncoder.web';
import { describeView, isChromium } from './captureView.web';
import type { Capture, PictureFormat, PictureSize } from './contracts';
import { drawableSize, loadImage, showImage } from './drawPicture.web';
import { HttpError } from './failures';
import { serveFiles } from './fileServer';
import { keepBlob } from './fileStore.web';
import { queue, wait } from './promises';

const inOrder = queue();

const longestWait = 15000;

/**
 * The smallest number of pixels per point. A picture that was made on a low-resolution screen is also viewed on sharper
 * ones.
 */
const leastRatio = 2;

const notCome = () => new HttpError('A picture could not be loaded', 'NETWORK');

/** Resolves when the image has either loaded or failed to load. */
const settled = (image: HTMLImageElement) =>
  new Promise<void>((resolve, reject) => {
    image.addEventListener('load', () => resolve(), { once: true });
    image.addEventListener('error', () => resolve(), { once: true });
    setTimeout(() => reject(notCome()), longestWait);
  });

/**
 * Waits until an image has loaded, and retries after a network error, so that the captured picture doesn't lack it. An
 * image that its host doesn't have is skipped, because it is missing on the page too.
 */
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

/**
 * How many times a copy of the view is drawn. Older versions of Safari only load the pictures inside an SVG once it has
 * been drawn, and don't report when they have loaded.
 */
const drawings = !isChromium && navigator.userAgent.includes('AppleWebKit') ? 4 : 1;

/** Whether views are drawn part by part. Canvases in Chromium before version 99 can't draw rounded rectangles. */
const drawsParts = isChromium && 'roundRect' in CanvasRenderingContext2D.prototype;

/** The canvas is reused, because browsers take longer to create a new one than to draw a picture on it. */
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
  // Chromium would postpone `decode` to the next frame of the page. It can also draw images that are loaded but not
  // decoded.
  const image = await (isChromium ? showImage : loadImage)(address);
  const [canvas, context] = newCanvas(size);
  for (let time = 0; time < drawings; time++) {
    if (time > 0) await wait(100);
    context.clearRect(0, 0, size.width, size.height);
    context.drawImage(image, 0, 0, size.width, size.height);
  }
  return canvas;
}

/** The copies of elements that the last picture contained. The next picture usually needs the same ones. */
let copies = new Map<string, HTMLCanvasElement>();

/** Interrupts the work on a picture that the user isn't waiting for, so that the page stays responsive. */
type Pause = () => Promise<void>;

/**
 * Divides a view into steps that can be drawn directly and elements that need a copy. Consecutive elements share one
 * copy.
 */
async function partsOf(
  view: HTMLElement,
  own: PictureSize,
  size: PictureSize,
  pause?: Pause,
): Promise<(Step | Copied)[]> {
  if (!drawsParts) return [{ copied: [view] }];
  const parts: (Step | Copied)[] = [];
  for (const part of drawingOf(view, own, size)) {
    const last = parts.at(-1);
    if (!part) {
      if (pause) await pause();
    } else if (last && 'copied' in last && 'copied' in part) last.copied.push(...part.copied);
    else parts.push(part);
  }
  return parts;
}

/** Returns the drawing steps of a view. */
async function stepsOf(view: HTMLElement, size: PictureSize, pause?: Pause): Promise<Step[]> {
  const own = sizeOf(view);
  const parts = await partsOf(view, own, size, pause);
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

/** The size of the view in points, without any CSS transforms. */
function sizeOf(view: HTMLElement): PictureSize {
  const { width, height } = getComputedStyle(view);
  return { width: parseFloat(width), height: parseFloat(height) };
}

interface Wanted extends PictureSize {
  format: PictureFormat;
  quality: number;
}

/**
 * The number of loaded fonts. Text looks different once its font has loaded, so an earlier picture can't be reused
 * then.
 */
const countFonts = () => Array.from(document.fonts).filter(({ status }) => status === 'loaded').length;

interface Made {
  /**
   * Describes everything that the picture consists of. If a later picture has the same `content`, this one is reused.
   */
  content: string;
  /** A worker encodes the file, so that the page isn't blocked. */
  picture: Promise<Blob>;
}

let last: Made | undefined;

async function makePicture(view: HTMLElement, { format, quality, ...size }: Wanted, pause?: Pause): Promise<Made> {
  await loaded(view);
  const steps = await stepsOf(view, size, pause);
  const content = [format, quality, size.width, size.height, countFonts(), ...steps.map((step) => step.content)].join(
    '\n',
  );
  if (last?.content === content) return last;

  // Waits for the encoder, which may still be reading the previous picture from the same canvas.
  await last?.picture.catch(() => undefined);
  const [canvas, context] = emptySheet(size, format);
  for (const { draw } of steps) {
    await draw(context);
    if (!pause) continue;
    // Reading a pixel makes the browser draw this step now. Otherwise it would draw all steps together at the end,
    // which blocks the page.
    context.getImageData(0, 0, 1, 1);
    await pause();
  }
  const made = { content, picture: encode(canvas, format, quality) };
  last = made;
  made.picture.catch(() => {
    if (last === made) last = undefined;
  });
  return made;
}

let isPressed = false;
/** The number of pictures that the user is currently waiting for. */
let awaited = 0;
/** Continues work that was interrupted because a finger touched the screen. */
let goOn = () => {};

for (const event of ['pointerdown', 'pointerup', 'pointercancel']) {
  const note = () => {
    isPressed = event === 'pointerdown';
    if (!isPressed) goOn();
  };
  window.addEventListener(event, note, { capture: true });
}

/** How long work on a picture that the user isn't waiting for may block the page at a time, in milliseconds. */
const longestStep = 6;

/**
 * Returns the function that interrupts the work on a picture prepared in advance, so that rendering and touches take
 * precedence. The function throws when the picture is no longer needed.
 */
function pauses(isWanted: () => boolean): Pause {
  let start = 0;
  return async () => {
    if (awaited === 0 && performance.now() >= start + longestStep) {
      await wait(0);
      if (isPressed && awaited === 0) {
        await new Promise<void>((resolve) => (goOn = resolve));
        // Waits until the handlers of the touch have run, because they may change the view that is being captured.
        await wait(0);
      }
      start = performance.now();
    }
    if (!isWanted()) throw new Error('The view has changed');
  };
}

export const capture: Capture = {
  drawingTime: 0,
  // Browsers that don't draw views part by part copy the whole view at once. This would block the next touch, so they
  // wait longer.
  rest: drawsParts ? 100 : 600,
  async prepare(view, wanted, isWanted = () => true) {
    await inOrder(async () => {
      // Does nothing while another screen covers the view, which then has no size.
      if ((view as HTMLElement).getClientRects().length === 0) return;
      void serveFiles();
      await makePicture(view as HTMLElement, { ...wanted, ...drawableSize(wanted) }, pauses(isWanted));
    });
  },
  async view(view, { width, height, format = 'PNG', quality = 1 } = {}) {
    awaited++;
    goOn();
    try {
      return await inOrder(async () => {
        const element = view as HTMLElement;
        void serveFiles();
        const own = sizeOf(element);
        const ratio = Math.max(window.devicePixelRatio, leastRatio);
        const size = drawableSize({
          width: Math.round(width ?? own.width * ratio),
          height: Math.round(height ?? own.height * ratio),
        });
        const { picture } = await makePicture(element, { ...size, format, quality });
        return { uri: await keepBlob(await picture, format === 'PNG' ? '.png' : '.jpg'), ...size };
      });
    } finally {
      awaited--;
    }
  },
};
