/**
 * Draws a view directly onto a canvas: boxes, pictures and text, which is all that most views consist of. Everything
 * else is marked as needing a copy (`captureView.web.ts`), in the right place of the stacking order.
 */
import { readablePicture } from './capturePictures.web';
import type { PictureSize } from './contracts';
import { changesOf } from './fileStore.web';

type Context = CanvasRenderingContext2D;

export function newCanvas({ width, height }: PictureSize): [HTMLCanvasElement, Context] {
  // The language determines which fallback font the browser uses for characters that are missing in a text's own font.
  const canvas = Object.assign(document.createElement('canvas'), {
    width,
    height,
    lang: document.documentElement.lang,
  });
  return [canvas, canvas.getContext('2d', { willReadFrequently: true })!];
}

/** One drawing step. Steps with the same `content` look the same. */
export interface Step {
  content: string;
  draw: (context: Context) => void | Promise<void>;
}

/** Consecutive elements that can't be drawn directly, so that they have to be copied to an SVG picture. */
export interface Copied {
  copied: Element[];
}

/** The surroundings of an element: its coordinate system, and the shapes that clip it. */
interface Around {
  /** The transform from coordinates inside the element to coordinates of the window. */
  toWindow: Matrix;
  /** `toWindow` of the closest ancestor that has a CSS transform. */
  layer: Matrix;
  /** The transform from coordinates of the window to pixels of the canvas. */
  toCanvas: Matrix;
  canvas: PictureSize;
  /** The number of canvas pixels per point, without CSS transforms. */
  pixels: number;
  clips: Shape[];
}

/** Thrown for an element that can't be drawn directly and has to be copied to an SVG picture. */
const needsCopy = new Error('This element needs a copy');

function demand(isPlain: boolean): void {
  if (!isPlain) throw needsCopy;
}

/**
 * Whether an element isn't part of the captured picture: an invisible text for measuring, an invisible picture for the
 * browser's context menu, or an element marked with `data-captured="no"`.
 */
export const isUnseen = (element: Element, { opacity, position } = getComputedStyle(element)) =>
  (opacity === '0' && position === 'absolute') || element.matches('[data-captured=no]');

const isColor = (color: string) => color !== 'none' && !/^rgba\(.*, 0\)$/.test(color);

// ------------------------------------------------------------ coordinates

/**
 * An affine transform, in the order in which canvases take its numbers. The browser's own `DOMMatrix` is ten times
 * slower.
 */
type Matrix = [a: number, b: number, c: number, d: number, e: number, f: number];

const unchanged: Matrix = [1, 0, 0, 1, 0, 0];

const multiply = ([a, b, c, d, e, f]: Matrix, [A, B, C, D, E, F]: Matrix): Matrix => [
  a * A + c * B,
  b * A + d * B,
  a * C + c * D,
  b * C + d * D,
  a * E + c * F + e,
  b * E + d * F + f,
];

function inverse([a, b, c, d, e, f]: Matrix): Matrix {
  const area = a * d - b * c;
  return [d / area, -b / area, -c / area, a / area, (c * f - d * e) / area, (b * e - a * f) / area];
}

const moved = (x: number, y: number): Matrix => [1, 0, 0, 1, x, y];

const middleOf = ({ x, y, width, height }: DOMRect) => [x + width / 2, y + height / 2] as const;

const pointOn = (matrix: Matrix, x: number, y: number) => multiply(matrix, moved(x, y)).slice(4);

const onCanvas = ({ toCanvas, toWindow }: Around) => multiply(toCanvas, toWindow);

/** Whether a transform neither rotates nor stretches. */
const isStraight = ([a, b, c, d]: Matrix) => Math.abs(b) + Math.abs(c) + Math.abs(a - d) < 1e-4 && a > 0;

/** Returns an element's CSS transform, including its transform origin. */
function transformOf({ transform, transformOrigin }: CSSStyleDeclaration): Matrix {
  if (transform === 'none') return unchanged;
  const numbers = /^matrix\((.+)\)$/.exec(transform)?.[1];
  demand(numbers !== undefined);
  const [x, y] = transformOrigin.split(' ').map(parseFloat);
  return multiply(multiply(moved(x, y), numbers!.split(',').map(Number) as Matrix), moved(-x, -y));
}

/**
 * Returns the coordinate system inside an element. For a rotated element, browsers only report a bounding box, whose
 * centre is that of the element but whose corners aren't. Therefore the position is calculated from the centre.
 */
function inElement(element: Element, style: CSSStyleDeclaration, around: Around): Around {
  const [middleX, middleY] = pointOn(inverse(around.toWindow), ...middleOf(element.getBoundingClientRect()));
  const transform = transformOf(style);
  const [x, y] = pointOn(transform, parseFloat(style.width) / 2, parseFloat(style.height) / 2);
  demand(Number.isFinite(middleX - x + middleY - y));
  const place = multiply(around.toWindow, moved(middleX - x, middleY - y));
  const toWindow = multiply(place, transform);
  if (style.transform === 'none') return { ...around, toWindow };
  return { ...around, toWindow, layer: toWindow, toCanvas: multiply(around.toCanvas, toWholePixels(place, around)) };
}

/**
 * Browsers align an element that has a CSS transform to whole pixels, relative to its closest ancestor with a
 * transform. Returns the translation that does the same.
 */
function toWholePixels(place: Matrix, { layer, pixels }: Around): Matrix {
  const [, , , , x, y] = multiply(inverse(layer), place);
  const [a, b, c, d] = layer;
  const [byX, byY] = [x, y].map((length) => Math.round(length * pixels) / pixels - length);
  return moved(a * byX + c * byY, b * byX + d * byY);
}

/**
 * A rectangle with rounded corners. Its lengths are pixels of the canvas or, if it is rotated, points of its own
 * coordinate system.
 */
interface Shape {
  matrix: Matrix;
  x: number;
  y: number;
  width: number;
  height: number;
  radii: { x: number; y: number }[];
  /** The length of one point, in the unit of the shape's other lengths. */
  point: number;
}

/**
 * Aligns the position of an edge to whole pixels, as browsers do. Browsers report positions in 64ths of a point,
 * rounded down. Therefore 1/32 of a point is added: otherwise one of two edges in the middle of the same pixel could be
 * rounded to the left, and what it should cover would be visible beside it.
 */
const betweenPixels = (place: number, point: number) => Math.round(place + point / 32);

/**
 * Aligns an edge to whole pixels. An edge that is less than half a point away from the end of the canvas is moved
 * there.
 */
const edge = (place: number, end: number, point: number) =>
  Math.abs(end - place) < point / 2 ? end : betweenPixels(place, point);

function shapeOf(style: CSSStyleDeclaration, around: Around): Shape {
  const [width, height] = [parseFloat(style.width), parseFloat(style.height)];
  const matrix = onCanvas(around);
  const [a, , , , e, f] = matrix;
  const point = isStraight(matrix) ? a : 1;
  const part = (length: string, whole: number) =>
    (length.endsWith('%') ? (parseFloat(length) * whole) / 100 : parseFloat(length)) * point;
  const corners = [
    style.borderTopLeftRadius,
    style.borderTopRightRadius,
    style.borderBottomRightRadius,
    style.borderBottomLeftRadius,
  ];
  const radii = corners.map((corner) => {
    const [x, y = x] = corner.split(' ');
    return { x: part(x, width), y: part(y, height) };
  });
  if (!isStraight(matrix)) return { matrix, x: 0, y: 0, width, height, radii, point };
  const [x, y] = [betweenPixels(e, a), betweenPixels(f, a)];
  const right = edge(e + width * a, around.canvas.width, a);
  const bottom = edge(f + height * a, around.canvas.height, a);
  return { matrix: unchanged, x, y, width: right - x, height: bottom - y, radii, point };
}

/** Returns the shape, inset by `points` on every side. */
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

// ------------------------------------------------------------ drawing steps

/** Rounds numbers for `JSON.stringify`, because browsers report slightly different positions each time. */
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
        // Restores the settings of the canvas even after a failure, such as an unreadable picture, because the canvas
        // is reused.
        context.restore();
      }
    },
  };
}

function* drawBox(style: CSSStyleDeclaration, around: Around): Generator<Step> {
  const { backgroundColor, borderTopWidth, borderTopColor, borderTopStyle } = style;
  demand(style.borderWidth === borderTopWidth);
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

/** Returns the visible part of a picture and the area of the element that it fills, as the arguments of `drawImage`. */
function fit(picture: HTMLImageElement, { x, y, width, height }: Shape, objectFit: string) {
  const { naturalWidth, naturalHeight } = picture;
  const scales = [width / naturalWidth, height / naturalHeight];
  if (objectFit === 'fill') return [0, 0, naturalWidth, naturalHeight, x, y, width, height] as const;
  demand(objectFit === 'cover' || objectFit === 'contain');
  const scale = objectFit === 'cover' ? Math.max(...scales) : Math.min(...scales);
  const [seenWidth, seenHeight] = [Math.min(naturalWidth, width / scale), Math.min(naturalHeight, height / scale)];
  const [coveredWidth, coveredHeight] = [seenWidth * scale, seenHeight * scale];
  return [
    (naturalWidth - seenWidth) / 2,
    (naturalHeight - seenHeight) / 2,
    seenWidth,
    seenHeight,
    x + (width - coveredWidth) / 2,
    y + (height - coveredHeight) / 2,
    coveredWidth,
    coveredHeight,
  ] as const;
}

function drawPicture(image: HTMLImageElement, objectFit: string, style: CSSStyleDeclaration, around: Around): Step[] {
  const { currentSrc, naturalWidth } = image;
  const { opacity } = style;
  if (!naturalWidth) return [];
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

const fits: Record<string, string> = { cover: 'cover', contain: 'contain', '100% 100%': 'fill' };

/**
 * Draws an `Image` of react-native-web, which shows its picture as a background and also contains an invisible `img`
 * element with the same picture.
 */
function drawBackground(element: Element, style: CSSStyleDeclaration, around: Around): Step[] {
  const { backgroundImage, backgroundSize, backgroundPosition, backgroundRepeat } = style;
  const image = element.nextElementSibling;
  demand(image instanceof HTMLImageElement && backgroundImage === `url("${image.currentSrc}")`);
  demand(backgroundPosition === '50% 50%' && backgroundRepeat === 'no-repeat' && backgroundSize in fits);
  return drawPicture(image as HTMLImageElement, fits[backgroundSize], style, around);
}

interface Shadow {
  color: string;
  /** Twice the standard deviation of the blur. */
  blur: number;
  x: number;
  y: number;
}

/** Converts a shadow to pixels of the canvas, because canvases don't apply their transform to shadows. */
const canvasShadow = ({ color, blur, x, y }: Shadow, [a, b, c, d]: Matrix) => ({
  shadowColor: color,
  shadowBlur: blur * Math.sqrt(Math.abs(a * d - b * c)),
  shadowOffsetX: a * x + c * y,
  shadowOffsetY: b * x + d * y,
});

/**
 * Returns the drop shadow of an SVG text. Texts with other filters can't be drawn directly, and neither can a text with
 * both a shadow and an outline: a canvas would draw separate shadows for outline and fill, where SVG draws one for
 * both.
 */
function shadowOf({ filter }: CSSStyleDeclaration, hasOutline: boolean, matrix: Matrix) {
  if (filter === 'none') return undefined;
  const id = /^url\("?#(.+?)"?\)$/.exec(filter)?.[1];
  const shadow = document.querySelector(`filter[id="${id}"] > feDropShadow:only-child`);
  demand(shadow instanceof SVGFEDropShadowElement && !hasOutline);
  const { stdDeviationX, dx, dy } = shadow as SVGFEDropShadowElement;
  const { floodColor, floodOpacity } = getComputedStyle(shadow!);
  demand(floodOpacity === '1');
  return canvasShadow({ color: floodColor, blur: 2 * stdDeviationX.baseVal, x: dx.baseVal, y: dy.baseVal }, matrix);
}

interface Lettering {
  font: string;
  letterSpacing: string;
  textRendering: CanvasTextRendering;
}

function letteringOf(style: CSSStyleDeclaration, scale = 1): Lettering {
  return {
    font: `${style.fontStyle} ${style.fontWeight} ${scale * parseFloat(style.fontSize)}px ${style.fontFamily}`,
    letterSpacing: `${scale * (parseFloat(style.letterSpacing) || 0)}px`,
    // The browser returns this keyword of `textRendering` in lower case, but canvases expect camel case.
    textRendering: style.textRendering === 'geometricprecision' ? 'geometricPrecision' : 'auto',
  };
}

let ruler: Context | undefined;

function measure(letters: string, lettering: Lettering): TextMetrics {
  ruler ??= newCanvas({ width: 1, height: 1 })[1];
  return Object.assign(ruler, lettering).measureText(letters);
}

/**
 * Whether a line of text is as wide on the canvas as on the page. Canvases lay out text word by word, so that for
 * example a dash can look different if it is a word of its own.
 */
const isSame = (width: number, seen: number, { fontSize }: CSSStyleDeclaration) =>
  Math.abs(width - seen) < parseFloat(fontSize) / 20;

/** Draws a single line of SVG text at the position that the browser has calculated for it. */
function drawLetters(text: SVGTextElement, drawing: Matrix, around: Around): Step {
  const style = getComputedStyle(text);
  const { fill, stroke, strokeLinejoin } = style;
  const letters = text.textContent;
  demand(text.childElementCount === 0 && text.getNumberOfChars() === letters.length);
  const lettering = letteringOf(style);
  demand(isSame(measure(letters, lettering).width, text.getComputedTextLength(), style));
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

/** Draws an SVG that contains only lines of text. */
function drawLettering(drawing: SVGSVGElement, around: Around): Step[] {
  const place = onCanvas({ ...around, toCanvas: multiply(around.toCanvas, toWholePixels(around.toWindow, around)) });
  return Array.from(drawing.querySelectorAll<SVGElement>(':not(defs, defs *)')).flatMap((element) => {
    const { opacity, filter, fillOpacity, strokeOpacity } = getComputedStyle(element);
    demand(opacity === '1' && fillOpacity === '1' && strokeOpacity === '1');
    if (element instanceof SVGTextElement) return element.textContent ? [drawLetters(element, place, around)] : [];
    demand(element instanceof SVGGElement && filter === 'none');
    return [];
  });
}

/** Returns the lines into which the browser has broken a text, with their bounds in the window. */
function linesOf(text: Text, toWindow: Matrix) {
  const range = document.createRange();
  function boundsOf(start: number, end: number): DOMRect {
    range.setStart(text, start);
    range.setEnd(text, end);
    return range.getBoundingClientRect();
  }
  const toPoints = inverse(toWindow);
  const lines: { start: number; end: number; y: number }[] = [];
  let end = 0;
  for (const letter of text.data) {
    const start = end;
    end += letter.length;
    const bounds = boundsOf(start, end);
    if (letter === '\n' || bounds.height === 0) continue;
    const [, y] = pointOn(toPoints, ...middleOf(bounds));
    const line = lines.at(-1);
    if (line && Math.abs(line.y - y) < 1) line.end = end;
    else lines.push({ start, end, y });
  }
  return lines.map((line) => ({
    letters: text.data.slice(line.start, line.end),
    bounds: boundsOf(line.start, line.end),
  }));
}

function textShadowOf({ textShadow }: CSSStyleDeclaration, matrix: Matrix) {
  if (textShadow === 'none') return undefined;
  const [, color, ...lengths] = /^(rgba?\([^)]+\)) (\S+)px (\S+)px (\S+)px$/.exec(textShadow) ?? [];
  demand(color !== undefined);
  const [x, y, blur] = lengths.map(Number);
  return canvasShadow({ color, blur, x, y }, matrix);
}

/** Whether a text has only styles that look the same on a canvas. Underlines and vertical text, for example, don't. */
const isPlainText = (style: CSSStyleDeclaration) =>
  style.textDecorationLine === 'none' &&
  style.textTransform === 'none' &&
  style.direction === 'ltr' &&
  style.writingMode === 'horizontal-tb' &&
  style.webkitTextStrokeWidth === '0px' &&
  style.fontVariant === 'normal';

/** Draws a text of `element` with the line breaks and positions that the browser has calculated for it. */
function drawText(text: Text, element: Element, around: Around): Step[] {
  const style = getComputedStyle(element);
  demand(isPlainText(style));
  const place = onCanvas(around);
  // Browsers measure text in device pixels, so the text is measured in these and scaled back.
  const pixels = window.devicePixelRatio;
  const look = { ...letteringOf(style, pixels), ...textShadowOf(style, place), fillStyle: style.color };
  const { toWindow } = around;
  const [a, , c] = toWindow;
  return linesOf(text, toWindow).map(({ letters, bounds }) => {
    const measured = measure(letters, look);
    const [width, ascent, descent] = [
      measured.width,
      measured.fontBoundingBoxAscent,
      measured.fontBoundingBoxDescent,
    ].map((length) => length / pixels);
    demand(isSame(Math.abs(a) * width + Math.abs(c) * (ascent + descent), bounds.width, style));
    const [x, y] = pointOn(inverse(toWindow), ...middleOf(bounds));
    const start = moved(x - width / 2, y + (ascent - descent) / 2);
    const matrix = multiply(multiply(place, start), [1 / pixels, 0, 0, 1 / pixels, 0, 0]);
    return step(around, [letters, matrix, look], (context) => {
      context.setTransform(...matrix);
      Object.assign(context, look).fillText(letters, 0, 0);
    });
  });
}

/** Text beside other nodes is in a `span` without a class (see `scripts/leanPackages.ts`). Returns its text node. */
const unwrapped = (node: Node) => (node instanceof HTMLSpanElement && !node.className ? node.firstChild : node);

/** Draws a text whose parts have different styles. */
function* drawTexts(element: Element, around: Around): Generator<Step> {
  for (const node of Array.from(element.childNodes, unwrapped)) {
    if (node instanceof Text) yield* drawText(node, element, around);
    else {
      demand(node instanceof HTMLSpanElement);
      const { backgroundColor, display, opacity } = getComputedStyle(node as Element);
      demand(display === 'inline' && opacity === '1' && !isColor(backgroundColor));
      yield* drawTexts(node as Element, around);
    }
  }
}

// ------------------------------------------------------------ views

/**
 * Whether a view can be drawn element by element, because it has no style that affects it together with its contents,
 * such as a filter or a mask.
 */
function isPlain(element: Element, style: CSSStyleDeclaration): boolean {
  const { filter, boxShadow, mixBlendMode, clipPath, webkitMaskImage, zIndex, visibility } = style;
  return (
    [filter, boxShadow, clipPath, webkitMaskImage].every((value) => value === 'none') &&
    mixBlendMode === 'normal' &&
    visibility === 'visible' &&
    (zIndex === '0' || zIndex === 'auto' || (zIndex === '-1' && !element.previousElementSibling))
  );
}

/** A part of a drawing. Undefined stands for a point between two elements where the work can be interrupted. */
type Part = Step | Copied | undefined;

function* drawInside(element: Element, style: CSSStyleDeclaration, around: Around): Generator<Part> {
  demand(isPlain(element, style));
  if (element instanceof HTMLImageElement) {
    demand(style.objectPosition === '50% 50%');
    yield* drawBox(style, around);
    yield* drawPicture(element, style.objectFit, style, around);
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
  if (style.backgroundImage !== 'none') yield* drawBackground(element, style, around);
  const isCut = style.overflow !== 'visible';
  const inside = isCut
    ? { ...around, clips: [...around.clips, shrunk(shapeOf(style, around), parseFloat(style.borderTopWidth))] }
    : around;
  if (Array.from(element.childNodes).some((node) => unwrapped(node) instanceof Text)) {
    demand(style.textOverflow === 'clip');
    yield* drawTexts(element, inside);
    return;
  }
  let isCovered = false;
  for (const node of Array.from(element.childNodes)) {
    // Browsers draw elements with `position: static` before all others, whatever their order in the page.
    const hasPlace = getComputedStyle(node as Element).position !== 'static';
    demand(hasPlace || !isCovered);
    isCovered ||= hasPlace;
    yield* drawElement(node as Element, inside);
  }
}

/** Yields the parts of a view. If one of them can't be drawn directly, yields a copy of the whole view instead. */
function* drawOrCopy(element: Element, draw: () => Iterable<Part>): Generator<Part> {
  const parts: Part[] = [];
  try {
    for (const part of draw()) {
      if (part) parts.push(part);
      else yield undefined;
    }
    yield* parts;
  } catch (failure) {
    if (failure !== needsCopy) throw failure;
    yield { copied: [element] };
  }
}

function* drawElement(element: Element, around: Around): Generator<Part> {
  yield undefined;
  const style = getComputedStyle(element);
  if (style.display === 'none' || isUnseen(element, style)) return;
  yield* drawOrCopy(element, () => drawInside(element, style, inElement(element, style, around)));
}

/**
 * Whether neither the view nor its ancestors are rotated, so that the bounding box of the view has the same edges as
 * the view itself.
 */
function isUpright(element: Element | null): boolean {
  if (!element) return true;
  const [, b, c] = transformOf(getComputedStyle(element));
  return b === 0 && c === 0 && isUpright(element.parentElement);
}

/**
 * Yields everything that is visible in a view, from back to front. `own` is the size of the view in points, `canvas`
 * that of the picture in pixels.
 */
export function drawingOf(view: HTMLElement, own: PictureSize, canvas: PictureSize): Generator<Part> {
  const style = getComputedStyle(view);
  const bounds = view.getBoundingClientRect();
  const toWindow: Matrix = [bounds.width / own.width, 0, 0, bounds.height / own.height, bounds.x, bounds.y];
  const toCanvas = multiply([canvas.width / own.width, 0, 0, canvas.height / own.height, 0, 0], inverse(toWindow));
  return drawOrCopy(view, () => {
    demand(isUpright(view));
    return drawInside(view, style, {
      toWindow,
      layer: toWindow,
      toCanvas,
      canvas,
      pixels: canvas.width / own.width,
      clips: [],
    });
  });
}
