import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, useState } from 'react';
import { Text, type TextInput as PlatformTextInput } from 'react-native';

import { Navigator } from '@/services/navigation/Navigator';

import { Icons } from './Icons';
import { Loading } from './Loading';
import type { BarOwner, NavItems } from './navItems';
import { NoData } from './NoData';
import { SceneNavigationBar } from './SceneNavigationBar';
import { TextInput, type TextInputProps } from './TextInput';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

describe('the navigation bar', () => {
  const navigator = new Navigator();
  const pop = jest.spyOn(navigator, 'pop').mockImplementation();
  const bar = (navItems: NavItems, owner: Partial<BarOwner> = {}) =>
    render(<SceneNavigationBar component={{ navigator, navItems, ...owner }} />);

  it('closes the screen when the back arrow is tapped, unless the screen has its own `onPop`', () => {
    const onPop = jest.fn();
    bar({});
    fireEvent.press(screen.getByLabelText('返回'));
    bar({ leftItem: { text: '取消' }, onPop });
    fireEvent.press(screen.getByText('取消'));
    expect([pop.mock.calls.length, onPop.mock.calls.length]).toEqual([1, 1]);
  });

  it("prefers the screen's own `onRight`", () => {
    const [own, described] = [jest.fn(), jest.fn()];
    bar({ rightItem: { text: '完成' }, onRight: described }, { onRight: own });
    fireEvent.press(screen.getByText('完成'));
    expect([own.mock.calls.length, described.mock.calls.length]).toEqual([1, 0]);
  });
});

it('moves the progress bar in smaller and smaller steps until it is finished', () => {
  const bar = createRef<Loading>();
  const targets: number[] = [];
  render(<Loading mode="progress-bar" ref={bar} onUpdate={(target) => targets.push(target)} />);
  // In these tests, each step of an animation ends when the next timer fires.
  act(() => jest.advanceTimersToNextTimer(2));
  expect(targets).toEqual([0.495, 0.7425, 0.86625].map((target) => expect.closeTo(target)));
  act(() => bar.current!.finish());
  act(() => jest.advanceTimersByTime(5000));
  expect(targets).toHaveLength(3);
});

it.each([
  [undefined, false, true],
  [false, true, true],
])('a field with `editable` %s is editable at first: %s, later: %s', (editable, atFirst, later) => {
  render(<TextInput testID="field" editable={editable} />);
  const takesTyping = () => screen.getByTestId('field').props.editable;
  expect(takesTyping()).toBe(atFirst);
  act(() => jest.advanceTimersByTime(200));
  expect(takesTyping()).toBe(later);
});

it('focuses a field once it is editable, because phones ignore earlier attempts', () => {
  const field = createRef<PlatformTextInput>();
  render(<TextInput ref={field} autoFocus />);
  const focus = jest.spyOn(field.current!, 'focus');
  act(() => jest.advanceTimersByTime(200));
  expect(focus).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(100));
  expect(focus).toHaveBeenCalledTimes(1);
});

function Limited({ start, ...limits }: { start: string } & Pick<TextInputProps, 'onTooLong' | 'countsCharacters'>) {
  const [text, setText] = useState(start);
  return (
    <>
      <TextInput testID="field" editable={false} maxLength={4} value={text} onChangeText={setText} {...limits} />
      <Text>{`taken: ${text}`}</Text>
    </>
  );
}

it.each([
  ['pinyin at the end', '春江花', ['春江花y', '春江花yue', '春江花月'], '春江花月'],
  ['pinyin from an iPhone in the middle', '春夜', ['春jiang\u2006hua夜', '春江花夜'], '春江花夜'],
  ['more characters than fit', '春夜', ['春jiang\u2006hua\u2006yue夜', '春江花月夜'], '春江花夜'],
  ['letters when the field is full', '春江花月', ['春江y花月'], '春江花月'],
  ['an emoji that would be cut', '春江花', ['春江花🌙'], '春江花'],
  ['an emoji before another one that begins with the same UTF-16 unit', '春😀', ['春😁😀'], '春😀'],
  ['a deletion in a text that was already too long', '春江花月夜晚', ['春江花月夜'], '春江花月夜'],
  ['pinyin from the nine-key keyboard of an iPhone', '春江花', ['春江花➒➑', '春江花➒➑➌', '春江花月'], '春江花月'],
  ['pasted text with letters and spaces', '', ['a 春 moon 月夜'], 'a 春 '],
])('a field of limited length takes %s', (_what, start, typings, taken) => {
  render(<Limited start={start} />);
  const field = () => screen.getByTestId('field');
  for (const typed of typings) {
    fireEvent.changeText(field(), typed);
    // Changing the text of the field would cancel the input method's composition.
    if (typed !== typings.at(-1)) expect(field().props.value).toBe(typed);
  }
  expect(field().props.value).toBe(taken);
  screen.getByText(`taken: ${taken}`);
});

it('cuts letters that were never converted when it loses the focus, and rejects longer text with `onTooLong`', () => {
  const onTooLong = jest.fn();
  render(<Limited start="春江" onTooLong={onTooLong} />);
  const field = () => screen.getByTestId('field');
  for (const typed of ['春江h', '春江hu', '春江hua']) fireEvent.changeText(field(), typed);
  fireEvent(field(), 'blur');
  expect([field().props.value, onTooLong.mock.calls.length]).toEqual(['春江hu', 1]);
  fireEvent.changeText(field(), '春江花月夜');
  expect([field().props.value, onTooLong.mock.calls.length]).toEqual(['春江hu', 2]);
});

it('reports the part of pasted text that fits, although it looks like pinyin', () => {
  render(<Limited start="" />);
  fireEvent.changeText(screen.getByTestId('field'), '春 moon river');
  screen.getByText('taken: 春 mo');
});

it.each([
  ['letters', ['a', 'ab', 'abcd', 'abcd!'], 'abcd'],
  ['letters and characters', ['A', 'A我', 'A我用', 'A我用i', 'A我用iPhone', 'A我用iPhone拍'], 'A我用i'],
  ['pinyin that is converted to too many characters', ['春江', '春江hua', '春江huayueye', '春江花月夜'], '春江'],
])('a field that rejects text that is too long keeps the previous text: %s', (_what, typings, kept) => {
  render(<Limited start="" onTooLong={() => undefined} />);
  for (const typed of typings) fireEvent.changeText(screen.getByTestId('field'), typed);
  expect(screen.getByTestId('field').props.value).toBe(kept);
  screen.getByText(`taken: ${kept}`);
});

it('reloads an empty list through its screen', () => {
  const reload = jest.fn();
  render(<NoData type="text" parent={{ reload }} />);
  fireEvent.press(screen.getByText('目前没有数据'));
  expect(reload).toHaveBeenCalledTimes(1);
});

it('renders icons by the names that stored templates use', async () => {
  jest.useRealTimers();
  render(
    <>
      <Icons.Ionicons name="md-bulb" testID="old" />
      <Icons.IconFonts name="user" testID="user" />
      <Icons.IconFonts name="expand" testID="expand" />
    </>,
  );
  const glyph = (id: string) => screen.getByTestId(id, { includeHiddenElements: true }).props.children;
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(glyph('old')).toHaveLength(1);
  expect([glyph('user'), glyph('expand')]).toEqual(['\ue619', '\ue619']);
});

it('counts characters instead of UTF-16 code units with `countsCharacters`', () => {
  const onTooLong = jest.fn();
  render(<Limited start="𠮷祥" onTooLong={onTooLong} countsCharacters />);
  const field = () => screen.getByTestId('field');
  fireEvent.changeText(field(), '𠮷祥👩‍👧如');
  expect([field().props.value, onTooLong.mock.calls.length]).toEqual(['𠮷祥👩‍👧如', 0]);
  fireEvent.changeText(field(), '𠮷祥👩‍👧\u200b如');
  expect([field().props.value, onTooLong.mock.calls.length]).toEqual(['𠮷祥👩‍👧\u200b如', 0]);
  fireEvent.changeText(field(), '𠮷祥👩‍👧如');
  fireEvent.changeText(field(), '𠮷祥👩‍👧如意');
  expect([field().props.value, onTooLong.mock.calls.length]).toEqual(['𠮷祥👩‍👧如', 1]);
});
