/*
 * Opens a text style panel in the panel host, changes the text on the canvas and checks that the
 * panel follows undo and redo. The panel is handed its component only once, by the event, so later
 * values have to reach it from the canvas.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { TextStylePanel } from '../components/TextStylePanel';
import { CanvasEditor } from '../document/canvas/CanvasEditor';
import type { DocumentComponent } from '../document/types';
import { EditorPanelHost } from './EditorPanelHost';

jest.useFakeTimers();

it('shows what an undo has brought back, on the tab that is open', () => {
  const text = (id: string, letterSpacing: number): DocumentComponent => ({ id, type: 'text', data: { text: '月' }, style: { letterSpacing } });
  const template = { width: 1080, height: 1440, components: [text('a', 4), text('b', 6)] };
  const canvas = new CanvasEditor(template, { currentShow: true });
  render(<EditorPanelHost />);
  act(() => {
    canvas.onComponentSelected('a');
    EventEmitter.emit('pe-show-editor', <TextStylePanel component={template.components[0]} template={template} templateScale={1} />);
  });
  fireEvent.press(screen.getByText('对齐'));

  // The spacing goes from 4 to 20 to 30, so undo must show 20.0 and redo 30.0.
  act(() => canvas.onComponentUpdate(text('a', 20)));
  act(() => canvas.onComponentUpdate(text('a', 30)));
  act(canvas.undo);
  expect(screen.getByText('20.0')).toBeVisible();
  act(canvas.redo);
  expect(screen.getByText('30.0')).toBeVisible();
});
