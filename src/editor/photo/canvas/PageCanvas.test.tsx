import { act, render } from '@testing-library/react-native';
import { Animated } from 'react-native';

import { CanvasEditor } from './CanvasEditor';
import { PageCanvas } from './PageCanvas';

jest.useFakeTimers();
// Views of the test have no native part that could be moved.
jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);

it('shows a page that was out of sight without a selection, and goes on with its steps', () => {
  const canvas = new CanvasEditor({ width: 1080, height: 1440, components: [] });
  const draw = () => render(<PageCanvas canvas={canvas} index={0} currentShow />);
  const first = draw();
  act(() => canvas.onAddSentence({ content: '床前明月光' }));
  first.unmount();
  expect(canvas.state.selectedComponentId).toBe('');

  draw();
  act(() => void EventEmitter.emit('pe-template-undo'));
  expect(canvas.state.document.components).toEqual([]);
  act(() => void EventEmitter.emit('pe-template-redo'));
  expect(canvas.state.document.components).toHaveLength(1);
});
