import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { keyboard } from '@/platform/keyboard';
import { Siblings } from '@/services/Siblings';
import { showToast, toastStore } from '@/services/toasts';
import { toast } from '@/services/tools/feedback';

import { ModalHost } from './ModalHost';
import { OptionSheet } from './OptionSheet';
import { ToastHost } from './ToastHost';

beforeEach(() => {
  jest.useFakeTimers();
  Siblings.destroy();
  render(
    <ModalHost>
      <Text>页</Text>
    </ModalHost>,
  );
});
afterEach(() => jest.useRealTimers());

const show = (text: string, onPress?: (() => void) | false) =>
  act(() => Siblings.show(<Text>{text}</Text>, null, onPress));

const texts = (includeHiddenElements: boolean) =>
  screen.queryAllByText(/./, { includeHiddenElements }).map((each) => each.props.children);
const seen = () => texts(true);
const reached = () => texts(false);

it('draws overlays above the app in their order, lets readers get to the newest alone, and closes it or all', () => {
  show('下');
  show('上');
  expect([seen(), reached()]).toEqual([['页', '下', '上'], ['上']]);
  act(() => Siblings.destroy(true));
  expect([seen(), reached()]).toEqual([['页', '下'], ['下']]);
  act(() => Siblings.destroy());
  expect([seen(), reached()]).toEqual([['页'], ['页']]);
});

it('closes an overlay or a notice that breaks, and leaves the others and the app', () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  render(<ToastHost />);
  const notText = { 提示: 1 } as never;
  show('下');
  show(notText);
  act(() => void toast('上'));
  act(() => void showToast(notText, { position: 100 }));
  expect([Siblings.siblings.length, toastStore.current().length]).toEqual([1, 1]);
  log.mockRestore();
});

it("puts a phone's keyboard away, unless it may stay", () => {
  const dismiss = jest.spyOn(keyboard, 'dismiss');
  act(() => Siblings.show(<Text>菜单</Text>, null, null, null, true));
  expect(dismiss).not.toHaveBeenCalled();
  show('上');
  expect(dismiss).toHaveBeenCalled();
});

it.each([
  ['calls what the mask was given', () => Siblings.destroy(true), 1],
  ['does nothing on a mask without an action', undefined, 2],
  ['closes everything beside a mask that takes no taps', false, 0],
] as const)('a tap on plain content %s', (_, onPress, left) => {
  show('下');
  show('上', onPress);
  jest.advanceTimersByTime(500);
  fireEvent.press(screen.getByText('上'));
  expect(Siblings.siblings).toHaveLength(left);
});

it('runs an option at once and takes the sheet away after its slide', () => {
  const take = jest.fn();
  act(() => OptionSheet.show([{ subject: '拍照', onPress: take }, { subject: '' }], { description: '没有标题' }));
  act(() => jest.advanceTimersByTime(500));
  expect(screen.queryByText('没有标题')).toBeNull();
  fireEvent.press(screen.getByText('拍照'));
  fireEvent.press(screen.getByText('拍照'));
  expect(take).toHaveBeenCalledTimes(1);
  expect(Siblings.hasSiblings()).toBe(true);
  act(() => jest.advanceTimersByTime(300));
  expect(Siblings.hasSiblings()).toBe(false);
});
