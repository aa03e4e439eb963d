/**
 * The differences between phones and browsers in rendering text and SVG: cached glyphs, clipped shadows and filters,
 * and memory. Follows the native code of react-native-svg.
 */
import { PixelRatio, Platform, StyleSheet } from 'react-native';

import { type Drawn, within } from './drawn';
import { type Matrix, times } from './matrices';

const isPart = ({ type }: Drawn) => typeof type === 'string' && type.startsWith('RNSVG');
const isDrawing = (type: unknown) => typeof type === 'string' && type.startsWith('RNSVGSvgView');

/** Returns the SVG elements from the root of a drawing down to the given element. */
function partsAbove(part: Drawn): Drawn[] {
  const parts = [];
  for (let each: Drawn | null = part; each; each = each.return) {
    if (isPart(each)) parts.unshift(each);
    if (isDrawing(each.type)) return parts;
  }
  throw new Error('An SVG element is rendered outside of an Svg');
}

const written = ({ children: _, ...props }: Drawn['memoizedProps']) => JSON.stringify(props);

const outlines = new WeakMap<object, { own: string; around: string }>();

/**
 * Reports SVG text that is still drawn in its previous font. Phones cache the outlines of glyphs until the text itself
 * or the size of the drawing changes.
 */
function keepsOutline(letters: Drawn): string[] {
  const parts = partsAbove(letters);
  const own = parts.filter(({ type }) => isDrawing(type) || /Text$|TSpan$/.test(String(type)));
  const outline = {
    own: own.map(({ memoizedProps }) => written(memoizedProps)).join(),
    around: JSON.stringify(Object.assign({}, ...parts.map(({ memoizedProps }) => memoizedProps.font))),
  };
  const before = outlines.get(letters.stateNode);
  if (before?.own !== outline.own) outlines.set(letters.stateNode, outline);
  const isOld = before?.own === outline.own && before.around !== outline.around;
  return isOld ? [`"${letters.memoizedProps.content}" is still drawn in the font ${before.around}`] : [];
}

function matrixOf({ type, memoizedProps: props }: Drawn): Matrix {
  if (!isDrawing(type)) return props.matrix ?? [1, 0, 0, 1, 0, 0];
  const { minX = 0, minY = 0, vbWidth, vbHeight, bbWidth, bbHeight } = props;
  if (!vbWidth) return [1, 0, 0, 1, 0, 0];
  const scale = Math.min(parseFloat(bbWidth) / vbWidth, parseFloat(bbHeight) / vbHeight);
  return [scale, 0, 0, scale, -minX * scale, -minY * scale];
}

/**
 * Reports filters whose result Android clips at the wrong position, because it multiplies the transforms in the wrong
 * order.
 */
function cutsFilter(part: Drawn): string[] {
  const parts = partsAbove(part);
  const name = part.memoizedProps.filter;
  const filter = within(parts[0].child).find(
    ({ type, memoizedProps }) => type === 'RNSVGFilter' && memoizedProps.name === name,
  );
  if (Platform.OS !== 'android' || filter?.memoizedProps.filterUnits === 'userSpaceOnUse') return [];
  const matrices = parts.map(matrixOf);
  const place = matrices.reduce(times);
  const reckoned = matrices.toReversed().reduce(times);
  const isElsewhere = place.some((number, at) => Math.abs(number - reckoned[at]) > (at < 4 ? 0.01 : 1));
  return isElsewhere
    ? [`Android clips the filter of ${part.type}: it is drawn at ${place}, and clipped for ${reckoned}`]
    : [];
}

/**
 * The memory that drawings may use, in bytes. Phones with 3 GB of memory terminate an app that needs much more than
 * this in addition to its photos.
 */
const mostBytes = 100e6;

/**
 * Reports drawings that need too much memory. Each filter allocates four bitmaps of the drawing's size: its input, two
 * masks of the element's shape, and its result.
 */
function holdsMuch(drawing: Drawn): string[] {
  const { width = 0, height = 0 } = StyleSheet.flatten(drawing.memoizedProps.style) as Record<string, number>;
  const filters = within(drawing.child).filter((part) => isPart(part) && part.memoizedProps.filter);
  const bytes = 4 * width * height * PixelRatio.get() ** 2 * (1 + 4 * filters.length);
  return bytes > mostBytes ? [`A drawing of ${width} × ${height} points needs ${Math.round(bytes / 1e6)} MB`] : [];
}

/**
 * Reports text shadows that are missing or clipped. iOS draws a text's shadow only if it has an offset, and both
 * systems clip it at the edge of the text's box. A loss of up to three points isn't visible.
 */
function losesShadow({ memoizedProps: props }: Drawn): string[] {
  const {
    textShadowRadius = 0,
    textShadowOffset,
    padding = 0,
    paddingTop = padding,
  } = StyleSheet.flatten(props.style) as Record<string, any>;
  const reach = Platform.OS === 'android' ? textShadowRadius / PixelRatio.get() : textShadowRadius;
  const isDrawn = Platform.OS === 'android' || textShadowOffset;
  if (reach && !isDrawn) return ['iOS draws no shadow for a text, because the shadow has no offset'];
  return reach > paddingTop + 3 ? [`A text's shadow of ${reach} points is cut off at its edge`] : [];
}

/** Returns the differences between what the app specifies for a drawing or a text and what a phone draws. */
export function faultsOfDrawing(drawn: Drawn): string[] {
  const { type, memoizedProps: props } = drawn;
  if (isDrawing(type)) return holdsMuch(drawn);
  if (type === 'Text' && props.style) return losesShadow(drawn);
  if (type === 'RNSVGTSpan' && props.content) return keepsOutline(drawn);
  return isPart(drawn) && props.filter ? cutsFilter(drawn) : [];
}
