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
