import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Gesture, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';

import { Screen } from '@/theme/Screen';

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

afterEach(() => jest.restoreAllMocks());

const pointers = (numberOfPointers: number) => [
  { state: State.BEGAN, numberOfPointers },
  { state: State.ACTIVE, numberOfPointers },
  { state: State.END, numberOfPointers },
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

it('tells double taps and long presses apart, and where the finger was', () => {
  const { taps, holds } = watchGestures();
  const calls = { onPress: jest.fn(), onDoublePress: jest.fn(), onLongPress: jest.fn() };
  render(<Touchable {...calls} />);
  fireGestureHandler<Tap>(taps[1], pointers(1));
  fireGestureHandler<LongPress>(holds[0], [
    { state: State.BEGAN },
    { state: State.ACTIVE, absoluteX: 30, absoluteY: 40 },
    { state: State.END },
  ]);
  expect(calls.onPress).not.toHaveBeenCalled();
  expect(calls.onDoublePress).toHaveBeenCalledTimes(1);
  expect(calls.onLongPress).toHaveBeenCalledWith({ x: 30, y: 40 });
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
