import { renderHook } from '@testing-library/react-native';

import { useUnread } from './unread';

test('also counts messages that arrived in the pro edition, which shows no counts, but none of a previous user', () => {
  const conversations = new Map([['talk', { id: 'talk', unreadMessagesCount: 3 }]]);
  globalThis.IMClient = { IMClient: { conversations }, isBlacklist: () => false } as unknown as typeof IMClient;
  for (const isLogin of [true, false]) {
    globalThis.User = { isLogin } as typeof User;
    const { result, unmount } = renderHook(useUnread);
    expect(result.current).toBe(isLogin ? 3 : 0);
    unmount();
  }
});
