/** How phones draw letters and drawings, and what they keep and cut off. The drawing package's native code does it so. */
import { PixelRatio, Platform, StyleSheet } from 'react-native';

import { type Drawn, within } from './drawn';
import { type Matrix, times } from './matrices';

const isPart = ({ type }: Drawn) => typeof type === 'string' && type.startsWith('RNSVG');
const isDrawing = (type: unknown) => typeof type === 'string' && type.startsWith('RNSVGSvgView');

/** The parts of a drawing from the whole of it to this one. */
function partsAbove(part: Drawn): Drawn[] {
  const parts = [];
  for (let each: Drawn | null = part; each; each = each.return) {
    if (isPart(each)) parts.unshift(each);
    if (isDrawing(each.type)) return parts;
  }
  throw new Error('A part of a drawing stands outside one');
}

const written = ({ children: _, ...props }: Drawn['memoizedProps']) => JSON.stringify(props);

const outlines = new WeakMap<object, { own: string; around: string }>();

/** Letters keep their outline until the text itself changes, or the size of the drawing. */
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
  return isOld ? [`"${letters.memoizedProps.content}" stays in ${before.around}`] : [];
}

function matrixOf({ type, memoizedProps: props }: Drawn): Matrix {
  if (!isDrawing(type)) return props.matrix ?? [1, 0, 0, 1, 0, 0];
  const { minX = 0, minY = 0, vbWidth, vbHeight, bbWidth, bbHeight } = props;
  if (!vbWidth) return [1, 0, 0, 1, 0, 0];
  const scale = Math.min(parseFloat(bbWidth) / vbWidth, parseFloat(bbHeight) / vbHeight);
  return [scale, 0, 0, scale, -minX * scale, -minY * scale];
}

/** Android cuts a filter's result to where it believes its part to be: it multiplies in the wrong order. */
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
  return isElsewhere ? [`What ${part.type} draws through a filter is cut off: ${place} for ${reckoned}`] : [];
}

/** Phones with 3 GB end an app that holds much more than that beside its photos. */
const mostBytes = 100e6;

/** Each filter keeps four pictures as large as the whole drawing: what it got, twice its shape, and its result. */
function holdsMuch(drawing: Drawn): string[] {
  const { width = 0, height = 0 } = StyleSheet.flatten(drawing.memoizedProps.style) as Record<string, number>;
  const filters = within(drawing.child).filter((part) => isPart(part) && part.memoizedProps.filter);
  const bytes = 4 * width * height * PixelRatio.get() ** 2 * (1 + 4 * filters.length);
  return bytes > mostBytes ? [`A drawing of ${width} × ${height} holds ${Math.round(bytes / 1e6)} MB`] : [];
}

/** IPhones draw a text's shadow only with an offset. Both cut it off at the text's own edge; a few points aren't seen. */
function losesShadow({ memoizedProps: props }: Drawn): string[] {
  const {
    textShadowRadius = 0,
    textShadowOffset,
    padding = 0,
    paddingTop = padding,
  } = StyleSheet.flatten(props.style) as Record<string, any>;
  const reach = Platform.OS === 'android' ? textShadowRadius / PixelRatio.get() : textShadowRadius;
  const isDrawn = Platform.OS === 'android' || textShadowOffset;
  if (reach && !isDrawn) return ['A text has no shadow, as it has no offset'];
  return reach > paddingTop + 3 ? [`A text's shadow of ${reach} points is cut off at its edge`] : [];
}

/** What a phone does otherwise than the drawing asks for. */
export function faultsOfDrawing(drawn: Drawn): string[] {
  const { type, memoizedProps: props } = drawn;
  if (isDrawing(type)) return holdsMuch(drawn);
  if (type === 'Text' && props.style) return losesShadow(drawn);
  if (type === 'RNSVGTSpan' && props.content) return keepsOutline(drawn);
  return isPart(drawn) && props.filter ? cutsFilter(drawn) : [];
}
