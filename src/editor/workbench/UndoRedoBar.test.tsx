/*
 * Drives one rendered bar through typing, previews, a drag and an arrow move, and reads the undo
 * picture's white tint as the sign that undo is possible. Later checks continue from the state
 * that earlier ones left.
 */
import { act, screen, within } from '@testing-library/react-native';
import { Image } from 'react-native';

import { renderOnBench } from '../../../test/renderOnBench';
import type { ComponentRecord } from '../component';
import { UndoRedoBar } from './UndoRedoBar';

jest.useFakeTimers();

const verse: ComponentRecord = { id: 'a', type: 'text', data: { text: '月' }, style: {}, position: { x: 1, y: 2 } };

it('shows that undo is possible as soon as the user types or moves something, but not during previews', () => {
  const bench = renderOnBench(verse, () => <UndoRedoBar />);
  const changed = (change: Partial<ComponentRecord>) => bench.withChanged({ ...verse, ...change });
  function isWhite(change: () => void) {
    act(change);
    return within(screen.getByLabelText('撤销')).UNSAFE_getByType(Image).props.tintColor === '#fff';
  }
  expect(isWhite(() => bench.write(changed({ data: { text: '' } })))).toBe(true);
  // The bench is still in writing mode, but the text equals that of step 0 again, so undo would
  // change nothing.
  expect(isWhite(() => bench.write(changed({})))).toBe(false);
  expect(isWhite(() => bench.write(changed({ data: { text: '' } })))).toBe(true);
  expect(isWhite(bench.dropShown)).toBe(false);
  expect(isWhite(() => bench.replace(changed({ style: { fontSize: 9 } })))).toBe(false);
  act(bench.dropShown);

  bench.select('a');
  bench.takeBox({ id: 'a', x: 1, y: 2, width: 50, height: 50, rotate: 0, isDragging: false });
  expect(isWhite(() => bench.drag({ x: 9, y: 0 }))).toBe(false);
  expect(isWhite(() => bench.nudge({ x: 1, y: 0 }))).toBe(true);
  // Undo first turns the waiting nudge into step 1, then shows step 0, which restores the position
  // 1, 2.
  expect(isWhite(bench.undo)).toBe(false);
  expect(bench.find('a')).toEqual(verse);
});
