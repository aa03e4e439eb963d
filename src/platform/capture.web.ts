import { createContext, domToForeignObjectSvg, type Context } from 'modern-screenshot';

import { embedFonts } from './captureFonts';
import { embedPicture, measurePictures } from './capturePictures';
import type { Capture, PictureFormat, PictureSize } from './contracts';
import { toBlob } from './drawPicture';
import { serveFiles } from './fileServer';
import { keepBlob } from './fileStore';
import { queue } from './inOrder';

const inOrder = queue();

const longestWait = 15000;

/** Styles that move, scroll or repeat others say nothing about a still picture. */
const idleStyle =
  /^(animation|transition|scroll|view-|page|break|container|timeline|cursor|touch|pointer|user-|-webkit-(user|tap)|((min|max)-)?(block|inline)-size|(margin|padding|inset|border|overscroll|overflow)-(block|inline))/;

/** A view under a transform is captured in its own size and upright, as phones do it. */
const ownPlace = { position: 'relative', inset: '0', transform: 'none' };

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

let shared: Context | undefined;

/** Kept between captures: it knows the browser's own styles, which take long to find out. */
async function contextFor(view: HTMLElement, { width, height }: PictureSize): Promise<Context> {
  shared ??= await createContext<HTMLElement>(document.createElement('div'), {
    font: false,
    timeout: longestWait,
    includeStyleProperties: Array.from(getComputedStyle(view)).filter((name) => !idleStyle.test(name)),
    style: ownPlace,
    // Image views show a background; the transparent element over it is for the browser's menu.
    filter: (node) => !(node instanceof HTMLImageElement && getComputedStyle(node).opacity === '0'),
  });
  shared.requests.clear();
  shared.fontFamilies.clear();
  shared.svgStyles.clear();
  return Object.assign(shared, {
    node: view,
    width,
    height,
    currentNodeStyle: undefined,
    currentParentNodeStyle: undefined,
    svgStyleElement: document.createElement('style'),
    svgDefsElement: document.createElementNS('http://www.w3.org/2000/svg', 'defs'),
    drawImageCount: 0,
  });
}

/** What XML can't hold: control characters and halves of characters. */
const notInXml = /[\0-\x08\v\f\x0e-\x1f\ud800-\udfff\ufffe\uffff]/gu;

const noPicture = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

/** The view as the address of an SVG picture that holds all it needs. */
async function describe(context: Context, size: PictureSize): Promise<string> {
  const view = context.node as HTMLElement;
  const sizes = measurePictures(view, size.width / context.width);
  // Copied beside the work on the view. A failure shows where the picture is needed.
  sizes.forEach((needed, address) => void embedPicture(address, needed).catch(() => undefined));
  // The pictures come in last, as marks until then: they are long, and need no escapes.
  const pictures: string[] = [];
  let unreadable: string | undefined;
  context.fetchFn = async (address) => {
    const { href } = new URL(address, document.baseURI);
    const picture = await embedPicture(href, sizes.get(href)).catch((failure) => {
      // What the server doesn't have is not to be seen on the page either.
      if (failure instanceof TypeError) unreadable = href;
      return noPicture;
    });
    return `data:,picture${pictures.push(picture) - 1};`;
  };
  let fontRules: Promise<string> | undefined;
  context.onCloneNode = () => {
    fontRules = embedFonts(view, context.fontFamilies);
    fontRules.catch(() => undefined);
  };
  const svg = await domToForeignObjectSvg(context);
  if (unreadable) throw new Error(`The host of a picture doesn't let it be captured: ${unreadable}`);
  const fonts = document.createElement('style');
  fonts.textContent = (await fontRules) ?? '';
  svg.prepend(fonts);
  svg.setAttribute('width', String(size.width));
  svg.setAttribute('height', String(size.height));
  svg.setAttribute('preserveAspectRatio', 'none');
  const text = encodeURIComponent(new XMLSerializer().serializeToString(svg).replace(notInXml, ''));
  return `data:image/svg+xml;charset=utf-8,${text.replace(/data%3A%2Cpicture(\d+)%3B/g, (_, at) => pictures[at])}`;
}

async function draw(address: string, { width, height }: PictureSize, format: PictureFormat, repeats: number) {
  const image = new Image();
  image.src = address;
  await image.decode();
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  for (let time = 0; time <= repeats; time++) {
    // Safari and Firefox draw inner pictures once they are decoded, and don't say when.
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

export const capture: Capture = {
  drawingTime: 0,
  prepare: (view, size) =>
    inOrder(async () => {
      const element = view as HTMLElement;
      await loaded(element);
      await describe(await contextFor(element, sizeOf(element)), size);
    }),
  view: (view, { width, height, format = 'PNG', quality = 1 } = {}) =>
    inOrder(async () => {
      const element = view as HTMLElement;
      void serveFiles();
      await loaded(element);
      const own = sizeOf(element);
      const size = {
        width: Math.round(width ?? own.width * window.devicePixelRatio),
        height: Math.round(height ?? own.height * window.devicePixelRatio),
      };
      const context = await contextFor(element, own);
      const address = await describe(context, size);
      const canvas = await draw(address, size, format, Math.min(context.drawImageCount, 3));
      const uri = await keepBlob(await toBlob(canvas, format, quality * 100), format === 'PNG' ? '.png' : '.jpg');
      return { uri, ...size };
    }),
};
