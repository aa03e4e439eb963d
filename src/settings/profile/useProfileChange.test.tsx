/*
 * Tests the order in which changes are saved, and what becomes of a text if the user writes on or
 * leaves during a save. Requests stay open until a test settles them by hand, oldest first, so
 * that it can act between a request and its response.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '../../../test/renderScreen';
import ProfileGender from './ProfileGender';
import { TextEditor } from './TextEditor';
import type { ProfileProps } from './useProfileChange';

const _parent = { reload: jest.fn() };
const user: ProfileProps['user'] = { user_id: 1, username: '', avatar: '', token: '' };
globalThis.User = { userid: 1, user_id: 1, isLogin: true } as typeof User;
const answers: (() => void)[] = [];
/**
 * Settles the oldest open request. The asynchronous `act` lets the work that follows, such as
 * sending the next change in turn, finish before the test goes on.
 */
const answer = () => act(async () => answers.shift()!());
const request = jest.fn((_sent: any) => new Promise<any>((resolve) => answers.push(() => resolve({}))));

test('the last choice is stored last, however long the first request takes', async () => {
  globalThis.post = request as never;
  renderScreen(<ProfileGender user={user} _parent={_parent} />, {});
  for (const name of ['男', '女']) await act(async () => void fireEvent.press(screen.getByText(name)));
  // Both choices have been pressed, but the second request has to wait for the first response.
  expect(request).toHaveBeenCalledTimes(1);
  await answer();
  await answer();
  expect(request.mock.calls.map(([{ data }]) => data.gender)).toEqual(['male', 'female']);
});

test('an editor stays open if the user has continued to write while the text was being saved', async () => {
  jest.useFakeTimers();
  const pop = jest.fn();
  renderScreen(<TextEditor title="简介编辑" placeholder="简介" longest={100} save={request} _parent={_parent} />, {
    pop,
  });
  await act(async () => jest.runAllTimers());
  // In the first round the field already holds "月落乌啼" when "月落" has been saved, so the editor
  // stays open. In the second round the saved text is also the latest one, and the editor closes.
  for (const [text, closed] of [
    ['月落', 0],
    ['月落乌啼', 1],
  ] as const) {
    const field = screen.getByPlaceholderText('简介');
    fireEvent.changeText(field, text);
    await act(async () => void fireEvent.press(screen.getByText('保存')));
    if (!closed) fireEvent.changeText(field, '月落乌啼');
    await answer();
    expect(pop).toHaveBeenCalledTimes(closed);
  }
});

// Each row gives the texts saved in turn, whether each save succeeds, and what the reopened editor
// shows. In the last row "乙" is saved, which also discards the failed "甲", so the given value "张继"
// appears.
test.each([
  ['comes back once if saving fails', ['甲'], [false], '甲'],
  ['comes back in place of an earlier one that failed, too', ['甲', '乙'], [false, false], '乙'],
  ['leaves nothing of an earlier one that failed', ['甲', '乙'], [false, true], '张继'],
])('a text that is being saved when the user leaves %s', async (_, texts, results, expected) => {
  jest.useFakeTimers();
  const requests: ((isSaved: boolean) => void)[] = [];
  const save = () =>
    new Promise<void>((resolve, reject) => requests.push((isSaved) => (isSaved ? resolve() : reject(new Error()))));
  const open = async () => {
    renderScreen(
      <TextEditor title="昵称编辑" placeholder="昵称" value="张继" longest={20} save={save} _parent={_parent} />,
      {},
    );
    // A kept text is restored asynchronously, so the field can be read only after this wait.
    await act(() => jest.advanceTimersByTimeAsync(1000));
    return screen.getByPlaceholderText('昵称');
  };
  const field = await open();
  for (const text of texts) {
    fireEvent.changeText(field, text);
    await act(async () => void fireEvent.press(screen.getByText('保存')));
  }
  // Leaves before any result arrives, so a failed text has to be kept outside the component.
  screen.unmount();
  for (const isSaved of results) await act(async () => requests.shift()!(isSaved));
  // The second opening shows "张继" again, because a text that has been offered is dropped when the
  // editor closes.
  for (const text of [expected, '张继']) {
    expect((await open()).props.value).toBe(text);
    screen.unmount();
  }
});
