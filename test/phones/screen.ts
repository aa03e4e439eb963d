/** The views that a phone makes of what React has drawn. */
import { Platform } from 'react-native';

import type { Drawn } from './drawn';
import { type Placed, placesIn, placeViews } from './places';

/** A view that the phone has made, with those that lie in it. */
export interface Made {
  placed: Placed;
  x: number;
  y: number;
  parts: Made[];
}

export const isColor = (color: unknown) => color !== undefined && color !== 'transparent' && color !== '#0000';
const hasEdge = (style: object) => Object.keys(style).some((name) => /^border.*Width$/.test(name));

/** Of a plain view: whether it holds what lies in it, and whether there is one at all (`ViewShadowNode.cpp`). */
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

/** The phone's own tree: a view that holds nothing lies below what would be in it. */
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

/** What is on the screen: the place of each view, by the record that stays the same while it lives, and the phone's views. */
export interface Screen {
  places: Map<object, Placed>;
  top: Made;
}

export function readScreen(first: Drawn): Screen {
  const placed = placeViews(first);
  return { places: placesIn(placed), top: make(placed) };
}
