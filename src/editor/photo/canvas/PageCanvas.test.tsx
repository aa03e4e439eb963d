import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Animated } from 'react-native';

import { CanvasEditor } from './CanvasEditor';
import { PageCanvas } from './PageCanvas';

jest.useFakeTimers();
// Views of the test have no native part that could be moved.
jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);

it('shows a page that was out of sight without a selection, and goes on with its steps', () => {
  const canvas = new CanvasEditor({ width: 1080, height: 1440, components: [] });
  const first = render(<PageCanvas canvas={canvas} />);
  act(() => canvas.onAddSentence({ content: '床前明月光' }));
  first.unmount();
  expect(canvas.state.selectedId).toBe('');

  render(<PageCanvas canvas={canvas} />);
  fireEvent.press(screen.getByLabelText('撤销'));
  expect(canvas.state.document.components).toEqual([]);
  fireEvent.press(screen.getByLabelText('重做'));
  expect(canvas.state.document.components).toHaveLength(1);
});
