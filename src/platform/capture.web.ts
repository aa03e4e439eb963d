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

/** Pixels to a point: who makes a picture on a coarse screen sends it to people with finer ones. */
const leastRatio = 2;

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

/** Whether views are drawn part by part. Chromium before 99 has no canvas with round corners. */
const drawsParts = isChromium && 'roundRect' in CanvasRenderingContext2D.prototype;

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

/** Lets the page go first where nobody waits for the picture. */
type Pause = () => Promise<void>;

/** What can be drawn here, and what needs a copy: elements that follow each other share one. */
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

/** The view as steps of drawing. */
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

interface Made {
  /** All that it was made of. */
  content: string;
  /** It becomes a file beside the page. */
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

  // It is still read from the sheet.
  await last?.picture.catch(() => undefined);
  const [canvas, context] = emptySheet(size, format);
  for (const { draw } of steps) {
    await draw(context);
    if (!pause) continue;
    // Else browsers draw all of it at the end, at one go.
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
/** Pictures that somebody waits for. */
let awaited = 0;
/** Ends the wait for a finger. */
let goOn = () => {};

for (const event of ['pointerdown', 'pointerup', 'pointercancel']) {
  const note = () => {
    isPressed = event === 'pointerdown';
    if (!isPressed) goOn();
  };
  window.addEventListener(event, note, { capture: true });
}

/** So long the page may be held up by what nobody waits for, in milliseconds. */
const longestStep = 6;

/** For a picture that is made ahead: frames and fingers go first. */
function pauses(isWanted: () => boolean): Pause {
  let start = 0;
  return async () => {
    if (awaited === 0 && performance.now() >= start + longestStep) {
      await wait(0);
      if (isPressed && awaited === 0) {
        await new Promise<void>((resolve) => (goOn = resolve));
        // Only then is it known what the finger has done.
        await wait(0);
      }
      start = performance.now();
    }
    if (!isWanted()) throw new Error('The view has changed');
  };
}

export const capture: Capture = {
  drawingTime: 0,
  // Others copy the whole view at one go, which holds up a finger that comes back.
  rest: drawsParts ? 100 : 600,
  async prepare(view, wanted, isWanted = () => true) {
    await inOrder(async () => {
      // Another screen has come over it.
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
