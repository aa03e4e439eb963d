import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, TextInput } from 'react-native';

import { backKey } from '@/platform/backKey';
import { keyboard } from '@/platform/keyboard';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';

import { MessageInput } from './MessageInput';

const setSelection = jest.fn();
Object.assign(TextInput.prototype, { setSelection });

let moveKeyboard: (top: number | null) => void;
let push: jest.SpyInstance;
let holder: Record<'sendMessage' | 'onKeyboardHide' | 'setKeyboardHeight', jest.Mock> & { draftKey: string };
/** Resolves the pending `sendMessage` call with whether the message was sent. */
let answer: (hasGone: boolean) => Promise<void>;

beforeEach(() => {
  jest.useFakeTimers();
  globalThis.User = { isLogin: true } as typeof User;
  push = jest.spyOn(Navigator.prototype, 'push').mockImplementation();
  const listeners: ((top: number | null) => void)[] = [];
  moveKeyboard = (top) => act(() => listeners.forEach((listener) => listener(top)));
  jest.spyOn(keyboard, 'onChange').mockImplementation((listener) => {
    listeners.push(listener);
    return () => undefined;
  });
  const sendMessage = () => new Promise((resolve) => (answer = (hasGone) => act(async () => resolve(hasGone))));
  holder = {
    draftKey: expect.getState().currentTestName!,
    sendMessage: jest.fn(sendMessage),
    onKeyboardHide: jest.fn(),
    setKeyboardHeight: jest.fn(),
  };
});
afterEach(() => jest.restoreAllMocks());

const field = () => screen.getByPlaceholderText(/./);
const emit: typeof EventEmitter.emit = (...event) => act(() => EventEmitter.emit(...event));

/** Simulates typing. Phones report the new text and the cursor position after the change. */
function type(text: string, end = text.length) {
  fireEvent(field(), 'change', { nativeEvent: { text, selection: { start: end, end } } });
}

describe('calls onKeyboardHide', () => {
  const up = () => moveKeyboard(Screen.height - 300);
  const down = () => moveKeyboard(null);
  const send = () => fireEvent.press(screen.getByText('发送'));
  const succeed = () => answer(true);
  const fail = () => answer(false);
  const tapElsewhere = () => emit('hide-keyboard');
  const wait = () => act(() => jest.advanceTimersByTime(1000));

  it.each([
    ['when the user closes the keyboard', [down], 1],
    ['not while a message is being sent', [send, down, wait, tapElsewhere], 0],
    ['once the message has been sent', [send, down, succeed, tapElsewhere], 1],
    ['not when a message failed and can be sent again', [send, down, fail], 0],
    ['when the user taps elsewhere after a message failed', [send, down, fail, tapElsewhere], 1],
    ['when the user closes the keyboard while sending takes long', [send, wait, down], 1],
    ['not while the user selects a person to mention', [() => type('花@'), down, wait], 0],
    [
      'not when a message arrives while the user selects a person for the next one',
      [send, wait, () => type('@'), down, succeed],
      0,
    ],
    [
      'not when a message arrives while the user chooses an emoji for the next one',
      [send, down, wait, () => fireEvent.press(screen.getByLabelText('表情')), succeed],
      0,
    ],
    [
      'when the user continues writing after a selection and then closes the keyboard',
      [() => type('花@'), down, up, wait, down],
      1,
    ],
    [
      'when the emoji panel that replaced the keyboard closes',
      [() => fireEvent.press(screen.getByLabelText('表情')), down, tapElsewhere],
      1,
    ],
  ])('%s', async (_, steps, times) => {
    render(<MessageInput enableMention {...holder} />);
    type('花');
    up();
    for (const step of steps) await step();
    expect(holder.onKeyboardHide).toHaveBeenCalledTimes(times);
  });
});

it('restores unsent text, but not sent text, even if the bar is unmounted immediately', async () => {
  const bar = <MessageInput {...holder} />;
  /** Unmounts the bar and renders it again. Returns the send button, which is only there if the field contains text. */
  const reopen = () => {
    screen.unmount();
    render(bar);
    return screen.queryByText('发送');
  };
  render(bar);
  type('花开了');
  expect(reopen()).not.toBeNull();
  fireEvent.press(screen.getByText('发送'));
  await answer(true);
  expect(reopen()).toBeNull();
});

it('offers all texts that could not be sent, the latest first, even if the responses are quick', async () => {
  render(<MessageInput {...holder} />);
  const wait = () => act(() => jest.advanceTimersByTimeAsync(1000));
  const send = () => fireEvent.press(screen.getByText('发送'));
  type('花开');
  send();
  await wait();
  type('花落');
  await answer(false);
  for (const hasGone of [false, true, true]) {
    send();
    await answer(hasGone);
    await wait();
  }
  expect(holder.sendMessage.mock.calls.map(([text]) => text)).toEqual(['花开', '花落', '花落', '花开']);
  expect(screen.queryByText('发送')).toBeNull();
});

it('keeps the whole text if the user continues it right after it has failed', async () => {
  render(<MessageInput {...holder} />);
  type('花开');
  fireEvent.press(screen.getByText('发送'));
  await answer(false);
  type('花开了');
  act(() => jest.advanceTimersByTime(1000));
  fireEvent.press(screen.getByText('发送'));
  expect(holder.sendMessage.mock.lastCall![0]).toBe('花开了');
});

it("doesn't keep a sent text whose last word iOS corrects while the keyboard closes", async () => {
  render(<MessageInput {...holder} />);
  type('Good ngiht');
  fireEvent.press(screen.getByText('发送'));
  type('Good night');
  await answer(true);
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.queryByText('发送')).toBeNull();
});

it('calls the `onSending` of the sent text even if a quick response changes and closes the bar', async () => {
  const onSending = jest.fn();
  const { rerender } = render(<MessageInput {...holder} onSending={onSending} />);
  type('花开了');
  fireEvent.press(screen.getByText('发送'));
  await answer(true);
  rerender(<MessageInput {...holder} />);
  screen.unmount();
  jest.advanceTimersByTime(1000);
  expect(onSending).toHaveBeenCalledTimes(1);
});

it('keeps its position when a panel replaces the keyboard, and moves down when the panel closes', () => {
  render(<MessageInput {...holder} />);
  fireEvent.press(screen.getByLabelText('表情'));
  moveKeyboard(Screen.height - 336);
  moveKeyboard(null);
  fireEvent.press(screen.getByLabelText('键盘'));
  moveKeyboard(Screen.height - 336);
  fireEvent.press(screen.getByLabelText('添加图片'));
  emit('hide-keyboard');
  const seen = Screen.isIOSNotch ? 321 : 336;
  expect(holder.setKeyboardHeight.mock.calls.flat()).toEqual([315, seen, seen, seen, 0]);
});

it('is at the bottom of the screen and grows with its text up to a limit', () => {
  render(<MessageInput position="absolute" navBarHidden {...holder} />);
  const heightFor = (height: number) => {
    fireEvent(field(), 'contentSizeChange', { nativeEvent: { contentSize: { height } } });
    return Screen.height - (Screen.isIPhoneX ? 17 : 0) - StyleSheet.flatten(screen.root.props.style).top;
  };
  expect([20, 40, 5000, 60].map(heightFor)).toEqual([60, 72, 132, 92]);
});

it('mentions the selected person, and deletes the whole mention on a phone', async () => {
  render(<MessageInput enableMention {...holder} />);
  type('嗨');
  type('嗨@');
  expect(push).toHaveBeenCalledWith('selectAtUsers', expect.anything());
  act(() => {
    push.mock.lastCall![1].onUserSelected({ id: 42, username: 'Lan' });
    jest.advanceTimersByTime(300);
  });
  // iOS also sends a change event when only the style of the text has changed.
  type('嗨 @Lan ', 4);
  fireEvent.press(screen.getByText('发送'));
  expect(holder.sendMessage.mock.lastCall).toEqual(['嗨 @[Lan](id:42) ', [{ id: 42, username: 'Lan' }]]);
  await answer(false);
  act(() => jest.advanceTimersByTime(100));

  type('嗨 @Lan');
  type('嗨 @La');
  expect(setSelection).toHaveBeenLastCalledWith(2, 2);
  fireEvent.press(screen.getByText('发送'));
  expect(holder.sendMessage.mock.lastCall).toEqual(['嗨 ', []]);
});

it('follows the keyboard only on the visible screen', () => {
  const at = (isFocused: boolean) => ({ isFocused: () => isFocused, addListener: () => () => undefined }) as never;
  render(
    <>
      <NavigationContext value={at(true)}>
        <MessageInput {...holder} />
      </NavigationContext>
      <NavigationContext value={at(false)}>
        <MessageInput {...holder} />
      </NavigationContext>
    </>,
  );
  moveKeyboard(Screen.height - 336);
  expect(holder.setKeyboardHeight.mock.calls.flat()).toEqual([Screen.isIOSNotch ? 321 : 336, 0]);
});

it('ignores the back key while another screen covers it', () => {
  const addListener = jest.spyOn(backKey, 'addListener');
  let isFocused = true;
  const screenOfChat = { isFocused: () => isFocused, addListener: () => () => undefined } as never;
  render(
    <NavigationContext value={screenOfChat}>
      <MessageInput {...holder} />
    </NavigationContext>,
  );
  fireEvent.press(screen.getByLabelText('表情'));
  const pressBack = () => {
    let isTaken: boolean | undefined;
    act(() => void (isTaken = addListener.mock.lastCall![0]()));
    return isTaken;
  };
  isFocused = false;
  expect(pressBack()).toBe(false);
  screen.getByLabelText('键盘');
  isFocused = true;
  expect(pressBack()).toBe(true);
  screen.getByLabelText('表情');
});

it('gets the focus for each reply, even for a second one to the same comment', () => {
  const focus = jest.spyOn(TextInput.prototype, 'focus').mockClear();
  const answered = { user: { username: '林小满' } };
  const { rerender } = render(<MessageInput {...holder} answered={answered} />);
  screen.getByPlaceholderText('回复林小满');
  for (const next of [answered, { ...answered }, undefined]) rerender(<MessageInput {...holder} answered={next} />);
  screen.getByPlaceholderText('发送消息');
  expect(focus).toHaveBeenCalledTimes(2);
});

it('opens the sign-in screen when a guest wants to write', () => {
  User.isLogin = false;
  render(<MessageInput {...holder} />);
  fireEvent(field(), 'focus');
  expect(push).toHaveBeenCalledWith('preLogin');
});
