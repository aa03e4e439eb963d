import { act, renderHook } from '@testing-library/react-native';

import { ask } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { appState } from '@/platform/appState';
import { Tools } from '@/services/Tools';

import { followOrder, tellEarlier } from './orders';
import { keepOrder } from './unfinished';
import { usePaymentResult } from './usePaymentResult';

jest.mock('@/models/ask', () => ({ ask: jest.fn() }));

const asked = jest.mocked(ask);
const isPaid = { order: { order_id: 1, amount: 8 } };
let alert: jest.SpyInstance;

beforeEach(() => {
  jest.useFakeTimers();
  globalThis.User = { user_id: 5 } as typeof User;
  alert = jest.spyOn(Tools, 'alert').mockReturnValue(undefined);
  alert.mockClear();
  asked.mockReset();
});

test('a tip that has come is told of to whoever left the screen before the answer', async () => {
  const order = { kind: 'tip' as const, orderId: 1 };
  await keepOrder(order);
  let answer = (_paid: typeof isPaid) => {};
  asked.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const { unmount } = renderHook(() => usePaymentResult(order));
  unmount();
  await act(async () => answer(isPaid));
  expect(alert).toHaveBeenCalledWith('打赏成功', '您之前打赏的8元已经送到作者手里。');
});

test('a tab that nobody looks at leaves it to the others to tell', async () => {
  const order = { kind: 'tip' as const, orderId: 2 };
  await keepOrder(order);
  asked.mockResolvedValue(isPaid);
  const state = jest.spyOn(appState, 'current').mockReturnValue('background');
  void followOrder(order);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(asked).not.toHaveBeenCalled();
  state.mockReturnValue('active');
  await jest.advanceTimersByTimeAsync(20_000);
  expect(alert).toHaveBeenCalledTimes(1);
});

test('while nobody knows how the last payment ended, people are asked before they pay again', async () => {
  jest.useRealTimers();
  asked.mockRejectedValue({ result: 'fail', message: '还没有收到付款' });
  await keepOrder({ kind: 'tip', orderId: 3, worksId: 7 });
  const question = jest.spyOn(alerts, 'show');
  const answers = ['先不支付', '仍要支付'].map((answer) => {
    question.mockImplementationOnce((_title, _message, buttons) =>
      buttons!.find(({ text }) => text === answer)!.onPress!(),
    );
    return tellEarlier('tip', 7);
  });
  expect(await Promise.all(answers)).toEqual([false, true]);
  // Another work's author has nothing to do with it.
  expect(await tellEarlier('tip', 8)).toBe(true);
  expect(question).toHaveBeenCalledTimes(2);
});
