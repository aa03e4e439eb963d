/*
 * Checks that an open panel follows its component when the record changes elsewhere. Panels reach
 * the host through the global EventEmitter, as in the app. The first test changes the record
 * through a CanvasEditor, and the second emits the refresh itself.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { CanvasEditor } from '../photo/canvas/CanvasEditor';
import { newText } from '../component';
import type { PhotoDocument } from '../photo/document/types';
import { ArtTextStylePanel } from '../photo/kinds/artText/ArtTextStylePanel';
import type { ArtTextRecord } from '../photo/kinds/artText/record';
import type { TextRecord } from '../photo/kinds/text/record';
import { TextStylePanel } from '../photo/kinds/text/TextStylePanel';
import { EditorPanelHost } from './EditorPanelHost';

jest.useFakeTimers();

const page: PhotoDocument = { width: 1080, height: 1440, components: [] };

it('shows what an undo has brought back, on the tab that is open', () => {
  const text = (id: string, letterSpacing: number): TextRecord => ({ id, type: 'text', data: { text: '月' }, style: { letterSpacing } });
  const components = [text('a', 4), text('b', 6)];
  const canvas = new CanvasEditor({ ...page, components });
  render(<EditorPanelHost />);
  act(() => {
    canvas.onComponentSelected('a');
    EventEmitter.emit('pe-show-editor', <TextStylePanel component={components[0]} page={page} canvasScale={1} />);
  });
  // Leaves the first tab before the edits, so the values below are visible only if the refreshed
  // panel opens on this tab again.
  fireEvent.press(screen.getByText('对齐'));

  // Two updates, so that the undo has to lead from 30 back to 20 and not to the initial 4.
  act(() => canvas.onComponentUpdate(text('a', 20)));
  act(() => canvas.onComponentUpdate(text('a', 30)));
  act(canvas.undo);
  expect(screen.getByText('20.0')).toBeVisible();
  act(canvas.redo);
  expect(screen.getByText('30.0')).toBeVisible();
});

it('stays on the words of a new text', () => {
  const text = (words: string): ArtTextRecord => ({ id: 'a', type: 'art-text', data: { text: words }, style: { fontSize: 30 } });
  const props = { page, canvasScale: 1, onLook: () => undefined };
  render(<EditorPanelHost />);
  act(() => EventEmitter.emit('pe-show-editor', <ArtTextStylePanel component={text(newText)} {...props} />));
  // The id is the same as before, since the host ignores a refresh for any other component.
  act(() => EventEmitter.emit('pe-refresh-editor', text('春江')));
  expect(screen.getByDisplayValue('春江')).toBeVisible();
});
