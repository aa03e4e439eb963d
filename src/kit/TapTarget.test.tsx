/*
 * Tests tap targets by feeding them the two kinds of events that a phone reports for a tap.
 * Gesture events go straight to the recognisers that `watchGestures` records, and `touch` plays
 * the part of React Native's responder system. Nested targets need `touch`, because the responder
 * system tells a target that something inside it has claimed the touch. Timers are fake, so the
 * wait for a second tap only passes when a test advances the time.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Gesture, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';
import type { ReactTestInstance } from 'react-test-renderer';

import { besideColumn } from '@/platform/system';
import { Screen } from '@/theme/Screen';

import { Text as AppText } from './Text';
import { Touchable } from './Touchable';

type Tap = ReturnType<typeof Gesture.Tap>;
type LongPress = ReturnType<typeof Gesture.LongPress>;

/** Records the gesture recognisers that the next rendered targets create. */
function watchGestures() {
  // Parents render before their content and siblings in order, so `taps[0]` belongs to the
  // outermost or first target.
  const taps: Tap[] = [];
  const holds: LongPress[] = [];
  // The real functions are kept before the spies replace them. Otherwise each mock would call
  // itself without end.
  const [makeTap, makeHold] = [Gesture.Tap, Gesture.LongPress];
  jest.spyOn(Gesture, 'Tap').mockImplementation(() => (taps.push(makeTap()), taps.at(-1)!));
  jest.spyOn(Gesture, 'LongPress').mockImplementation(() => (holds.push(makeHold()), holds.at(-1)!));
  return { taps, holds };
}

beforeEach(() => void jest.useFakeTimers());
// Waits that a test left pending run out before the next test starts. Restoring the mocks also
// resets the replaced `Screen.isAndroid`.
afterEach(() => {
  jest.runAllTimers();
  jest.restoreAllMocks();
});

const pointers = (numberOfPointers: number, absoluteX = 0) => [
  { state: State.BEGAN, numberOfPointers, absoluteX },
  { state: State.ACTIVE, numberOfPointers, absoluteX },
  { state: State.END, numberOfPointers, absoluteX },
];

it('accepts taps with one finger, not with two, and calls the latest callback', () => {
  const { taps } = watchGestures();
  const [first, second] = [jest.fn(), jest.fn()];
  const { rerender } = render(<Touchable onPress={first} />);
  fireGestureHandler<Tap>(taps[0], pointers(2));
  expect(first).not.toHaveBeenCalled();
  rerender(<Touchable onPress={second} />);
  // The kinds of gestures are unchanged, so the rerender keeps the memoised recogniser. `taps[0]`
  // is still in use and has to reach the new callback.
  fireGestureHandler<Tap>(taps[0], pointers(1));
  expect([first.mock.calls, second.mock.calls]).toEqual([[], [[]]]);
});

it('distinguishes single taps, double taps and long presses, whose position it reports', () => {
  const { taps, holds } = watchGestures();
  const calls: string[] = [];
  const say = (what: string) => () => void calls.push(what);
  render(
    <Touchable
      onPress={say('tap')}
      onDoublePress={say('two taps')}
      onLongPress={({ x, y }) => calls.push(`held at ${x}, ${y}`)}
    />,
  );
  fireGestureHandler<Tap>(taps[0], pointers(1));
  jest.advanceTimersByTime(290);
  // The second touch begins in time, and may last longer than the rest of the wait.
  taps[0].handlers.onBegin!({ numberOfPointers: 1, absoluteX: 0, absoluteY: 0 } as never);
  // The second touch began after 290 ms, within the wait of 300 ms, and ends after 440 ms. It must
  // still complete the double tap.
  jest.advanceTimersByTime(150);
  fireGestureHandler<Tap>(taps[0], pointers(1));
  expect(calls.splice(0)).toEqual(['two taps']);
  fireGestureHandler<Tap>(taps[0], pointers(1));
  expect(calls).toEqual([]);
  jest.advanceTimersByTime(300);
  expect(calls.splice(0)).toEqual(['tap']);
  fireGestureHandler<LongPress>(holds[0], [
    { state: State.BEGAN },
    { state: State.ACTIVE, absoluteX: besideColumn() + 30, absoluteY: 40 },
    { state: State.END },
  ]);
  expect(calls).toEqual(['held at 30, 40']);
});

it('ignores the second of two quick taps at the same position, except with `everyTap`', () => {
  const { taps } = watchGestures();
  const [open, step, close] = [jest.fn(), jest.fn(), jest.fn()];
  render(
    <>
      <Touchable onPress={open} />
      <Touchable everyTap onPress={step} />
    </>,
  );
  // The link is pressed through the responder system, not through a recogniser. A press right
  // after a tap on the target must still be ignored, so both have to share the record of the last
  // tap.
  const link = render(<AppText onPress={close}>关闭</AppText>).getByText('关闭');
  const touch = { nativeEvent: { pageX: 0, pageY: 0 } };
  for (let tap = 0; tap < 2; tap++) fireGestureHandler<Tap>(taps[0], pointers(1));
  fireEvent.press(link, touch);
  fireGestureHandler<Tap>(taps[0], pointers(1, 40));
  // The first tap at 0 and the tap at 40 count. The second tap at 0 and the press on the link
  // don't.
  expect([open.mock.calls.length, close.mock.calls.length]).toEqual([2, 0]);
  jest.advanceTimersByTime(300);
  for (let tap = 0; tap < 5; tap++) fireGestureHandler<Tap>(taps[1], pointers(1));
  expect(step).toHaveBeenCalledTimes(5);
  jest.advanceTimersByTime(300);
  for (let tap = 0; tap < 2; tap++) fireEvent.press(link, touch);
  expect(close).toHaveBeenCalledTimes(1);
});

/**
 * Simulates a touch in React Native's responder system: asks the views around the text whether they want the touch,
 * then sends its end to all of them. Returns whether a view has become the responder.
 */
function touch(name: string, { held = 80, moved = 0, fingers = 1 } = {}) {
  const around: ReactTestInstance[] = [];
  for (let each: ReactTestInstance | null = screen.getByText(name); each; each = each.parent)
    if (typeof each.type === 'string') around.push(each);
  const finger = { pageX: 0, pageY: 0, timestamp: 0 };
  const start = { nativeEvent: { ...finger, touches: Array(fingers).fill(finger) } };
  const end = { nativeEvent: { pageX: moved, pageY: 0, timestamp: held, touches: [] } };
  // The capture phase runs from the outermost view inwards, and the question then goes from the
  // innermost outwards. `some` stops at the first view that accepts. Tap targets don't accept, so
  // the views around them are asked too.
  for (const { props } of around.toReversed()) props.onStartShouldSetResponderCapture?.(start);
  const isTaken = around.some(({ props }) => props.onPress || props.onStartShouldSetResponder?.(start));
  for (const { props } of around) props.onTouchEnd?.(end);
  return isTaken;
}

// The button claims the touch before the surface is asked, so the surface stays silent. In the
// same way, the inner surface silences the outer one. No gesture event is fired here, so the
// button's own callback plays no part.
it.each([
  ['正文', {}, '面'],
  ['协议', {}, undefined],
  ['按钮', {}, undefined],
  ['内', {}, '内面'],
  ['正文', { held: 450 }, undefined],
  ['正文', { moved: 9 }, undefined],
  ['正文', { fingers: 2 }, undefined],
])(
  'on Android a tap on "%s" %j calls the surface %s, and scroll views in the surface can become responders',
  (name, how, expected) => {
    jest.replaceProperty(Screen, 'isAndroid', true);
    const calls: string[] = [];
    const say = (what: string) => () => void calls.push(what);
    render(
      <Touchable accessible={false} onPress={say('面')}>
        <Text onPress={() => undefined}>协议</Text>
        <Text>正文</Text>
        <Touchable onPress={() => undefined}>
          <Text>按钮</Text>
        </Touchable>
        <Touchable accessible={false} onPress={say('内面')}>
          <Text>内</Text>
        </Touchable>
      </Touchable>,
    );
    expect(touch(name, how)).toBe(name === '协议');
    expect(calls).toEqual(expected ? [expected] : []);
  },
);

it.each([
  ['字', []],
  ['纸', ['放开']],
])('on iOS a surface ignores taps that a target on it refuses as too slow: "%s"', (name, expected) => {
  const { taps } = watchGestures();
  const calls: string[] = [];
  render(
    <Touchable accessible={false} onPress={() => calls.push('放开')}>
      <Touchable onLongPress={() => undefined}>
        <Text>字</Text>
      </Touchable>
      <Text>纸</Text>
    </Touchable>,
  );
  const finger = { numberOfPointers: 1, absoluteX: 0, absoluteY: 0 } as never;
  const { onBegin, onStart } = taps[0].handlers;
  // The order matters: `onBegin` resets `isTaken`, the responder system then sets it, and
  // `onStart` reads it. On "字" the inner target claims the touch first, so the surface's `isTaken`
  // ends up true. On "纸" the surface is the first target asked, so it ends up false.
  onBegin!(finger);
  touch(name);
  onStart!(finger);
  expect(calls).toEqual(expected);
});

it('is a button for screen readers if it has a label and no other role', () => {
  render(
    <>
      <Touchable aria-label="点赞" onPress={() => undefined} />
      <Touchable role="tab" aria-label="最新" onPress={() => undefined} />
      <Touchable accessible={false} aria-label="底" onPress={() => undefined} />
    </>,
  );
  expect(['点赞', '最新', '底'].map((name) => screen.getByLabelText(name).props.role)).toEqual([
    'button',
    'tab',
    undefined,
  ]);
});
