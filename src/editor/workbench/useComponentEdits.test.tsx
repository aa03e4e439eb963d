/*
 * Checks how `useComponentEdits` divides its work between previews, which stay in the hook, and
 * final values, which go into the bench's record. The tests call the callbacks inside `act`, then
 * compare `latest.edits`, the values on show, with what the bench has stored.
 */
import { act, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { renderOnBench } from '../../../test/renderOnBench';
import type { ComponentRecord, RendererProps } from '../component';
import { DelayedEdit } from './pendingEdits';
import { useComponentEdits } from './useComponentEdits';

// No test moves the clock forward, so the delayed edits below, of 300 and 1000 milliseconds, don't
// come due by themselves.
jest.useFakeTimers();

const start: ComponentRecord = {
  id: 'a',
  type: 'text',
  data: { text: '月' },
  style: { fontSize: 20, color: '#fff' },
  position: { x: 1, y: 2 },
};

/**
 * Renders one component on a bench. Each render replaces `latest.edits`, so a test has to read it
 * again after `act` to see the new values.
 */
function draw() {
  const latest = {} as { edits: ReturnType<typeof useComponentEdits> };
  function Drawing(props: RendererProps) {
    latest.edits = useComponentEdits(props, ({ component }) => <Text>{component.data.text}</Text>, {
      keyboardOffset: 330,
    });
    return null;
  }
  const bench = renderOnBench(start, (props) => <Drawing {...props} />);
  return { latest, bench };
}

it('renders previews and records only the final value', () => {
  const { latest, bench } = draw();
  act(() => latest.edits.onStyleUpdate({ fontSize: 30 }));
  // A new preview replaces the earlier one of the same field. The font size of 30 is therefore
  // gone, and the style is the recorded size 20 with the previewed '#000'.
  act(() => latest.edits.onStyleUpdate({ color: '#000' }));
  expect(latest.edits.style).toEqual({ fontSize: 20, color: '#000' });
  expect(bench.state.steps).toHaveLength(1);
  // A final edit starts from the record and discards the previews, so the colour returns to
  // '#fff'.
  act(() => latest.edits.onStyleUpdate({ fontSize: 40 }, true));
  expect(latest.edits.style).toEqual({ fontSize: 40, color: '#fff' });
  expect(bench.find('a')).toEqual({ ...start, style: { fontSize: 40, color: '#fff' } });
});

it('passes a previewed position to the frame', () => {
  const { latest } = draw();
  act(() => latest.edits.edit(() => ({ position: { x: 5 } })));
  expect(latest.edits.frame.component.position).toEqual({ x: 5, y: 2 });
});

it('keeps all simultaneous changes of the panel and the frame', () => {
  const { latest, bench } = draw();
  // These callbacks come from a single render. Nothing renders between the calls, so the changes
  // survive together only because each edit looks up the current record in the bench.
  const { edits } = latest;
  act(() => {
    edits.onStyleUpdate({ fontSize: 40 }, true);
    edits.onStyleUpdate({ color: '#000' }, true);
    bench.change('a', { position: { x: 5, y: 6 } });
    edits.onContainerStyleUpdate({ padding: 0 }, true);
  });
  expect(bench.find('a')).toEqual({
    ...start,
    style: { fontSize: 40, color: '#000' },
    position: { x: 5, y: 6 },
    containerStyle: { padding: 0 },
  });
});

it('renders the restored values after an undo, without earlier previews', () => {
  const { latest, bench } = draw();
  act(() => latest.edits.onStyleUpdate({ fontSize: 40 }, true));
  act(() => latest.edits.onStyleUpdate({ color: '#000' }));
  act(bench.undo);
  expect(latest.edits.style).toEqual(start.style);
  // Only the colour is edited, so a size of 40 here would show that the undone value had survived.
  act(() => latest.edits.onStyleUpdate({ color: '#f00' }, true));
  expect(latest.edits.style).toEqual({ fontSize: 20, color: '#f00' });
});

it('reverts the previews of a slider on undo, even if the undo ends the drag', () => {
  const { latest, bench } = draw();
  const finish = new DelayedEdit(
    (fontSize: number) => latest.edits.onStyleUpdate({ fontSize }, true),
    300,
    bench.edits,
  );
  // The first pass records the 40 before the undo. The second leaves it waiting, so the undo meets
  // a preview and a pending edit.
  for (const end of [finish.flush, () => undefined]) {
    act(() => latest.edits.onStyleUpdate({ fontSize: 40 }));
    finish.set(40);
    act(end);
    expect(latest.edits.style.fontSize).toBe(40);
    act(bench.undo);
    expect(latest.edits.style.fontSize).toBe(20);
  }
  act(bench.redo);
  expect(latest.edits.style.fontSize).toBe(40);
});

it('opens a panel with pending edits applied, and updates it after later changes', () => {
  const { latest, bench } = draw();
  new DelayedEdit((text: string) => latest.edits.onDataUpdate({ text }, true), 1000, bench.edits).set('花');
  act(() => latest.edits.frame.onFocus());
  expect(screen.getByText('花')).toBeTruthy();
  expect(bench.state.panel!.keyboardOffset).toBe(330);
  // The panel looks up the record by its id whenever it is drawn, so it isn't tied to the text it
  // was opened with.
  act(() => latest.edits.onDataUpdate({ text: '雪' }, true));
  expect(screen.getByText('雪')).toBeTruthy();
});
