import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Gesture, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';

import { besideColumn } from '@/platform/system';
import { Screen } from '@/theme/Screen';

import { Text as AppText } from './Text';
import { Touchable } from './Touchable';

type Tap = ReturnType<typeof Gesture.Tap>;
type LongPress = ReturnType<typeof Gesture.LongPress>;

/** The recognisers that the next rendered target makes. */
function watchGestures() {
  const taps: Tap[] = [];
  const holds: LongPress[] = [];
  const [makeTap, makeHold] = [Gesture.Tap, Gesture.LongPress];
  jest.spyOn(Gesture, 'Tap').mockImplementation(() => (taps.push(makeTap()), taps.at(-1)!));
  jest.spyOn(Gesture, 'LongPress').mockImplementation(() => (holds.push(makeHold()), holds.at(-1)!));
  return { taps, holds };
}

beforeEach(() => void jest.useFakeTimers());
afterEach(() => {
  jest.runAllTimers();
  jest.restoreAllMocks();
});

const pointers = (numberOfPointers: number, absoluteX = 0) => [
  { state: State.BEGAN, numberOfPointers, absoluteX },
  { state: State.ACTIVE, numberOfPointers, absoluteX },
  { state: State.END, numberOfPointers, absoluteX },
];

it('presses with one finger, never with two, and calls the newest callback', () => {
  const { taps } = watchGestures();
  const [first, second] = [jest.fn(), jest.fn()];
  const { rerender } = render(<Touchable onPress={first} />);
  fireGestureHandler<Tap>(taps[0], pointers(2));
  expect(first).not.toHaveBeenCalled();
  rerender(<Touchable onPress={second} />);
  fireGestureHandler<Tap>(taps[0], pointers(1));
  expect([first.mock.calls, second.mock.calls]).toEqual([[], [[]]]);
});

it('tells two taps, one and a long press apart, and where the finger was', () => {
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
  // The second finger is down in time, and takes its own.
  taps[0].handlers.onBegin!({ numberOfPointers: 1, absoluteX: 0, absoluteY: 0 } as never);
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

it('takes one of two quick taps at the same place, and each where that is meant', () => {
  const { taps } = watchGestures();
  const [open, step, close] = [jest.fn(), jest.fn(), jest.fn()];
  render(
    <>
      <Touchable onPress={open} />
      <Touchable everyTap onPress={step} />
    </>,
  );
  const link = render(<AppText onPress={close}>关闭</AppText>).getByText('关闭');
  const touch = { nativeEvent: { pageX: 0, pageY: 0 } };
  for (let tap = 0; tap < 2; tap++) fireGestureHandler<Tap>(taps[0], pointers(1));
  fireEvent.press(link, touch);
  fireGestureHandler<Tap>(taps[0], pointers(1, 40));
  expect([open.mock.calls.length, close.mock.calls.length]).toEqual([2, 0]);
  jest.advanceTimersByTime(300);
  for (let tap = 0; tap < 5; tap++) fireGestureHandler<Tap>(taps[1], pointers(1));
  expect(step).toHaveBeenCalledTimes(5);
  jest.advanceTimersByTime(300);
  for (let tap = 0; tap < 2; tap++) fireEvent.press(link, touch);
  expect(close).toHaveBeenCalledTimes(1);
});

it('leaves the links in its texts their taps on Android, where a recogniser takes them all', () => {
  jest.replaceProperty(Screen, 'isAndroid', true);
  const { taps } = watchGestures();
  const [onLink, onSurface] = [jest.fn(), jest.fn()];
  render(
    <Touchable accessible={false} onPress={onSurface}>
      <Text onPress={onLink}>协议</Text>
      <Text>正文</Text>
    </Touchable>,
  );
  fireEvent.press(screen.getByText('协议'));
  fireEvent.press(screen.getByText('正文'));
  expect([taps.length, onLink.mock.calls.length, onSurface.mock.calls.length]).toEqual([0, 1, 1]);
});
