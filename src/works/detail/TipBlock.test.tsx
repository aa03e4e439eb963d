import { act, render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';

import { User } from '@/models/User';
import { API } from '@/services/endpoints';

import { TipBlock } from './TipBlock';

test('only the original work can be tipped, even if the server also allows it for reposts', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  globalThis.User = new User();
  const ask = jest.fn().mockResolvedValue({ tipUsers: [] });
  globalThis.post = ask;
  const [author, reader] = ['听雨', '望舒'].map((username, index) => ({ user_id: 5 + index, username, avatar: '' }));
  const original = { id: 1, allowTip: true, user: author };

  render(<TipBlock works={original} />);
  await act(async () => undefined);
  screen.getByText('打赏作者');
  expect(ask.mock.calls.map(([{ url }]) => url)).toEqual([API.works.tipUsers]);
  for (const forwardWorks of [original, 'deleted' as const]) {
    await act(async () => screen.rerender(<TipBlock works={{ id: 2, allowTip: true, user: reader, forwardWorks }} />));
    expect(screen.toJSON()).toBeNull();
  }
});
