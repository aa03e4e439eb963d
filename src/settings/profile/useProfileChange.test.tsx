import { act, fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '../../../test/renderScreen';
import ProfileGender from './ProfileGender';
import { TextEditor } from './TextEditor';
import type { ProfileProps } from './useProfileChange';

const _parent = { reload: jest.fn() };
const user: ProfileProps['user'] = { user_id: 1, username: '', avatar: '', token: '' };
globalThis.User = { userid: 1 } as typeof User;
const answers: (() => void)[] = [];
const answer = () => act(async () => answers.shift()!());
const request = jest.fn((_sent: any) => new Promise<any>((resolve) => answers.push(() => resolve({}))));

test('the last choice is stored last, however long the first request takes', async () => {
  globalThis.post = request as never;
  renderScreen(<ProfileGender user={user} _parent={_parent} />, {});
  for (const name of ['男', '女']) await act(async () => void fireEvent.press(screen.getByText(name)));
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
