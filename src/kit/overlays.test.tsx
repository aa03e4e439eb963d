import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { keyboard } from '@/platform/keyboard';
import { Siblings } from '@/services/Siblings';
import { showToast, toastStore } from '@/services/toasts';
import { toast } from '@/services/tools/feedback';

import { ModalHost } from './ModalHost';
import { OptionSheet } from './OptionSheet';
import { useCloseOverlay } from './overlayHooks';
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

it('renders overlays above the app, makes only the newest accessible, and closes the newest or all', () => {
  show('下');
  show('上');
  expect([seen(), reached()]).toEqual([['页', '下', '上'], ['上']]);
  act(() => Siblings.destroy(true));
  expect([seen(), reached()]).toEqual([['页', '下'], ['下']]);
  act(() => Siblings.destroy());
  expect([seen(), reached()]).toEqual([['页'], ['页']]);
});

it('closes an overlay or toast that crashes, and keeps the others and the app', () => {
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

it('closes only the overlay that has waited for a response, and tells it whether it was still open', () => {
  const closers: (() => boolean)[] = [];
  function Waiting({ text }: { text: string }) {
    closers.push(useCloseOverlay());
    return <Text>{text}</Text>;
  }
  for (const text of ['早', '晚']) act(() => Siblings.show(<Waiting text={text} />));
  show('上');
  for (const wasOpen of [true, false]) {
    let answer: boolean | undefined;
    act(() => void (answer = closers[0]()));
    expect([answer, seen()]).toEqual([wasOpen, ['页', '晚', '上']]);
  }
});

it("closes a phone's keyboard, unless the overlay keeps it open", () => {
  const dismiss = jest.spyOn(keyboard, 'dismiss');
  act(() => Siblings.show(<Text>菜单</Text>, null, null, null, true));
  expect(dismiss).not.toHaveBeenCalled();
  show('上');
  expect(dismiss).toHaveBeenCalled();
});

it.each([
  ['calls the callback of the mask', () => Siblings.destroy(true), 1],
  ['does nothing if the mask has no callback', undefined, 2],
  ['closes all overlays if the mask accepts no taps', false, 0],
] as const)('a tap on plain content %s', (_, onPress, left) => {
  show('下');
  show('上', onPress);
  jest.advanceTimersByTime(500);
  fireEvent.press(screen.getByText('上'));
  expect(Siblings.siblings).toHaveLength(left);
});

it('runs an option immediately and removes the sheet after its closing animation', () => {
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
