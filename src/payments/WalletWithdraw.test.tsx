import { act, fireEvent, screen } from '@testing-library/react-native';

import { ask } from '@/models/ask';
import { Tools } from '@/services/Tools';

import { renderScreen } from '../../test/renderScreen';
import WalletWithdraw from './WalletWithdraw';

jest.mock('@/models/ask', () => ({ ...jest.requireActual('@/models/ask'), ask: jest.fn() }));

test('a withdrawal without an answer is the same when it is sent again, and another one in a form opened anew', async () => {
  jest.useFakeTimers();
  jest.spyOn(Tools, 'toast').mockReturnValue(undefined);
  jest.mocked(ask).mockRejectedValue(new Error('Network Error'));
  for (let visit = 0; visit < 2; visit++) {
    const { unmount } = renderScreen(<WalletWithdraw balance={50} />, {});
    await act(async () => jest.runAllTimers());
    fireEvent.changeText(screen.getByLabelText('支付宝账号'), 'a@b.example');
    for (let press = 0; press < 2; press++) await act(async () => fireEvent.press(screen.getByText('申请提现')));
    unmount();
  }
  const [first, again, anew, last] = jest.mocked(ask).mock.calls.map(([, data]) => (data as { sendId: string }).sendId);
  expect([again, last]).toEqual([first, anew]);
  expect(anew).not.toBe(first);
});
