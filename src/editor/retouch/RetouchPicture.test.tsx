import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { alerts } from '@/platform/alerts';
import { NavigationStack } from '@/services/navigation/NavigationStack';

import RetouchPicture from './RetouchPicture';

jest.mock('@/platform/alerts', () => ({ alerts: { show: jest.fn() } }));
jest.mock('@/platform/EditedPicture', () => ({
  EditedPicture: () => null,
  openPicture: async () => ({ width: 400, height: 300 }),
}));

it('closes immediately if nothing has changed, and asks before it discards changes', async () => {
  const pop = jest.fn();
  const navigation = { pop, isFocused: () => true, addListener: () => () => undefined };
  render(<RetouchPicture uri="a.jpg" navigation={navigation as never} isScene />);
  await act(async () => undefined);
  const close = () => fireEvent.press(screen.getByLabelText('关闭'));
  close();
  expect(pop).toHaveBeenCalledTimes(1);

  NavigationStack.justMoved.clear();
  fireEvent.press(screen.getByText('旋转'));
  close();
  expect(pop).toHaveBeenCalledTimes(1);
  const [, , buttons] = jest.mocked(alerts.show).mock.lastCall!;
  buttons!.find(({ text }) => text === '确认离开')!.onPress!();
  expect(pop).toHaveBeenCalledTimes(2);
});
