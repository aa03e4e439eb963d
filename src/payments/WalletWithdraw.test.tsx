/*
 * Renders the withdrawal form against a mocked `ask` and checks what it sends, what it tells the
 * user and when it closes. The first test mounts a new form for each attempt, so an id that recurs
 * must have been kept outside the component.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { ask } from '@/models/ask';
import { Tools } from '@/services/Tools';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';

import { renderScreen } from '../../test/renderScreen';
import WalletWithdraw from './WalletWithdraw';

// The rest of the module stays real, because the form needs `reasonOf` to show the message of a
// refusal.
jest.mock('@/models/ask', () => ({ ...jest.requireActual('@/models/ask'), ask: jest.fn() }));

test('a withdrawal without a response keeps its `sendId`, even with another amount, until the balance changes', async () => {
  jest.useFakeTimers();
  globalThis.User = { knowsPublications: true } as typeof User;
  const toast = jest.spyOn(Tools, 'toast').mockReturnValue(undefined);
  const lost = new Error('Network Error');
  const isThere = { result: 'fail', message: '已申请提现50.00元，请在钱包中查看', isThere: true };
  // Each row is one attempt. The third gets an answer, so the fourth starts a new id despite the
  // same balance; the fifth does so because the balance differs.
  for (const [balance, amount, failure] of [
    [100, '50', lost],
    [100, '50', lost],
    [100, '40', isThere],
    [100, '50', lost],
    [50, '50', lost],
  ] as const) {
    jest.mocked(ask).mockRejectedValueOnce(failure);
    const { unmount } = renderScreen(<WalletWithdraw balance={balance} />, {});
    await act(async () => jest.runAllTimers());
    fireEvent.changeText(screen.getByLabelText('提现金额'), amount);
    fireEvent.changeText(screen.getByLabelText('支付宝账号'), 'a@b.example');
    await act(async () => fireEvent.press(screen.getByText('申请提现')));
    unmount();
  }
  const names = jest.mocked(ask).mock.calls.map(([, data]) => (data as { sendId: string }).sendId);
  // Replaces each id by the position of its first use, so ids a, a, a, b, c give 0, 0, 0, 3, 4.
  expect(names.map((name) => names.indexOf(name))).toEqual([0, 0, 0, 3, 4]);
  expect(toast.mock.calls.map(([text]) => text)).toEqual([
    expect.stringContaining('没有收到答复'),
    expect.stringContaining('没有收到答复'),
    isThere.message,
    expect.stringContaining('没有收到答复'),
    expect.stringContaining('没有收到答复'),
  ]);
});

test('the form closes if another user signs in, who never sees the entered account', () => {
  const signIn = (user_id: number) => {
    const user = { user_id, username: '', avatar: '', token: 'a' };
    act(() => AppStore.dispatch(StoreActions.userActions.setUser({ user, isLogin: true })));
  };
  // The first user must be set before rendering, as the form remembers its owner when it mounts.
  signIn(1);
  const pop = jest.fn();
  renderScreen(<WalletWithdraw balance={100} />, { pop });
  fireEvent.changeText(screen.getByLabelText('支付宝账号'), 'a@b.example');
  signIn(2);
  expect(screen.queryByLabelText('支付宝账号')).toBeNull();
  expect(pop).toHaveBeenCalledTimes(1);
});
