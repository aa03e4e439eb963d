/*
 * Drives a component frame and its selection handles on a bench with simulated gestures and
 * presses, then checks the undo steps that result. The gesture factories are wrapped so that the
 * tests can reach the recognisers that the frame creates. Lengths come in two units: gestures and
 * layouts are given in points, positions and boxes are expected in document pixels.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Gesture, type GestureType, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';

import { alerts } from '@/platform/alerts';
import { Screen } from '@/theme/Screen';

import { renderOnBench } from '../../../test/renderOnBench';
import type { ComponentRecord } from '../component';
import { ComponentBench } from './ComponentBench';
import { ComponentFrame, type ComponentFrameProps } from './ComponentFrame';
import { SelectionHandles } from './SelectionHandles';

const record: ComponentRecord = {
  id: 'a',
  type: 'image',
  data: { uri: 'a.jpg' },
  style: {},
  position: { x: 100, y: 200 },
  rotate: 10,
};

const pans: ReturnType<typeof Gesture.Pan>[] = [];
const pinches: ReturnType<typeof Gesture.Pinch>[] = [];

beforeEach(() => {
  jest.useFakeTimers();
  Screen.pixelRatio = 2;
  pans.length = pinches.length = 0;
  // The originals must be taken before the spies replace them; otherwise each mock would call
  // itself without end.
  const [pan, pinch] = [Gesture.Pan, Gesture.Pinch];
  jest.spyOn(Gesture, 'Pan').mockImplementation(() => (pans.push(pan()), pans.at(-1)!));
  jest.spyOn(Gesture, 'Pinch').mockImplementation(() => (pinches.push(pinch()), pinches.at(-1)!));
  // The canvas is shown at half its size, so that one point on the screen is four document pixels.
  jest.spyOn(ComponentBench.prototype, 'metrics').mockReturnValue({ scale: 0.5, virtualHeight: 500 } as never);
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

/** Renders a selected component of 100 × 50 points with its selection handles. */
function show(more: Partial<ComponentRecord> = {}, props: Partial<ComponentFrameProps> = {}) {
  const bench = renderOnBench(
    { ...record, ...more },
    (drawn) => (
      <>
        <ComponentFrame {...drawn} {...props}>
          <Text>drawing</Text>
        </ComponentFrame>
        <SelectionHandles />
      </>
    ),
    { width: 1000, height: 2000 },
  );
  act(() => bench.select('a'));
  // Layout doesn't happen by itself in tests, so the size is reported by hand; at a pixel ratio of
  // 2 it gives a box of 200 × 100 pixels.
  act(
    () =>
      void fireEvent(screen.getByText('drawing'), 'layout', {
        nativeEvent: { layout: { x: 0, y: 0, width: 100, height: 50 } },
      }),
  );
  return bench;
}

function perform(gesture: GestureType, ...moves: object[]) {
  // An empty active event precedes the moves, so that the gesture is active before it changes.
  const events = [{}, ...moves].map((move) => ({ state: State.ACTIVE, ...move }));
  act(() => fireGestureHandler(gesture, [{ state: State.BEGAN }, ...events, { state: State.END }]));
}
/** Functions that return the gesture recognisers of the component's frame, without those of the rotation handle. */
const [pan, pinch] = [
  () => pans.filter((each) => each.config.enabled)[0],
  () => pinches.filter((each) => each.config.enabled).at(-1)!,
];

/**
 * Leaves out the first step, the document before any edit. The length of the list thus also shows
 * how many steps were recorded.
 */
const places = (bench: ComponentBench) =>
  bench.state.steps.slice(1).map(({ document }) => document.components[0]!.position);

it('follows a drag, snaps to the edge and records the position once', () => {
  const bench = show();
  expect(bench.state.box).toMatchObject({ x: 100, y: 200, width: 200, height: 100, rotate: 10, isDragging: false });
  perform(pan(), { translationX: 10, translationY: 5 }, { translationX: -23, translationY: 20 });
  // At four pixels per point, -23 moves x from 100 to 8, which snaps to 0, and 20 moves y from 200
  // to 280.
  expect(places(bench)).toEqual([{ x: 0, y: 280 }]);
});

it('is pinched about its centre, in one undo step', () => {
  const onScale = jest.fn((factor: number, final: boolean) => (final ? undefined : { width: 200, height: 100 }));
  const bench = show({}, { onScale });
  perform(pinch(), { scale: 1.1 }, { scale: 1.25 });
  expect(onScale.mock.calls).toEqual([
    [expect.closeTo(1.2), false],
    [1.5, false],
    [1.5, true],
  ]);
  // At a factor of 1.5, 200 × 100 becomes 300 × 150; half the growth, 50 and 25, is taken off the
  // corner.
  expect(places(bench)).toEqual([{ x: 50, y: 175 }]);
});

it('moves by single pixels and records quick presses as one step, before a later rotation', () => {
  const bench = show();
  fireEvent.press(screen.getByLabelText('更多'));
  fireEvent.press(screen.getByText('微调'));
  for (const direction of ['向右', '向右', '向右', '向上']) fireEvent.press(screen.getByLabelText(direction));
  expect(places(bench)).toEqual([]);
  act(() => bench.turn('a', 90, true));
  act(() => void jest.runAllTimers());
  // Three presses to the right and one upwards give 103 and 199. They are recorded first, then the
  // rotation as a second step with the same position.
  expect(places(bench)).toEqual([
    { x: 103, y: 199 },
    { x: 103, y: 199 },
  ]);
  expect(bench.find('a')!.rotate).toBe(90);
});

it('reports the position of a component that is positioned from the bottom, and detaches it when dragged', () => {
  const bench = show({ position: { x: 100, y: 0, bottom: 0 } });
  // The canvas height of 2000, less a bottom of 0 and the box height of 100.
  expect(bench.state.box!.y).toBe(1900);
  perform(pan(), { translationX: 0, translationY: -100 });
  // 100 points are 400 pixels, so 1900 becomes 1500, now counted from the top without a bottom
  // value.
  expect(places(bench)).toEqual([{ x: 100, y: 1500 }]);
});

it('asks before it deletes a component', () => {
  const ask = jest.spyOn(alerts, 'show').mockImplementation(() => undefined);
  const bench = show();
  fireEvent.press(screen.getByLabelText('删除'));
  expect(bench.find('a')).toBeTruthy();
  // The third argument of the alert holds its buttons; pressing 确认 is what deletes.
  act(() => ask.mock.lastCall![2]!.find(({ text }) => text === '确认')!.onPress!());
  expect(bench.find('a')).toBeUndefined();
});
