/** Finds the view that a touch reaches on a phone, and calls its handlers and gesture recognisers. */
import { Platform } from 'react-native';

import { describe, type Drawn, isView, viewsAround, within } from './drawn';
import { apply, matrixOf, type Point, undo } from './matrices';
import type { Placed } from './places';
import { isColor, type Made, type Screen } from './screen';

const isAndroid = Platform.OS === 'android';
/** Returns whether a view is a text, or a link within a text. */
const isWords = ({ type }: Drawn) => type === 'Text';

// Hit testing ------------------------------------------------------------------------------------------------------

/** The scroll position of each scroll view. */
const scrolled = new WeakMap<object, Point>();

/** Converts a position within a view to a position within its scrolled content. */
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
  /** The position of the touch relative to the view's upper left corner. */
  at: Point;
}

/**
 * Returns the view that receives React Native's touch events, followed by its ancestors. `hitSlop` enlarges the touch
 * area of a view, but not beyond the edge of an ancestor that clips its content (`TouchTargetHelper.kt`,
 * `RCTViewComponentView.mm`).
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

/** Returns the gesture recognisers of the `GestureDetector` directly around a view. */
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
 * Collects the gesture recognisers that receive a touch on Android, the innermost first. Returns whether the touch
 * stops at this view: views without recognisers and without a background let it pass to the views below
 * (`GestureHandlerOrchestrator.kt`).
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

// Handlers ---------------------------------------------------------------------------------------------------------

const isTap = ({ recogniser: { handlerName, config } }: Watching) =>
  handlerName === 'TapGestureHandler' && !(config.numberOfTaps > 1);

/**
 * Returns the recogniser that receives a tap: the innermost one, unless it waits for another recogniser to fail and one
 * further out doesn't.
 */
const findTap = (watchers: Watching[]) =>
  watchers.find((each) => isTap(each) && !each.recogniser.config.requireToFail?.length) ?? watchers.find(isTap);

const takesPress = ({ type, memoizedProps: props }: Drawn) =>
  type === 'Text' ? Boolean(props.onPress) : type === 'TextInput' || Boolean(props.onClick);

/**
 * Returns whether a view prevents its content from scrolling or from being selected. On Android, the view that responds
 * to React Native's touch also receives all further moves of the finger (`JSResponderHandler.kt`). So a list inside it
 * only scrolls if the finger has moved before JavaScript has responded, and text can't be selected.
 */
export const keepsFinger = (view: Drawn) =>
  isAndroid &&
  view.type === 'View' &&
  takesPress(view) &&
  within(view.child).some(
    ({ type, memoizedProps: props }) => type === 'RCTScrollView' || (type === 'Text' && props.selectable),
  );

export const takesFinger = (view: Drawn) => takesPress(view) || recognisersOf(view).length > 0;

/** Returns whether a view is only notified when a touch ends, without responding to the touch. */
const listens = ({ type, memoizedProps: props }: Drawn) => type === 'View' && Boolean(props.onTouchEnd);

/** Returns whether a view reacts to taps. */
const isTarget = (view: Drawn) =>
  takesPress(view) ||
  listens(view) ||
  recognisersOf(view).some((recogniser) => recogniser.handlerName === 'TapGestureHandler');

/**
 * Returns the view that responds to React Native's touch: the innermost view that accepts it, unless an ancestor
 * captures it.
 */
function findResponder(view: Drawn, event: object) {
  const views = viewsAround(view);
  return (
    [...views].reverse().find(({ memoizedProps: props }) => props.onStartShouldSetResponderCapture?.(event)) ??
    views.find((each) => takesPress(each) || each.memoizedProps.onStartShouldSetResponder?.(event))
  );
}

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/** Waits for one frame, so that everything that was triggered before has been handled. */
const frame = () => pause(16);

const isSame = (one: Drawn, other: Drawn) => one.stateNode === other.stateNode;
const lies = (view: Drawn, around: Drawn) => viewsAround(view).some((each) => isSame(each, around));

/**
 * Returns whether a view is still mounted. Views that have been removed since the touch began receive no more events.
 */
function isThere(view: Drawn) {
  let top = view;
  while (top.return) top = top.return;
  return (top as { tag?: number }).tag === 3;
}

interface Aim {
  point: Point;
  watchers: Watching[];
  /** The view that receives React Native's touch events. */
  touched: Drawn;
}

/** Scrolls until the view is well visible, as a user would. Returns the position of the view's centre on the screen. */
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

/** Returns whether a view is transparent. On iOS, closed overlays remain in the window as transparent views. */
const isClear = (placed?: Placed): boolean =>
  placed !== undefined && (placed.style.opacity < 0.01 || isClear(placed.around));

function aimAt(target: Drawn, { places, top }: Screen): Aim | undefined {
  // A link is a part of its text and has no layout of its own, so the position of the surrounding text is used.
  const text = viewsAround(target).findLast((view, index, views) => views.slice(0, index + 1).every(isWords));
  const placed = places.get((text ?? target).stateNode);
  if (!placed?.width || isClear(placed)) return undefined;
  const point = bringInSight(placed);
  const reached = findTouched(top, point);
  const watchers = watchersAt(top, point, reached);
  const [touched] = reached.map(({ placed: { view } }) => view);
  return touched && { point, watchers, touched: lies(target, touched) && touched.type === 'Text' ? target : touched };
}

/**
 * Returns the view that handles a press on the target: the target itself or its closest ancestor that reacts to taps.
 */
const takerOf = (target: Drawn) => viewsAround(target).find(isTarget);

let last = { point: { x: -100, y: -100 }, time: 0 };

/** Taps the centre of a view. If the touch reaches another view, returns that view, or null if there is none. */
export async function tap(target: Drawn, screen: Screen): Promise<Drawn | null | undefined> {
  const taker = takerOf(target);
  if (!taker) throw new Error(`${describe(target)} doesn't react to taps`);
  const aim = aimAt(target, screen);
  if (!aim) return null;
  const { point, watchers } = aim;
  const finger = { pageX: point.x, pageY: point.y, timestamp: Date.now() };
  const touch = { nativeEvent: { ...finger, touches: [finger] } };
  const first = findTap(watchers);
  const asked = takerOf(aim.touched);
  const answering = [findResponder(aim.touched, touch), asked && listens(asked) && asked, first?.view];
  if (!answering.some((view) => view && (isSame(view, taker) || lies(view, target)))) return aim.touched;

  // The app ignores a second tap at the same position within 300 ms, so users wait a moment.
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
    // The responder's handlers may have changed since the touch began, so the latest ones are called.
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

// Pinches ----------------------------------------------------------------------------------------------------------

/**
 * How many points a finger moves before a drag starts, or before a horizontal scroll view takes the touch, which
 * cancels all recognisers.
 */
const dragSlop = 8;
/** How many points each of two fingers moves before a pinch starts (`ScaleGestureDetector.java`). */
const pinchSlop = 12;

interface Taking {
  recogniser: Recogniser & { handlerTag?: number };
  /** The fingers that touch the recogniser's view. A recogniser doesn't know of any others. */
  fingers: number[];
}

function slopOf({ recogniser: { handlerName, config }, fingers: { length } }: Taking): number {
  const { minPointers = 1, maxPointers = 10, minDist = dragSlop } = config;
  if (handlerName === 'PinchGestureHandler') return length === 2 ? pinchSlop : Infinity;
  return handlerName === 'PanGestureHandler' && length >= minPointers && length <= maxPointers ? minDist : Infinity;
}

/**
 * Pinches with two fingers, one on the view and the other `below` points lower. Returns whether a recogniser reacts.
 */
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

  // The fastest recogniser cancels the slower ones that share a finger with it, unless they are configured as
  // simultaneous.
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

/**
 * Returns whether a horizontal scroll view can't be scrolled because it is inside another one. On Android, the outer
 * one takes the touch unless the inner one has `nestedScrollEnabled` (`ReactHorizontalScrollView.java`).
 */
export function losesFinger({ type, memoizedProps: props, return: around }: Drawn): boolean {
  const isStrip = type === 'RCTScrollView' && props.horizontal && !props.nestedScrollEnabled;
  return isAndroid && isStrip && viewsAround(around).some((view) => view.memoizedProps?.horizontal);
}
