/*
 * Exercises the undo history, selection, panel and delayed edits of a bench without rendering
 * anything. A fresh bench with two components is made before each test, and fake timers let the
 * tests decide when delays run out. The results are read from `bench.state`, mostly as one value
 * per undo step, and from the number of `onChange` calls.
 */
import { Animated } from 'react-native';

import type { ComponentRecord, EditorDocument } from '../component';
import { ComponentBench } from './ComponentBench';
import { updateComponent } from './componentEdits';
import { DelayedEdit } from './pendingEdits';

// These tests render no views, so animations do nothing.
jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);

/**
 * `more` replaces whole fields, so a given `data` or `style` isn't merged with the empty default.
 */
const component = (id: string, more: Partial<ComponentRecord> = {}): ComponentRecord => ({
  id,
  type: 'text',
  data: {},
  style: {},
  position: { x: 10, y: 20 },
  ...more,
});
const start: EditorDocument = { width: 1080, height: 1440, components: [component('a'), component('b')] };
const panel = { draw: () => null };

let bench: ComponentBench;
const onChange = jest.fn();

beforeEach(() => {
  jest.useFakeTimers();
  bench = new ComponentBench(start);
  bench.onChange = onChange;
  onChange.mockClear();
});
afterEach(() => jest.useRealTimers());

const turn = (id: string, rotate: number) => bench.change(id, { rotate });
/**
 * Reads the first component's angle in every step. The leading undefined in the expected lists is
 * the start document, which has no angle.
 */
const angles = () => bench.state.steps.map(({ document }) => document.components[0]!.rotate);
const open = () => [bench.state.panel, bench.state.selectedId];

it('records each change as an undo step, reports it and removes undone steps', () => {
  for (const angle of [1, 2, 3, 4]) turn('a', angle);
  bench.undo();
  bench.undo();
  expect(bench.find('a')!.rotate).toBe(2);
  turn('a', 9);
  expect(angles()).toEqual([undefined, 1, 2, 9]);
  // Four turns, two undos and the turn to 9 make seven calls. The redo below adds none, because
  // that turn has removed the steps after it.
  expect(onChange).toHaveBeenCalledTimes(7);
  bench.redo();
  expect(onChange).toHaveBeenCalledTimes(7);
});

it('combines quick changes of one value into one undo step, until three seconds have passed or another change follows', () => {
  const size = (fontSize: number) => bench.change('a', { style: { fontSize } }, 'fontSize');
  const sizes = () => bench.state.steps.map(({ document }) => document.components[0]!.style.fontSize);
  [1, 2, 3].forEach(size);
  expect(sizes()).toEqual([undefined, 3]);
  // A quick change continues a step only while less than 3000 ms have passed since the step began,
  // so 4 starts a new one.
  jest.advanceTimersByTime(3000);
  [4, 5].forEach(size);
  turn('b', 90);
  size(6);
  // The second 5 is the step that turned b, where the size of a is unchanged. It also separates 6
  // from 5, although both are quick changes of the same kind.
  expect(sizes()).toEqual([undefined, 3, 5, 5, 6]);
  bench.undo();
  // After the undo, the shown step is no longer the last one, so 7 can't continue the step of 6
  // but replaces it as a new step.
  size(7);
  expect(sizes()).toEqual([undefined, 3, 5, 5, 7]);
});

it('adds no undo step when nothing has changed, or when quick changes end at the original value', () => {
  turn('a', 1);
  turn('a', 1);
  bench.change('a', { style: { fontSize: 1 } }, 'fontSize');
  // This continues the quick step and equals the document before it, so the step is discarded.
  // Otherwise the angles would end in a second 1.
  bench.change('a', { style: {} }, 'fontSize');
  expect(angles()).toEqual([undefined, 1]);
});

it('saves text in the draft while the user types, and makes it one undo step', () => {
  const write = (text: string) => updateComponent(bench.state.document, component('a', { data: { text } }));
  for (const text of ['月', '月落', '月落乌', '月落乌啼']) {
    bench.write(write(text));
    // The first write starts a timer of 1000 ms that later writes don't restart. It fires once,
    // during the fourth wait, which runs from 900 to 1200 ms.
    jest.advanceTimersByTime(300);
  }
  expect([onChange.mock.calls.length, bench.state.steps.length, bench.find('a')!.data.text]).toEqual([
    1,
    1,
    '月落乌啼',
  ]);
  // The text is already shown, but `record` compares with the current step, which doesn't contain
  // it yet, so a step is added.
  bench.record(write('月落乌啼'), 'a');
  bench.undo();
  expect(bench.find('a')!.data.text).toBeUndefined();
});

it("keeps a component's panel open during undo as long as the component exists", () => {
  bench.duplicate('a');
  const copy = String(bench.state.selectedId);
  turn('b', 1);
  turn(copy, 1);
  bench.openPanel(panel);
  bench.undo();
  bench.undo();
  expect(open()).toEqual([panel, copy]);
  // The third undo goes back to before the copy was made, so its selection and panel can't remain.
  bench.undo();
  expect(open()).toEqual([undefined, '']);
});

it('clears the selection when undo, redo or a new document removes the component', () => {
  turn('a', 1);
  bench.duplicate('a');
  bench.undo();
  expect(bench.state.selectedId).toBe('');

  bench.remove('b');
  bench.undo();
  bench.select('b');
  bench.openPanel(panel);
  bench.redo();
  expect(open()).toEqual([undefined, '']);

  bench.select('a');
  bench.record({ ...start, components: [component('c')] });
  expect(bench.state.selectedId).toBe('');
});

it('applies pending edits before undo and copy, and drops those of a deleted component', () => {
  const slider = new DelayedEdit((rotate: number) => turn('a', rotate), 300, bench.edits);
  slider.set(45);
  // The flush records 45 as step 1 before undo goes back to step 0. The angle is therefore kept
  // for redo.
  bench.undo();
  expect(angles()).toEqual([undefined, 45]);
  expect(bench.find('a')!.rotate).toBeUndefined();

  slider.set(50);
  bench.duplicate('a');
  expect(bench.find(bench.state.selectedId)).toMatchObject({ rotate: 50, position: { x: expect.any(Number) } });

  slider.set(60);
  bench.remove('a');
  const { steps } = bench.state;
  jest.runAllTimers();
  // Compares the array itself, because a late edit that added a step would have put a new array
  // into the state.
  expect(bench.state.steps).toBe(steps);
});

it('records changes of size and position as one undo step', () => {
  // Inside the callback, `record` only updates the document, so the second change builds on the
  // first. The single step is added afterwards.
  bench.asOneStep('a', () => {
    bench.change('a', { style: { width: 50 } });
    bench.change('a', { position: { x: 1, y: 2 } });
  });
  expect(bench.find('a')).toMatchObject({ position: { x: 1, y: 2 }, style: { width: 50 } });
  expect(bench.state.steps).toHaveLength(2);
});

it('does not affect another workbench', () => {
  const other = new ComponentBench(start);
  other.openPanel(panel);
  const slider = new DelayedEdit((rotate: number) => other.change('a', { rotate }), 300, other.edits);
  slider.set(45);
  turn('a', 1);
  bench.undo();
  bench.edits.drop();
  bench.clearSelected();
  // The slider of the other bench is still waiting here, so its history has only the start step.
  expect([other.state.panel, other.state.steps.length]).toEqual([panel, 1]);
  jest.runAllTimers();
  expect(other.find('a')!.rotate).toBe(45);
});
