/*
 * Drives a `ComponentFrame` with made-up layout events and gestures, and checks what it reports
 * and records through the canvas's callbacks. `show` renders it and gives its box a size,
 * `perform` plays a gesture on the newest recognizer, and `lastReport` hands out the operations
 * that handles and panels would call. The callbacks are mocks, so the record that the frame is
 * given stays the same even after an update.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Gesture, type GestureType, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';

import { alerts } from '@/platform/alerts';
import { Screen } from '@/theme/Screen';

import type { ComponentRecord, PositionReport, RendererProps } from '../component';
import { flushEdits } from '../controls/pendingEdits';
import { ComponentFrame, type ComponentFrameProps } from './ComponentFrame';

const record: ComponentRecord = {
  id: 'a', type: 'image', data: { uri: 'a.jpg' }, style: {}, position: { x: 100, y: 200 }, rotate: 10,
};

const names = [
  'onComponentUpdate', 'onComponentDelete', 'onComponentFocus', 'onComponentPosition', 'onComponentMoveDown',
  'onComponentMoveUp', 'onComponentDuplicate', 'onComponentSelected', 'onChangeImage',
] as const;
/**
 * Shared by all tests, so their calls are cleared before each.
 */
const canvas = Object.fromEntries(names.map((name) => [name, jest.fn()])) as unknown as jest.Mocked<
  Pick<RendererProps, (typeof names)[number]>
>;

/**
 * Collects the recognizers as the frame builds them. The last one belongs to the latest rendering,
 * so tests take it after `show`.
 */
const pans: ReturnType<typeof Gesture.Pan>[] = [];
const pinches: ReturnType<typeof Gesture.Pinch>[] = [];

beforeEach(() => {
  jest.clearAllMocks();
  Screen.pixelRatio = 2;
  // The real functions are kept before they are replaced; otherwise the replacements would call
  // themselves.
  const [pan, pinch] = [Gesture.Pan, Gesture.Pinch];
  jest.spyOn(Gesture, 'Pan').mockImplementation(() => (pans.push(pan()), pans.at(-1)!));
  jest.spyOn(Gesture, 'Pinch').mockImplementation(() => (pinches.push(pinch()), pinches.at(-1)!));
});
afterEach(() => jest.restoreAllMocks());

/** A box of 100 × 50 points on a canvas that is shown at half its size, so that a point is four pixels. */
function show(props: Partial<ComponentFrameProps> = {}) {
  const page = { width: 1000, height: 2000, components: [] };
  render(
    <ComponentFrame {...canvas} component={record} page={page} canvasScale={0.5} selectedComponentId="a" {...props}>
      <Text>drawing</Text>
    </ComponentFrame>,
  );
  const frame = screen.root;
  // No layout happens by itself here, and a frame without a box reports nothing. In document
  // pixels the box is 200 × 100.
  act(() => void fireEvent(frame, 'layout', { nativeEvent: { layout: { x: 0, y: 0, width: 100, height: 50 } } }));
  return { lastReport: () => canvas.onComponentPosition.mock.lastCall![0] as PositionReport };
}

function perform(gesture: GestureType, ...moves: object[]) {
  // Translations and scales count from the gesture's start, not from the move before.
  const events = [{}, ...moves].map((move) => ({ state: State.ACTIVE, ...move }));
  act(() => fireGestureHandler(gesture, [{ state: State.BEGAN }, ...events, { state: State.END }]));
}

it('follows the finger, snaps to the edge and records the place once', () => {
  const { lastReport } = show();
  // The box is 50 × 25 points, but the report makes it 30 high to be reachable. The 5 points more
  // are 20 pixels, half of them above: 200 - 10 = 190.
  expect(lastReport()).toMatchObject({ left: 100, top: 190, width: 50, height: 30, rotate: 10, isDragging: false });
  // The last move leads to x 100 - 23 * 4 = 8, which snaps to 0, and to y 200 + 20 * 4 = 280. The
  // first is only drawn.
  perform(pans.at(-1)!, { translationX: 10, translationY: 5 }, { translationX: -23, translationY: 20 });
  expect(canvas.onComponentUpdate.mock.calls).toEqual([[{ ...record, position: { x: 0, y: 280 } }]]);
});

it('grows about its centre', () => {
  const onScale = jest.fn((factor: number, final: boolean) => (final ? undefined : { width: 200, height: 100 }));
  const { lastReport } = show({ onScale });
  perform(pinches.at(-1)!, { scale: 1.1 }, { scale: 1.25 });
  // The factor grows twice as fast as the fingers spread: 1.1 gives 1.2 and 1.25 gives 1.5. The
  // end repeats the last factor as final.
  expect(onScale.mock.calls).toEqual([[expect.closeTo(1.2), false], [1.5, false], [1.5, true]]);
  // Without a canvas around it, the default context runs the change and drops the new corner, so
  // the box is back at the recorded place.
  expect(lastReport()).toMatchObject({ left: 100, top: 190 });
});

it('moves by single pixels and records a burst of them once', () => {
  jest.useFakeTimers();
  const panels = jest.spyOn(EventEmitter, 'emit');
  show().lastReport().onShowFineTune();
  // The band is the box itself in points, 200 / 4 and 100 / 4, without the reachable margin of the
  // report.
  expect(canvas.onComponentFocus).toHaveBeenCalledWith({ offsetY: 50, height: 25 });
  // The panel is emitted as an element, so its callback can be taken from its props.
  const { onFineTune } = panels.mock.lastCall![1].props;
  // Each nudge starts from where the last one led, though the record still says 100.
  for (let press = 0; press < 5; press++) act(() => onFineTune({ left: 1 }));
  act(() => onFineTune({ top: -1 }));
  expect(canvas.onComponentUpdate).not.toHaveBeenCalled();
  act(flushEdits);
  // Once flushed, the burst must not be recorded again when its rest has passed.
  act(() => void jest.runAllTimers());
  expect(canvas.onComponentUpdate.mock.calls).toEqual([[{ ...record, position: { x: 105, y: 199 } }]]);
  jest.useRealTimers();
});

it('records nudges before a pinch or a turn that follows, not over it', () => {
  const panels = jest.spyOn(EventEmitter, 'emit');
  const { lastReport } = show({ onScale: jest.fn() });
  lastReport().onShowFineTune();
  const { onFineTune } = panels.mock.lastCall![1].props;
  const positions = () => canvas.onComponentUpdate.mock.calls.map(([{ position, rotate }]) => [position!.x, rotate]);
  act(() => onFineTune({ left: 1 }));
  act(() => lastReport().onRotate(90, true));
  // The nudge is saved first, still with the old angle; the turn is a second update.
  expect(positions()[0]).toEqual([101, 10]);
  act(() => onFineTune({ left: 1 }));
  perform(pinches.at(-1)!, { scale: 1.1 });
  act(flushEdits);
  // Nudge, turn, nudge: the pinch has flushed the second nudge at its start, so the last flush
  // finds nothing. The pinch itself only calls `onScale`.
  expect(positions()).toHaveLength(3);
});

it('tells where a component lies that hangs on the lower edge, and lets go of it when dragged', () => {
  const hanging = { ...record, position: { x: 100, y: 0, bottom: 0 } };
  const { lastReport } = show({ component: hanging });
  // Page height less box height, less the 10 pixels that the reachable box adds above.
  expect(lastReport().top).toBeCloseTo(2000 - 100 - 10);
  perform(pans.at(-1)!, { translationX: 0, translationY: -100 });
  // A drag of -100 points is -400 pixels, from 1900 to 1500. The recorded place is a plain corner
  // without `bottom`.
  expect(canvas.onComponentUpdate).toHaveBeenCalledWith({ ...hanging, position: { x: 100, y: 1500 } });
});

it('asks before it deletes', () => {
  const ask = jest.spyOn(alerts, 'show').mockImplementation(() => undefined);
  show().lastReport().onDelete();
  expect(canvas.onComponentDelete).not.toHaveBeenCalled();
  // The third argument holds the buttons; only the confirming one deletes.
  ask.mock.lastCall![2]!.find(({ text }) => text === '确认')!.onPress!();
  expect(canvas.onComponentDelete).toHaveBeenCalledWith(record);
});

it("hands the default document's photo to the canvas and keeps any other picture itself", () => {
  const picture = { uri: 'b.jpg', width: 30, height: 40 };
  show().lastReport().onChangeImage(picture);
  expect(canvas.onComponentUpdate.mock.lastCall![0]).toMatchObject({ data: { uri: 'b.jpg' }, viewbox: { width: 30, height: 40 } });
  const page = { width: 10, height: 10, components: [], isDefaultTemplate: true };
  // Both flags are needed for this: the page is the default template and the component is its
  // photo slot.
  show({ page, component: { ...record, isDefault: true } }).lastReport().onChangeImage(picture);
  expect(canvas.onChangeImage).toHaveBeenCalledWith(picture);
});
