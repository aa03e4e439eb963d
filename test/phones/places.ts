/** Calculates the layout of all views with Yoga, the layout engine of React Native. */
import { runInNewContext } from 'node:vm';

import { Dimensions, StyleSheet } from 'react-native';
import type { Node, Yoga } from 'yoga-layout/load';

import { type Drawn, isView, wordsIn } from './drawn';

/** A native view with its position relative to its parent. */
export interface Placed {
  view: Drawn;
  style: Record<string, any>;
  x: number;
  y: number;
  width: number;
  height: number;
  parts: Placed[];
  around?: Placed;
}

let yoga: Yoga;

export async function preparePlaces() {
  // Phones have no WebAssembly. Only Yoga needs it here, so it is removed again for the app.
  const globals = globalThis as Record<string, unknown>;
  globals.WebAssembly = runInNewContext('WebAssembly');
  yoga = await (await import('yoga-layout/load')).loadYoga();
  delete globals.WebAssembly;
  const window = { width: 390, height: 844, scale: 3, fontScale: 1 };
  Dimensions.set({ window, screen: window });
}

/** The suffixes of style properties, and Yoga's names for these sides. */
const edges = {
  '': 'ALL',
  Left: 'LEFT',
  Top: 'TOP',
  Right: 'RIGHT',
  Bottom: 'BOTTOM',
  Start: 'START',
  End: 'END',
  Horizontal: 'HORIZONTAL',
  Vertical: 'VERTICAL',
};

/**
 * The functions that set the style properties of a Yoga node. Yoga's constants for `flexWrap`, for example, are called
 * `WRAP_…`.
 */
const setters = new Map<string, (node: Node, value: any) => void>();
const methods = (node: Node) => node as unknown as Record<string, (...given: unknown[]) => void>;
const capital = (name: string) => name[0].toUpperCase() + name.slice(1);

function makeSetters() {
  const table = yoga as unknown as Record<string, number>;
  const lengths = 'flex flexGrow flexShrink flexBasis width height minWidth minHeight maxWidth maxHeight aspectRatio';
  for (const name of lengths.split(' ')) {
    setters.set(name, (node, value) => methods(node)[`set${capital(name)}`](value));
  }
  const choices = {
    flexDirection: 'FLEX_DIRECTION',
    justifyContent: 'JUSTIFY',
    alignItems: 'ALIGN',
    alignSelf: 'ALIGN',
    alignContent: 'ALIGN',
    flexWrap: 'WRAP',
    display: 'DISPLAY',
    overflow: 'OVERFLOW',
  };
  for (const [name, kind] of Object.entries(choices)) {
    setters.set(name, (node, value: string) => {
      const found = table[`${kind}_${value.toUpperCase().replace(/-/g, '_').replace('NOWRAP', 'NO_WRAP')}`];
      if (found !== undefined) methods(node)[`set${capital(name)}`](found);
    });
  }
  setters.set('position', (node, value) => node.setPositionType(table[`POSITION_TYPE_${value.toUpperCase()}`]));
  for (const [suffix, side] of Object.entries(edges)) {
    const edge = table[`EDGE_${side}`];
    setters.set(`margin${suffix}`, (node, value) => node.setMargin(edge, value));
    setters.set(`padding${suffix}`, (node, value) => node.setPadding(edge, value));
    setters.set(`border${suffix}Width`, (node, value) => node.setBorder(edge, value));
    if (suffix) setters.set(suffix.toLowerCase(), (node, value) => node.setPosition(edge, value));
  }
  setters.set('gap', (node, value) => node.setGap(table.GUTTER_ALL, value));
  setters.set('rowGap', (node, value) => node.setGap(table.GUTTER_ROW, value));
  setters.set('columnGap', (node, value) => node.setGap(table.GUTTER_COLUMN, value));
}

/** Estimates the size of a text: Chinese characters are as wide as the font size, Latin ones half as wide. */
function measureWords(words: string, { fontSize = 14, lineHeight }: Placed['style'], room: number, most = Infinity) {
  const widths = words.split('\n').map((line) => fontSize * (line.length - (line.match(/[ -~]/g)?.length ?? 0) / 2));
  const linesFor = (width: number) => Math.max(1, Math.ceil(width / Math.max(room, fontSize) - 0.01));
  const lines = widths.reduce((sum, width) => sum + linesFor(width), 0);
  return { width: Math.min(Math.max(...widths), room), height: (lineHeight ?? fontSize * 1.4) * Math.min(lines, most) };
}

/** Returns the style of a view, including the default styles of native components. */
function styleOf({ type, memoizedProps: props }: Drawn): Record<string, any> {
  const style = (StyleSheet.flatten(props.style) ?? {}) as Record<string, any>;
  if (type === 'RCTScrollView') {
    return {
      flexGrow: 1,
      flexShrink: 1,
      flexDirection: props.horizontal ? 'row' : 'column',
      overflow: 'scroll',
      ...style,
    };
  }
  if (type === 'Modal') return { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 };
  if (type === 'RCTRefreshControl') return { position: 'absolute' };
  return style;
}

/** Calculates the layout of all rendered views. */
export function placeViews(root: Drawn): Placed {
  if (setters.size === 0) makeSetters();

  function build(view: Drawn, own: object): [Placed, Node] {
    const { type, memoizedProps: props } = view;
    const style: Record<string, any> = { ...styleOf(view), ...own };
    const node = yoga.Node.create();
    for (const name in style) if (style[name] != null) setters.get(name)?.(node, style[name]);
    const placed: Placed = { view, style, x: 0, y: 0, width: 0, height: 0, parts: [] };
    if (type === 'Text' || type === 'TextInput') {
      const words = type === 'Text' ? wordsIn(view) : props.value || props.placeholder || ' ';
      const roomOf = (length: number, mode: number) => (mode === yoga.MEASURE_MODE_UNDEFINED ? Infinity : length);
      node.setMeasureFunc((wide, wideMode, high, highMode) => {
        const { width, height } = measureWords(words, style, roomOf(wide, wideMode), props.numberOfLines);
        return { width, height: Math.min(height, roomOf(high, highMode)) };
      });
    } else if (type === 'Image') {
      // Pictures bundled with the app have a size of their own. Most of them are icons of 24 points.
      const { width = 24, height = 24 } = props.source ?? {};
      if (style.width == null) node.setWidth(width);
      if (style.height == null) node.setHeight(height);
    } else addParts(view.child, type === 'RCTScrollView' ? contentStyle(props) : {}, placed, node);
    return [placed, node];
  }

  function addParts(first: Drawn | null, own: object, placed: Placed, node: Node) {
    for (let each = first; each; each = each.sibling) {
      if (isHidden(each)) continue;
      if (isView(each)) {
        const [part, under] = build(each, each.type === 'View' ? own : {});
        placed.parts.push(part);
        part.around = placed;
        node.insertChild(under, node.getChildCount());
      } else addParts(each.child, own, placed, node);
    }
  }

  const { width, height } = Dimensions.get('window');
  const top: Placed = { view: root, style: {}, x: 0, y: 0, width, height, parts: [] };
  const node = yoga.Node.create();
  addParts(root.child, {}, top, node);
  node.calculateLayout(width, height, yoga.DIRECTION_LTR);
  const read = (placed: Placed, under: Node) => {
    const { left: x, top: y, ...size } = under.getComputedLayout();
    Object.assign(placed, { x, y, width: size.width, height: size.height });
    placed.parts.forEach((part, index) => read(part, under.getChild(index)));
  };
  read(top, node);
  node.freeRecursive();
  return top;
}

/** Returns the layout of each view by its `stateNode`, which stays the same for the lifetime of a view. */
export function placesIn(placed: Placed, found = new Map<object, Placed>()) {
  found.set(placed.view.stateNode, placed);
  for (const part of placed.parts) placesIn(part, found);
  return found;
}

/**
 * Returns texts that are invisible because their box has no height. This happens to a box with "flex: 1" in a parent
 * that is as high as its content.
 */
export const unseenTexts = (places: Map<object, Placed>) =>
  [...places.values()]
    .filter(
      ({ view, style, height }) => view.type === 'Text' && style.height !== 0 && height < 1 && wordsIn(view).trim(),
    )
    .map(({ view }) => wordsIn(view));

const contentStyle = ({ horizontal, contentContainerStyle }: any) => ({
  ...(horizontal && { flexDirection: 'row' }),
  ...StyleSheet.flatten(contentContainerStyle),
});

/**
 * Returns whether a part of the app isn't displayed. React hides parts that wait for their code or data, and phones
 * hide screens that another screen covers.
 */
const isHidden = (drawn: Drawn) =>
  ((drawn as any).tag === 22 && (drawn as any).memoizedState !== null) ||
  (drawn.type === 'RNSScreen' && drawn.memoizedProps.activityState === 0);
