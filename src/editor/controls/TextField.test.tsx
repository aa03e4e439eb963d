/*
 * Tests how `TextField` keeps its own text in step with the component's value. Two tests run it on
 * a bench with real undo and redo, through the small renderer `Drawing`; the other renders it
 * alone with a fixed value. Timers are fake, so each test decides when a pause in typing has
 * passed.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect, useState } from 'react';

import { renderOnBench } from '../../../test/renderOnBench';
import type { ComponentRecord, RendererProps } from '../component';
import { useComponentEdits } from '../workbench/useComponentEdits';
import { TextField } from './TextField';

jest.useFakeTimers();

const moon: ComponentRecord = { id: 'a', type: 'text', data: { text: '月' }, style: {} };

/**
 * Draws nothing itself. It supplies the panel with the text field and calls the first render's
 * `onFocus` once after mounting, so that the field can be found on the screen.
 */
function Drawing(props: RendererProps) {
  const { frame } = useComponentEdits(props, ({ component, onDataUpdate }) => (
    <TextField name="text" subject="文本内容" value={component.data.text} onChange={onDataUpdate} />
  ));
  const [open] = useState(() => frame.onFocus);
  useEffect(open, [open]);
  return null;
}

it('shows the text of the component after each undo and redo', () => {
  const bench = renderOnBench(moon, (props) => <Drawing {...props} />);
  const field = () => screen.getByLabelText('文本内容').props.value;
  act(() => jest.runAllTimers());
  // Running the timers after each text ends the edit. The two texts thus become two undo steps,
  // not one.
  for (const words of ['花', '花鸟']) {
    fireEvent.changeText(screen.getByLabelText('文本内容'), words);
    act(() => jest.runAllTimers());
  }
  for (const [step, words] of [
    [bench.undo, '花'],
    [bench.undo, '月'],
    [bench.redo, '花'],
    [bench.redo, '花鸟'],
    [bench.undo, '花'],
  ] as const) {
    act(step);
    expect(field()).toBe(words);
  }
});

it('shows the default text of an emptied field only when the user leaves it', () => {
  const onChange = jest.fn();
  render(<TextField name="username" subject="你的昵称" value="沈砚秋" onChange={onChange} />);
  const field = () => screen.getByLabelText('你的昵称');
  act(() => jest.runAllTimers());
  fireEvent(field(), 'focus');
  fireEvent.changeText(field(), '');
  // A minute is far more than the pause that normally ends an edit. The field is still empty and
  // only the preview call, with `false`, has been made.
  act(() => jest.advanceTimersByTime(60_000));
  expect(field().props.value).toBe('');
  expect(onChange.mock.calls).toEqual([[{ username: '' }, false]]);
  fireEvent(field(), 'blur');
  // The `value` prop never changes here, so the field itself has to go back to it on blur,
  // although the reported text is empty.
  expect(field().props.value).toBe('沈砚秋');
  expect(onChange).toHaveBeenLastCalledWith({ username: '' }, true);
});

it('returns to the old text when the emptying of a field is undone while it has the focus', () => {
  const bench = renderOnBench(moon, (props) => <Drawing {...props} />);
  const field = () => screen.getByLabelText('文本内容');
  act(() => jest.runAllTimers());
  fireEvent(field(), 'focus');
  fireEvent.changeText(field(), '');
  act(() => jest.advanceTimersByTime(60_000));
  // The field hasn't lost the focus, so no blur has ended the edit. The redo below shows that the
  // emptying still became a step of its own.
  act(bench.undo);
  expect(field().props.value).toBe('月');
  act(bench.redo);
  expect(field().props.value).toBe('');
});
