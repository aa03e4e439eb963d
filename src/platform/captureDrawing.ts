/**
 * Draws a view straight onto a canvas: boxes, pictures and lettering, which is all that most pictures
 * consist of. What else there is is left to copies of the view (`captureView`), each at its turn.
 */
import { readablePicture } from './capturePictures';
import type { PictureSize } from './contracts';
import { changesOf } from './fileStore';

type Context = CanvasRenderingContext2D;

export function newCanvas({ width, height }: PictureSize): [HTMLCanvasElement, Context] {
  // The language decides on the fonts for characters that a text's own font lacks.
  const canvas = Object.assign(document.createElement('canvas'), { width, height, lang: document.documentElement.lang });
  return [canvas, canvas.getContext('2d', { willReadFrequently: true })!];
}

/** One thing to draw. `content` tells whether it would look the same. */
export interface Step {
  content: string;
  draw: (context: Context) => void | Promise<void>;
}

/** Elements that follow each other and need a copy. */
export interface Copied {
  copied: Element[];
}

/** What an element stands in. */
interface Around {
  /** From the points inside to the window's. */
  toWindow: Matrix;
  /** The same of the last element around it that is moved by a transform. */
  layer: Matrix;
  /** From the window to the canvas. */
  toCanvas: Matrix;
  canvas: PictureSize;
  clips: Shape[];
}

/** Thrown inside an element that only a copy can show. */
const needsCopy = new Error('Not drawn here');

function demand(isPlain: boolean): void {
  if (!isPlain) throw needsCopy;
}

/** What only measures texts, lies over a picture for the browser's menu, or says that it isn't part. */
export const isUnseen = (element: Element, { opacity, position } = getComputedStyle(element)) =>
  (opacity === '0' && position === 'absolute') || element.matches('[data-captured=no]');

const isColor = (color: string) => color !== 'none' && !/^rgba\(.*, 0\)$/.test(color);

// ------------------------------------------------------------ places

/** As canvases take it. The browser's own matrices take ten times as long. */
type Matrix = [a: number, b: number, c: number, d: number, e: number, f: number];

const unchanged: Matrix = [1, 0, 0, 1, 0, 0];

const multiply = ([a, b, c, d, e, f]: Matrix, [A, B, C, D, E, F]: Matrix): Matrix => [
  a * A + c * B, b * A + d * B, a * C + c * D, b * C + d * D, a * E + c * F + e, b * E + d * F + f,
];

function inverse([a, b, c, d, e, f]: Matrix): Matrix {
  const area = a * d - b * c;
  return [d / area, -b / area, -c / area, a / area, (c * f - d * e) / area, (b * e - a * f) / area];
}

const moved = (x: number, y: number): Matrix => [1, 0, 0, 1, x, y];

const pointOn = (matrix: Matrix, x: number, y: number) => multiply(matrix, moved(x, y)).slice(4);

const onCanvas = ({ toCanvas, toWindow }: Around) => multiply(toCanvas, toWindow);

/** Neither turned nor stretched. */
const isStraight = ([a, b, c, d]: Matrix) => Math.abs(b) + Math.abs(c) + Math.abs(a - d) < 1e-4 && a > 0;

/** A transform about its origin. */
function transformOf({ transform, transformOrigin }: CSSStyleDeclaration): Matrix {
  if (transform === 'none') return unchanged;
  const numbers = /^matrix\((.+)\)$/.exec(transform)?.[1];
  demand(numbers !== undefined);
  const [x, y] = transformOrigin.split(' ').map(parseFloat);
  return multiply(multiply(moved(x, y), numbers!.split(',').map(Number) as Matrix), moved(-x, -y));
}

/** From an element's own points to the window's. Browsers tell where its middle is, but of a turned one not its corner. */
function placeOf(element: Element, style: CSSStyleDeclaration, around: Matrix): Matrix {
  const bounds = element.getBoundingClientRect();
  const [middleX, middleY] = pointOn(inverse(around), bounds.x + bounds.width / 2, bounds.y + bounds.height / 2);
  const transform = transformOf(style);
  const [x, y] = pointOn(transform, parseFloat(style.width) / 2, parseFloat(style.height) / 2);
  demand(Number.isFinite(middleX - x + middleY - y));
  return multiply(multiply(around, moved(middleX - x, middleY - y)), transform);
}

/** A rectangle with its corners: in pixels of the canvas, or, if it is turned, in its own points. */
interface Shape {
  matrix: Matrix;
  x: number;
  y: number;
  width: number;
  height: number;
  radii: { x: number; y: number }[];
  /** The length of a point. */
  point: number;
}

/** Browsers put straight edges between pixels. One that is less than half a point short of the canvas's end reaches it. */
const edge = (place: number, end: number, point: number) => (Math.abs(end - place) < point / 2 ? end : Math.round(place));

function shapeOf(style: CSSStyleDeclaration, around: Around): Shape {
  const [width, height] = [parseFloat(style.width), parseFloat(style.height)];
  const matrix = onCanvas(around);
  const [a, , , , e, f] = matrix;
  const point = isStraight(matrix) ? a : 1;
  const part = (length: string, whole: number) => (length.endsWith('%') ? (parseFloat(length) * whole) / 100 : parseFloat(length)) * point;
  const corners = [style.borderTopLeftRadius, style.borderTopRightRadius, style.borderBottomRightRadius, style.borderBottomLeftRadius];
  const radii = corners.map((corner) => {
    const [x, y = x] = corner.split(' ');
    return { x: part(x, width), y: part(y, height) };
  });
  if (!isStraight(matrix)) return { matrix, x: 0, y: 0, width, height, radii, point };
  const [x, y] = [Math.round(e), Math.round(f)];
  const right = edge(e + width * a, around.canvas.width, a);
  const bottom = edge(f + height * a, around.canvas.height, a);
  return { matrix: unchanged, x, y, width: right - x, height: bottom - y, radii, point };
}

/** Lies so many points further in on every side. */
function shrunk({ x, y, width, height, radii, ...shape }: Shape, points: number): Shape {
  const by = points * shape.point;
  const less = (length: number) => Math.max(0, length - by);
  const corners = radii.map((radius) => ({ x: less(radius.x), y: less(radius.y) }));
  return { ...shape, x: x + by, y: y + by, width: less(width - by), height: less(height - by), radii: corners };
}

function trace(context: Context, { matrix, x, y, width, height, radii }: Shape): void {
  context.setTransform(...matrix);
  if (radii.some((radius) => radius.x > 0 && radius.y > 0)) context.roundRect(x, y, width, height, radii);
  else context.rect(x, y, width, height);
}

function clip(context: Context, shape: Shape): void {
  context.beginPath();
  trace(context, shape);
  context.clip();
}

// ------------------------------------------------------------ steps

/** Browsers tell places a little differently each time. */
const rounded = (_: string, value: unknown) => {
  const parts = Math.abs(Number(value)) < 2 ? 1e4 : 1e2;
  return typeof value === 'number' ? Math.round(value * parts) / parts : value;
};

function step({ clips }: Around, content: unknown[], draw: Step['draw']): Step {
  return {
    content: JSON.stringify([clips, content], rounded),
    async draw(context) {
      context.save();
      try {
        clips.forEach((shape) => clip(context, shape));
        await draw(context);
      } finally {
        // The canvas is used again, also after a picture that can't be read.
        context.restore();
      }
    },
  };
}

function* drawBox(style: CSSStyleDeclaration, around: Around): Generator<Step> {
  const { backgroundColor, borderTopWidth, borderTopColor, borderTopStyle } = style;
  demand(style.backgroundImage === 'none' && style.borderWidth === borderTopWidth);
  const border = isColor(borderTopColor) ? parseFloat(borderTopWidth) : 0;
  if (!isColor(backgroundColor) && border === 0) return;
  const shape = shapeOf(style, around);
  if (isColor(backgroundColor)) {
    yield step(around, [shape, backgroundColor], (context) => {
      context.fillStyle = backgroundColor;
      context.beginPath();
      trace(context, shape);
      context.fill();
    });
  }
  if (border === 0) return;
  demand(borderTopStyle === 'solid' && style.borderColor === borderTopColor);
  yield step(around, [shape, border, borderTopColor], (context) => {
    context.fillStyle = borderTopColor;
    context.beginPath();
    trace(context, shape);
    trace(context, shrunk(shape, border));
    context.fill('evenodd');
  });
}

/** The part of a picture that is seen of it, and the part of the element that it covers. */
function fit(picture: HTMLImageElement, { x, y, width, height }: Shape, objectFit: string) {
  const { naturalWidth, naturalHeight } = picture;
  const scales = [width / naturalWidth, height / naturalHeight];
  if (objectFit === 'fill') return [0, 0, naturalWidth, naturalHeight, x, y, width, height] as const;
  demand(objectFit === 'cover' || objectFit === 'contain');
  const scale = objectFit === 'cover' ? Math.max(...scales) : Math.min(...scales);
  const [seenWidth, seenHeight] = [Math.min(naturalWidth, width / scale), Math.min(naturalHeight, height / scale)];
  const [coveredWidth, coveredHeight] = [seenWidth * scale, seenHeight * scale];
  return [
    (naturalWidth - seenWidth) / 2, (naturalHeight - seenHeight) / 2, seenWidth, seenHeight,
    x + (width - coveredWidth) / 2, y + (height - coveredHeight) / 2, coveredWidth, coveredHeight,
  ] as const;
}

function drawPicture(image: HTMLImageElement, style: CSSStyleDeclaration, around: Around): Step[] {
  const { currentSrc, naturalWidth } = image;
  const { objectFit, objectPosition, opacity } = style;
  if (!naturalWidth) return [];
  demand(objectPosition === '50% 50%');
  const shape = shapeOf(style, around);
  const areas = fit(image, shape, objectFit);
  return [
    step(around, [currentSrc, changesOf(currentSrc), shape, areas, opacity], async (context) => {
      const picture = await readablePicture(image);
      clip(context, shape);
      context.globalAlpha = Number(opacity);
      context.drawImage(picture, ...areas);
    }),
  ];
}

/** The only filter of letters. Canvases draw a shadow below each outline and each filling, drawings below both together. */
function shadowOf({ filter }: CSSStyleDeclaration, hasOutline: boolean, [a, b, c, d]: Matrix) {
  if (filter === 'none') return undefined;
  const id = /^url\("?#(.+?)"?\)$/.exec(filter)?.[1];
  const shadow = document.querySelector(`filter[id="${id}"] > feDropShadow:only-child`);
  demand(shadow instanceof SVGFEDropShadowElement && !hasOutline);
  const { stdDeviationX, dx, dy } = shadow as SVGFEDropShadowElement;
  const { floodColor, floodOpacity } = getComputedStyle(shadow!);
  demand(floodOpacity === '1');
  return {
    shadowColor: floodColor,
    shadowBlur: 2 * stdDeviationX.baseVal * Math.sqrt(Math.abs(a * d - b * c)),
    shadowOffsetX: a * dx.baseVal + c * dy.baseVal,
    shadowOffsetY: b * dx.baseVal + d * dy.baseVal,
  };
}

let ruler: Context | undefined;

/** Canvases take a text word by word. A dash that is a word of its own may look different from one among characters. */
function isSameOnCanvas(text: SVGTextElement, look: Partial<Context>): boolean {
  ruler ??= newCanvas({ width: 1, height: 1 })[1];
  Object.assign(ruler, look);
  return Math.abs(ruler.measureText(text.textContent).width - text.getComputedTextLength()) < parseFloat(getComputedStyle(text).fontSize) / 20;
}

/** A single line: browsers measure and place it, and draw it with the same letters on a canvas. */
function drawLetters(text: SVGTextElement, drawing: Matrix, around: Around): Step {
  const style = getComputedStyle(text);
  const { fill, stroke, strokeLinejoin } = style;
  const letters = text.textContent;
  demand(text.childElementCount === 0 && text.getNumberOfChars() === letters.length);
  const font = `${style.fontStyle} ${style.fontWeight} ${style.fontSize} ${style.fontFamily}`;
  // Style sheets write the same word in small letters.
  const textRendering = style.textRendering === 'geometricprecision' ? 'geometricPrecision' : 'auto';
  const letterSpacing = style.letterSpacing === 'normal' ? '0px' : style.letterSpacing;
  const lettering = { font, textRendering, letterSpacing } as const;
  demand(isSameOnCanvas(text, lettering));
  const lineWidth = isColor(stroke) ? parseFloat(style.strokeWidth) : 0;
  const { x, y } = text.getStartPositionOfChar(0);
  const { a, b, c, d, e, f } = text.getCTM()!;
  const matrix = multiply(drawing, [a, b, c, d, e, f]);
  const shadow = shadowOf(style, lineWidth > 0, matrix);
  const look = { ...lettering, fill, stroke, lineWidth, strokeLinejoin, shadow };
  return step(around, [letters, x, y, matrix, look], (context) => {
    context.setTransform(...matrix);
    Object.assign(context, lettering, shadow);
    if (isColor(fill)) {
      context.fillStyle = fill;
      context.fillText(letters, x, y);
    }
    if (lineWidth > 0) {
      Object.assign(context, { strokeStyle: stroke, lineWidth, lineJoin: strokeLinejoin });
      context.strokeText(letters, x, y);
    }
  });
}

/** Nothing but lines of letters. */
function drawLettering(drawing: SVGSVGElement, around: Around): Step[] {
  const [a, b, c, d, e, f] = onCanvas(around);
  // Browsers begin drawings at whole pixels of what a transform has moved.
  const [, , , , x, y] = multiply(around.toCanvas, around.layer);
  const place: Matrix = isStraight([a, b, c, d, e, f]) ? [a, b, c, d, x + Math.round(e - x), y + Math.round(f - y)] : [a, b, c, d, e, f];
  return Array.from(drawing.querySelectorAll<SVGElement>(':not(defs, defs *)')).flatMap((element) => {
    const { opacity, filter, fillOpacity, strokeOpacity } = getComputedStyle(element);
    demand(opacity === '1' && fillOpacity === '1' && strokeOpacity === '1');
    if (element instanceof SVGTextElement) return element.textContent ? [drawLetters(element, place, around)] : [];
    demand(element instanceof SVGGElement && filter === 'none');
    return [];
  });
}

// ------------------------------------------------------------ views

/** What changes a whole view with all that it holds. */
function isPlain(style: CSSStyleDeclaration): boolean {
  const { filter, boxShadow, mixBlendMode, clipPath, maskImage, zIndex, visibility } = style;
  return (
    [filter, boxShadow, clipPath, maskImage].every((value) => value === 'none') &&
    mixBlendMode === 'normal' && visibility === 'visible' && (zIndex === '0' || zIndex === 'auto')
  );
}

function* drawInside(element: Element, style: CSSStyleDeclaration, around: Around): Generator<Step | Copied> {
  demand(isPlain(style));
  if (element instanceof HTMLImageElement) {
    yield* drawBox(style, around);
    yield* drawPicture(element, style, around);
    return;
  }
  demand(style.opacity === '1');
  if (element instanceof SVGSVGElement) {
    demand(style.overflow === 'visible');
    yield* drawLettering(element, around);
    return;
  }
  demand(element instanceof HTMLDivElement);
  yield* drawBox(style, around);
  const isCut = style.overflow !== 'visible';
  const inside = isCut ? { ...around, clips: [...around.clips, shrunk(shapeOf(style, around), parseFloat(style.borderTopWidth))] } : around;
  let isCovered = false;
  for (const node of Array.from(element.childNodes)) {
    demand(node instanceof Element);
    // Browsers draw what has no place of its own before what has one.
    const hasPlace = getComputedStyle(node as Element).position !== 'static';
    demand(hasPlace || !isCovered);
    isCovered ||= hasPlace;
    yield* drawElement(node as Element, inside);
  }
}

function drawElement(element: Element, around: Around): (Step | Copied)[] {
  const style = getComputedStyle(element);
  if (style.display === 'none' || isUnseen(element, style)) return [];
  try {
    const toWindow = placeOf(element, style, around.toWindow);
    return [...drawInside(element, style, { ...around, toWindow, layer: style.transform === 'none' ? around.layer : toWindow })];
  } catch (failure) {
    if (failure !== needsCopy) throw failure;
    return [{ copied: [element] }];
  }
}

/** Views that stand upright can be placed by their edges. */
function isUpright(element: Element | null): boolean {
  if (!element) return true;
  const [, b, c] = transformOf(getComputedStyle(element));
  return b === 0 && c === 0 && isUpright(element.parentElement);
}

/** All that is seen of a view, from the ground up. `own` is its size in points, `canvas` the picture's in pixels. */
export function drawingOf(view: HTMLElement, own: PictureSize, canvas: PictureSize): (Step | Copied)[] {
  const style = getComputedStyle(view);
  const bounds = view.getBoundingClientRect();
  const toWindow: Matrix = [bounds.width / own.width, 0, 0, bounds.height / own.height, bounds.x, bounds.y];
  const toCanvas = multiply([canvas.width / own.width, 0, 0, canvas.height / own.height, 0, 0], inverse(toWindow));
  try {
    demand(isUpright(view));
    return [...drawInside(view, style, { toWindow, layer: toWindow, toCanvas, canvas, clips: [] })];
  } catch (failure) {
    if (failure !== needsCopy) throw failure;
    return [{ copied: [view] }];
  }
}
