/*
 * Tests what a press on the tool leads to: a move to the retouching screen, or a message.
 * `retouchPicture` itself isn't mocked, only the navigator and the toast around it.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { NavigationStack } from '@/services/navigation/NavigationStack';
import { toast } from '@/services/tools/feedback';

import { RetouchTool } from './RetouchTool';
import type { ToolButtonProps } from './tool';

jest.mock('@/services/tools/feedback', () => ({ toast: jest.fn() }));

const push = jest.fn();
const onChangeImage = jest.fn();

beforeEach(() => {
  jest.clearAllMocks();
  NavigationStack.navigator = { push } as never;
  // This static state outlives a test, so it is emptied before each one.
  NavigationStack.justMoved.clear();
});

/**
 * Passes just the props that the tool needs here, hence the cast.
 */
function show(components: object[]) {
  render(
    <RetouchTool
      {...({ page: { components }, canvas: () => ({ onChangeImage }), icon: 1 } as unknown as ToolButtonProps)}
    />,
  );
}

/**
 * The address asks for a reduced picture, so the test can tell whether that part is removed.
 */
const photo = {
  type: 'image',
  isDefault: true,
  data: { uri: 'https://a.b/photo.jpg?x-oss-process=image/resize,w_400' },
};
const saved = { uri: 'new.jpg', width: 4, height: 3 };

it('retouches the default photo in its full size', () => {
  // The other image comes first, so the flag has to decide and not the position.
  show([{ type: 'image', data: { uri: 'other.jpg' } }, photo]);
  fireEvent.press(screen.getByText('修图'));
  const [route, { uri, onSave }] = push.mock.lastCall!;
  expect([route, uri]).toEqual(['retouchPicture', 'https://a.b/photo.jpg']);
  onSave(saved);
  expect(onChangeImage).toHaveBeenCalledWith(saved);
});

it('shows a message if there is no photo to retouch', () => {
  show([]);
  fireEvent.press(screen.getByText('修图'));
  expect(jest.mocked(toast).mock.calls).toEqual([['没有默认的图片可以编辑，请单击图片选择编辑']]);
  expect(push).not.toHaveBeenCalled();
});
