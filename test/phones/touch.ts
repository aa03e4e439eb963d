/** What a finger reaches on the screen, and everything that answers it. */
import { Platform } from 'react-native';

import { type Drawn, isView, viewsAround, within } from './drawn';
import { apply, matrixOf, type Point, undo } from './matrices';
import type { Placed } from './places';
import { isColor, type Made, type Screen } from './screen';

const isAndroid = Platform.OS === 'android';
/** A text, or a link in one. */
const isWords = ({ type }: Drawn) => type === 'Text';

// Under the finger -------------------------------------------------------------------------------------------------

/** How far people have scrolled each view. */
const scrolled = new WeakMap<object, Point>();

/** From the corner of a view to that of its content. */
function scrolledBy({ view }: Placed, { x, y }: Point): Point {
  const by = scrolled.get(view.stateNode);
  return by ? { x: x + by.x, y: y + by.y } : { x, y };
}

const leaves = /^(Text|TextInput|Image|ActivityIndicator|AndroidSwitch|RCTSwitch)$/;
const cuts = ({ view, style }: Placed) => leaves.test(view.type as string) || /hidden|scroll/.test(style.overflow);

type Slop = number | Partial<Record<'left' | 'top' | 'right' | 'bottom', number>>;

function isWithin({ x, y }: Point, { width, height }: Placed, slop: Slop = 0) {
  const {
    left = 0,
    top = 0,
    right = 0,
    bottom = 0,
  } = typeof slop === 'number' ? { left: slop, top: slop, right: slop, bottom: slop } : slop;
  return x >= -left && y >= -top && x < width + right && y < height + bottom;
}

const pointerEventsOf = ({ view, style }: Placed) => view.memoizedProps.pointerEvents ?? style.pointerEvents;

interface Reached {
  placed: Placed;
  /** The finger, from the view's corner. */
  at: Point;
}

/**
 * The view that React Native's touch goes to, and those around it. `hitSlop` makes a view larger, but never reaches
 * over the edge of one that cuts off (`TouchTargetHelper.kt`, `RCTViewComponentView.mm`).
 */
function findTouched(made: Made, around: Point): Reached[] {
  const { placed } = made;
  const pointerEvents = pointerEventsOf(placed);
  if (pointerEvents === 'none' || (!isAndroid && placed.style.opacity < 0.01)) return [];
  const at = undo(matrixOf(placed, made), around);
  const isInside = isWithin(at, placed, placed.view.memoizedProps.hitSlop);
  if (pointerEvents !== 'box-only' && (isInside || !cuts(placed))) {
    for (const part of [...made.parts].reverse()) {
      const found = findTouched(part, scrolledBy(placed, at));
      if (found.length > 0) return [...found, { placed, at }];
    }
  }
  return isInside && pointerEvents !== 'box-none' ? [{ placed, at }] : [];
}

type Recogniser = { handlerName: string; handlers: any; config: any };

/** Those of the `GestureDetector` right around a view. */
function recognisersOf(view: Drawn): Recogniser[] {
  for (let each = view.return; each && !isView(each); each = each.return) {
    const gesture = each.memoizedProps?.gesture;
    if (gesture?.toGestureArray) return gesture.toGestureArray();
  }
  return [];
}

interface Watching {
  view: Drawn;
  recogniser: Recogniser;
  at: Point;
}

const watching = ({ placed, at }: Reached): Watching[] =>
  recognisersOf(placed.view)
    .filter(({ config }) => config.enabled !== false && (!config.hitSlop || isWithin(at, placed, config.hitSlop)))
    .map((recogniser) => ({ view: placed.view, recogniser, at }));

const hasGround = ({ style }: Placed) =>
  isColor(style.backgroundColor) || Object.keys(style).some((name) => /^(border|outline)/.test(name));

/**
 * The recognisers that see the finger on Android, the innermost first, and whether it ends there: it goes on through
 * what has neither recognisers nor a ground (`GestureHandlerOrchestrator.kt`).
 */
function watch(made: Made, around: Point, found: Watching[]): boolean {
  const { placed } = made;
  const pointerEvents = pointerEventsOf(placed);
  const at = undo(matrixOf(placed, made), around);
  const isInside = isWithin(at, placed);
  if (pointerEvents === 'none' || placed.style.opacity < 0.1 || (cuts(placed) && !isInside)) return false;
  const inside = scrolledBy(placed, at);
  const isBelow = pointerEvents !== 'box-only' && [...made.parts].reverse().some((part) => watch(part, inside, found));
  if (pointerEvents === 'box-none' && !isBelow) return false;
  const own = watching({ placed, at }).filter(({ recogniser }) => isInside || recogniser.config.hitSlop);
  found.push(...own);
  return own.length > 0 || isBelow || (isInside && (leaves.test(placed.view.type as string) || hasGround(placed)));
}

function watchersAt(made: Made, point: Point, reached: Reached[]): Watching[] {
  if (!isAndroid) return reached.flatMap(watching);
  const found: Watching[] = [];
  watch(made, point, found);
  return found;
}

// Answers ----------------------------------------------------------------------------------------------------------

const isTap = ({ recogniser: { handlerName, config } }: Watching) =>
  handlerName === 'TapGestureHandler' && !(config.numberOfTaps > 1);

/** Of nested recognisers the innermost has the tap. One that waits for another loses it to any around it that needn't. */
const findTap = (watchers: Watching[]) =>
  watchers.find((each) => isTap(each) && !each.recogniser.config.requireToFail?.length) ?? watchers.find(isTap);

const takesPress = ({ type, memoizedProps: props }: Drawn) =>
  type === 'Text' ? Boolean(props.onPress) : type === 'TextInput' || Boolean(props.onClick);

/**
 * On Android whoever takes React Native's touch has every further move of the finger as well (`JSResponderHandler.kt`):
 * lists in it scroll only when the finger is quicker, and words in it can't be selected.
 */
export const keepsFinger = (view: Drawn) =>
  isAndroid &&
  view.type === 'View' &&
  takesPress(view) &&
  within(view.child).some(
    ({ type, memoizedProps: props }) => type === 'RCTScrollView' || (type === 'Text' && props.selectable),
  );

export const takesFinger = (view: Drawn) => takesPress(view) || recognisersOf(view).length > 0;

/** It takes no touch, but hears of its end. */
const listens = ({ type, memoizedProps: props }: Drawn) => type === 'View' && Boolean(props.onTouchEnd);

/** What is meant to be tapped. */
const isTarget = (view: Drawn) =>
  takesPress(view) ||
  listens(view) ||
  recognisersOf(view).some((recogniser) => recogniser.handlerName === 'TapGestureHandler');

/** Who takes React Native's touch: the innermost view that wants it, unless one around it is quicker. */
function findResponder(view: Drawn, event: object) {
  const views = viewsAround(view);
  return (
    [...views].reverse().find(({ memoizedProps: props }) => props.onStartShouldSetResponderCapture?.(event)) ??
    views.find((each) => takesPress(each) || each.memoizedProps.onStartShouldSetResponder?.(event))
  );
}

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/** Time for what was said at once to be heard, before what comes with the next frame. */
const frame = () => pause(16);

const isSame = (one: Drawn, other: Drawn) => one.stateNode === other.stateNode;
const lies = (view: Drawn, around: Drawn) => viewsAround(view).some((each) => isSame(each, around));

/** What has gone since the finger came down hears no more of it. */
function isThere(view: Drawn) {
  let top = view;
  while (top.return) top = top.return;
  return (top as { tag?: number }).tag === 3;
}

interface Aim {
  point: Point;
  watchers: Watching[];
  /** Where React Native's touch begins. */
  touched: Drawn;
}

/** Scrolls to the view as a person would, unless it is well in sight, and answers where it is. */
function bringInSight(placed: Placed): Point {
  let point = { x: placed.width / 2, y: placed.height / 2 };
  for (let each = placed; each.around; each = each.around) {
    point = apply(matrixOf(each, each), point);
    const { view, width, height } = each.around;
    if (view.type !== 'RCTScrollView') continue;
    const { horizontal, pagingEnabled } = view.memoizedProps;
    const before = scrolled.get(view.stateNode) ?? { x: 0, y: 0 };
    const way = (from: number, place: number, room: number, all: number) => {
      if (pagingEnabled) return Math.floor(place / room) * room;
      const isSeen = Math.abs(place - from - room / 2) < room / 4;
      return Math.max(0, Math.min(isSeen ? from : place - room / 2, all - room));
    };
    const { x, y } = horizontal
      ? { x: way(before.x, point.x, width, each.width), y: 0 }
      : { x: 0, y: way(before.y, point.y, height, each.height) };
    scrolled.set(view.stateNode, { x, y });
    point = { x: point.x - x, y: point.y - y };
  }
  return point;
}

/** iPhones keep what is closed in their windows, where nobody sees it. */
const isClear = (placed?: Placed): boolean =>
  placed !== undefined && (placed.style.opacity < 0.01 || isClear(placed.around));

function aimAt(target: Drawn, { places, top }: Screen): Aim | undefined {
  // A link lies where its text is.
  const text = viewsAround(target).findLast((view, place, views) => views.slice(0, place + 1).every(isWords));
  const placed = places.get((text ?? target).stateNode);
  if (!placed?.width || isClear(placed)) return undefined;
  const point = bringInSight(placed);
  const reached = findTouched(top, point);
  const watchers = watchersAt(top, point, reached);
  const [touched] = reached.map(({ placed: { view } }) => view);
  return touched && { point, watchers, touched: lies(target, touched) && touched.type === 'Text' ? target : touched };
}

/** What a press of this view is meant for: it takes presses itself, or lies in what does. */
const takerOf = (target: Drawn) => viewsAround(target).find(isTarget);

let last = { point: { x: -100, y: -100 }, time: 0 };

/** Taps where the view is. When the finger reaches something else there, it answers that, or null for nothing. */
export async function tap(target: Drawn, screen: Screen): Promise<Drawn | null | undefined> {
  const taker = takerOf(target);
  if (!taker) throw new Error(`${target.memoizedProps} takes no press`);
  const aim = aimAt(target, screen);
  if (!aim) return null;
  const { point, watchers } = aim;
  const finger = { pageX: point.x, pageY: point.y, timestamp: Date.now() };
  const touch = { nativeEvent: { ...finger, touches: [finger] } };
  const first = findTap(watchers);
  const asked = takerOf(aim.touched);
  const answering = [findResponder(aim.touched, touch), asked && listens(asked) && asked, first?.view];
  if (!answering.some((view) => view && (isSame(view, taker) || lies(view, target)))) return aim.touched;

  // A second tap at the same place is none, so people wait a moment.
  const { x, y } = last.point;
  if (Math.hypot(point.x - x, point.y - y) < 30) await pause(last.time + 350 - Date.now());

  const eventFor = ({ at }: Watching) => ({ numberOfPointers: 1, ...at, absoluteX: point.x, absoluteY: point.y });
  const answer = () => {
    for (const each of watchers) {
      const { handlers } = each.recogniser;
      if (each === first) {
        handlers.onStart?.(eventFor(each));
        handlers.onEnd?.(eventFor(each), true);
      }
      handlers.onFinalize?.(eventFor(each), each === first);
    }
  };
  for (const each of watchers) each.recogniser.handlers.onBegin?.(eventFor(each));
  await frame();
  const responder = isThere(aim.touched) ? findResponder(aim.touched, touch) : undefined;
  answer();
  await frame();
  if (responder && isThere(responder)) {
    // As it was drawn last.
    const { onClick, onPress } = (responder.stateNode as { props: Drawn['memoizedProps'] }).props;
    (onClick ?? onPress)?.(touch);
  }
  if (isThere(aim.touched)) {
    const lifted = { nativeEvent: { ...finger, timestamp: finger.timestamp + 80, touches: [] } };
    for (const view of viewsAround(aim.touched).filter(listens)) view.memoizedProps.onTouchEnd(lifted);
  }
  last = { point, time: Date.now() };
  return undefined;
}

// Two fingers ------------------------------------------------------------------------------------------------------

/** In points: how far a finger goes until a drag is told, or until a strip takes it, which ends all recognisers. */
const dragSlop = 8;
/** How far each of two goes until a pinch is told (`ScaleGestureDetector.java`). */
const pinchSlop = 12;

interface Taking {
  recogniser: Recogniser & { handlerTag?: number };
  /** Those that came down on its view. It knows of no others. */
  fingers: number[];
}

function slopOf({ recogniser: { handlerName, config }, fingers: { length } }: Taking): number {
  const { minPointers = 1, maxPointers = 10, minDist = dragSlop } = config;
  if (handlerName === 'PinchGestureHandler') return length === 2 ? pinchSlop : Infinity;
  return handlerName === 'PanGestureHandler' && length >= minPointers && length <= maxPointers ? minDist : Infinity;
}

/** Moves two fingers apart or together, one on the view and one this far below it. Answers whether anything follows. */
export function pinch(target: Drawn, scale: number, below: number, { places, top }: Screen) {
  const { x, y } = bringInSight(places.get(target.stateNode)!);
  const seen = new Map<Recogniser, number[]>();
  let hasStrip = false;
  [y, y + below].forEach((height, finger) => {
    const point = { x, y: height };
    const reached = findTouched(top, point);
    const isStrip = ({ horizontal, scrollEnabled }: Drawn['memoizedProps']) => horizontal && scrollEnabled !== false;
    hasStrip ||= reached.some(({ placed }) => isStrip(placed.view.memoizedProps));
    for (const { recogniser } of watchersAt(top, point, reached))
      seen.set(recogniser, [...(seen.get(recogniser) ?? []), finger]);
  });
  const quickest = Array.from(seen, ([recogniser, fingers]): Taking => ({ recogniser, fingers }))
    .filter((each) => slopOf(each) < Infinity)
    .sort((one, other) => slopOf(one) - slopOf(other));
  if (quickest.length === 0 || (hasStrip && slopOf(quickest[0]) > dragSlop)) return false;

  // Each ends the slower ones that share a finger with it, unless they were said to go together.
  const active: Taking[] = [];
  for (const next of quickest) {
    const isEnded = active.some(
      ({ recogniser, fingers }) =>
        !next.recogniser.config.simultaneousWith?.includes(recogniser.handlerTag) &&
        fingers.some((finger) => next.fingers.includes(finger)),
    );
    if (!isEnded) active.push(next);
  }
  const moved = { translationX: 40, translationY: 0, velocityX: 0, velocityY: 0, scale, focalX: x, focalY: y };
  const all = active.map(({ recogniser: { handlers } }) => handlers);
  for (const handlers of all) handlers.onBegin?.(moved);
  for (const handlers of all) {
    handlers.onUpdate?.(moved);
    handlers.onChange?.(handlers.changeEventCalculator(moved));
  }
  for (const handlers of all) handlers.onEnd?.(moved, true);
  return true;
}

/** On Android the outer one of two strips takes the finger, unless the inner one asks for it (`ReactHorizontalScrollView.java`). */
export function losesFinger({ type, memoizedProps: props, return: around }: Drawn): boolean {
  const isStrip = type === 'RCTScrollView' && props.horizontal && !props.nestedScrollEnabled;
  return isAndroid && isStrip && viewsAround(around).some((view) => view.memoizedProps?.horizontal);
}
