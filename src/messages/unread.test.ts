import { act, renderHook } from '@testing-library/react-native';

import { ask } from '@/models/ask';

import { useUnread } from './unread';

jest.mock('@/models/ask', () => ({ ask: jest.fn() }));

function count() {
  const { result, unmount } = renderHook(useUnread);
  const { current } = result;
  unmount();
  return current;
}

beforeEach(() => {
  const conversations = new Map([['talk', { id: 'talk', unreadMessagesCount: 3 }]]);
  globalThis.IMClient = { IMClient: { conversations }, isBlacklist: () => false } as unknown as typeof IMClient;
});

test('also counts messages that arrived in the pro edition, which shows no counts, but none of a previous user', () => {
  for (const isLogin of [true, false]) {
    globalThis.User = { isLogin } as typeof User;
    expect(count()).toBe(isLogin ? 3 : 0);
  }
});

test('notices still count when their user returns from the pro edition, but not for another user', async () => {
  jest.mocked(ask).mockResolvedValue({ count: 2, systems: 0, likes: 2, comments: 0, followeds: 0, mentions: 0 });
  globalThis.User = { isLogin: true, userid: 5 } as typeof User;
  const { unmount } = renderHook(useUnread);
  await act(async () => void EventEmitter.emit('works-like', {} as never));
  unmount();
  expect(count()).toBe(5);
  globalThis.User = { isLogin: true, userid: 6 } as typeof User;
  expect(count()).toBe(3);
});
