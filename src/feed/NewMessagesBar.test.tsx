import { act, screen } from '@testing-library/react-native';

import type { NoticeRecord } from '@/api/notices';
import { Notification } from '@/models/Notification';

import { renderScreen } from '../../test/renderScreen';
import { NewMessagesBar } from './NewMessagesBar';

test('a notice that arrives while the read ones are determined stays', async () => {
  globalThis.User = { isLogin: true, alertConfig: { alert_like: true } } as typeof User;
  const notice = (objId: number) => ({ objId, message: { type: 'works-like' } }) as NoticeRecord;
  let answer = (_unread: Notification[]) => {};
  jest.spyOn(Notification, 'getNotifications').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  renderScreen(<NewMessagesBar />, {});
  act(() => void EventEmitter.emit('works-like', notice(1)));
  act(() => void EventEmitter.emit('on-system-notification', true));
  act(() => void EventEmitter.emit('works-like', notice(2)));
  screen.getByText('2条新消息');
  await act(async () => answer([]));
  screen.getByText('1条新消息');
});

test.each(['news-missed', 'user-blocked'] as const)(
  'after the event "%s", notices disappear that the service no longer returns',
  async (event) => {
    jest.useFakeTimers();
    globalThis.User = { isLogin: true, alertConfig: { alert_comment: true } } as typeof User;
    const notice = (objId: number) => ({ objId, message: { type: 'works-comment' } }) as Notification;
    renderScreen(<NewMessagesBar />, {});
    act(() => [1, 2, 3].forEach((id) => EventEmitter.emit('works-comment', notice(id))));
    screen.getByText('3条新消息');
    jest.spyOn(Notification, 'getNotifications').mockResolvedValue([notice(2)]);
    act(() => void EventEmitter.emit(event));
    await act(() => jest.advanceTimersByTimeAsync(1000));
    screen.getByText('1条新消息');
    jest.useRealTimers();
  },
);

test('notices stay that are too old for a response, which contains only the latest 100', async () => {
  jest.useFakeTimers();
  globalThis.User = { isLogin: true, alertConfig: { alert_comment: true } } as typeof User;
  const notices = Array.from(
    { length: 102 },
    (_, index) => ({ objId: index + 1, message: { type: 'works-comment' } }) as Notification,
  );
  renderScreen(<NewMessagesBar />, {});
  act(() => notices.forEach((notice) => EventEmitter.emit('works-comment', notice)));
  jest.spyOn(Notification, 'getNotifications').mockResolvedValue(notices.slice(1).filter(({ objId }) => objId !== 50));
  act(() => void EventEmitter.emit('news-missed'));
  await act(() => jest.advanceTimersByTimeAsync(1000));
  screen.getByText('101条新消息');
  jest.useRealTimers();
});
