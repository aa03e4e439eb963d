/** The native views that a phone creates from React's views. */
import { Platform } from 'react-native';

import type { Drawn } from './drawn';
import { type Placed, placesIn, placeViews } from './places';

/** A native view with its children. */
export interface Made {
  placed: Placed;
  x: number;
  y: number;
  parts: Made[];
}

export const isColor = (color: unknown) => color !== undefined && color !== 'transparent' && color !== '#0000';
const hasEdge = (style: object) => Object.keys(style).some((name) => /^border.*Width$/.test(name));

/**
 * Returns whether a plain view becomes a native view with children ("holds"), a native view without children ("lies"),
 * or no native view at all ("none"). Follows `ViewShadowNode.cpp`.
 */
function kindOf({ view, style }: Placed): 'holds' | 'lies' | 'none' {
  const props = view.memoizedProps;
  const { opacity, transform, zIndex, overflow, display, shadowColor, elevation } = style;
  const { collapsable, pointerEvents = style.pointerEvents, accessible, nativeID, id } = props;
  const holds =
    view.type !== 'View' ||
    collapsable === false ||
    /^(none|box-only)$/.test(pointerEvents) ||
    Boolean(accessible || nativeID || id || elevation) ||
    (opacity ?? 1) !== 1 ||
    Boolean(transform) ||
    zIndex !== undefined ||
    /hidden|scroll/.test(overflow) ||
    display === 'none' ||
    isColor(shadowColor) ||
    props['aria-hidden'] === true ||
    Object.keys(props).some((name) => /^on(.*Responder|Touch|Click|Pointer)/.test(name));
  if (holds) return 'holds';
  const isThere =
    isColor(style.backgroundColor) || hasEdge(style) || props.testID || style.outlineWidth > 0 || style.boxShadow;
  return isThere || (Platform.OS === 'android' && props.focusable) ? 'lies' : 'none';
}

/**
 * Creates the tree of native views. A native view without children is placed below the views that React renders inside
 * it.
 */
function make(placed: Placed): Made {
  const made: Made = { placed, x: placed.x, y: placed.y, parts: [] };
  function add(parts: Placed[], x: number, y: number) {
    for (const part of parts) {
      const kind = kindOf(part);
      const [left, top] = [x + part.x, y + part.y];
      if (kind === 'holds') made.parts.push(Object.assign(make(part), { x: left, y: top }));
      else {
        if (kind === 'lies') made.parts.push({ placed: part, x: left, y: top, parts: [] });
        add(part.parts, left, top);
      }
    }
  }
  add(placed.parts, 0, 0);
  const order = ({ placed: { style } }: Made) => style.zIndex ?? 0;
  made.parts.sort((one, other) => order(one) - order(other));
  return made;
}

/** The visible views: the layout of each React view by its `stateNode`, and the tree of native views. */
export interface Screen {
  places: Map<object, Placed>;
  top: Made;
}

export function readScreen(first: Drawn): Screen {
  const placed = placeViews(first);
  return { places: placesIn(placed), top: make(placed) };
}
