/*
 * Follows the element list without an onChoose callback, from the tap on a picture element to the
 * photoWorking route. The rows and the tip are stubs, and navigation goes to mock functions, so
 * the test itself calls the onPicture callbacks found in the recorded route parameters.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { Element } from '@/models/Element';
import { NavigationStack } from '@/services/navigation/NavigationStack';

import { renderScreen } from '../../../test/renderScreen';
import ElementList from './ElementList';

jest.mock('./ListTip', () => ({ showListTip: async () => undefined }));
jest.mock('./ElementRow', () => {
  const { Text } = jest.requireActual('react-native');
  const ElementRow = ({ elements: [element], onChoose }: any) => (
    <Text onPress={() => onChoose(element)}>{element.name}</Text>
  );
  return { ElementRow, LatestRow: () => null };
});

it('replaces the open album when an element with one of the user’s photos starts a new picture', async () => {
  const category = [{ name: '组件工具', elements: [{ id: 1, name: '图片', content: { type: 'image' } }] }];
  jest.spyOn(Element, 'update').mockResolvedValue({ category } as never);
  const push = jest.fn();
  NavigationStack.navigator = { push } as never;
  renderScreen(<ElementList />, { push });
  // Lets the mocked request resolve, so that the category is rendered before the tap.
  await act(async () => {});
  fireEvent.press(screen.getByText('图片'));
  const [, { _parent: first }] = push.mock.lastCall!;

  const album = { replace: jest.fn() };
  first.onPicture({ uri: 'file:///cherry.jpg', width: 3, height: 4 }, album);
  const [route, { _parent: second }] = album.replace.mock.lastCall!;
  // The second album replaces the first, so push still counts only the one call made by the tap.
  expect([route, push.mock.calls.length]).toEqual(['imagePicker', 1]);
  second.onPicture({ uri: 'file:///sea.jpg' }, album);
  expect(album.replace).toHaveBeenLastCalledWith(
    'photoWorking',
    expect.objectContaining({ image: { uri: 'file:///sea.jpg' } }),
  );
});
