/*
 * Runs the order code with a mocked `ask`, so that a test decides when and how the service
 * answers. Orders go through the real stored list, and nothing here empties that list or the
 * module's sets of shown and followed ids between tests. New tests therefore need order ids of
 * their own. Most waiting is done by moving fake timers, which drive the polling in `followOrder`.
 */
import { act, renderHook } from '@testing-library/react-native';

import { ask } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { appState } from '@/platform/appState';
import { payments } from '@/platform/payments';
import { API } from '@/services/endpoints';
import { jsonStore } from '@/services/jsonStore';
import { Tools } from '@/services/Tools';

import { followOrder, payOrder, tellEarlier } from './orders';
import { keepOrder } from './unfinished';
import { usePaymentResult } from './usePaymentResult';

jest.mock('@/models/ask', () => ({ ask: jest.fn() }));

const asked = jest.mocked(ask);
/**
 * `outcomeOf` reads `order.amount` and doesn't compare `order_id`, so this answer serves for
 * orders with other ids too. The 8 reappears as "8元" in the alert.
 */
const isPaid = { order: { order_id: 1, amount: 8 } };
let alert: jest.SpyInstance;

const isWanted = () => true;
const forWork = (worksId: number) => ({ receiver: { toUserId: 1, worksId }, isWanted });

// `spyOn` returns the existing spy if the method is already spied on, so calls from the previous
// test have to be cleared. The user id is stored with each kept order and decides which orders
// `unfinishedOrders` returns.
beforeEach(() => {
  jest.useFakeTimers();
  globalThis.User = { user_id: 5 } as typeof User;
  alert = jest.spyOn(Tools, 'alert').mockReturnValue(undefined);
  alert.mockClear();
  asked.mockReset();
});

test('shows the result of a tip in an alert if the user leaves the screen before the response', async () => {
  const order = { kind: 'tip' as const, orderId: 1 };
  await keepOrder(order);
  let answer = (_paid: typeof isPaid) => {};
  asked.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const { unmount } = renderHook(() => usePaymentResult(order));
  // Closing the screen takes the order's id out of `shown`. Otherwise `tell` would take the result
  // for visible and show no alert.
  unmount();
  await act(async () => answer(isPaid));
  expect(alert).toHaveBeenCalledWith('打赏成功', '您之前打赏的8元已经送到作者手里。');
});

test('a browser tab in the background neither requests nor shows the result of an order', async () => {
  const order = { kind: 'tip' as const, orderId: 2 };
  await keepOrder(order);
  asked.mockResolvedValue(isPaid);
  const state = jest.spyOn(appState, 'current').mockReturnValue('background');
  // Not awaited, because the promise resolves only after the order has left the stored list, which
  // needs the timers to move.
  void followOrder(order);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(asked).not.toHaveBeenCalled();
  state.mockReturnValue('active');
  // In the background the pause stays at 3 seconds, so the next check comes at 21 seconds and
  // makes the request. The check 4.5 seconds later finds the order gone and ends the loop, hence a
  // single alert.
  await jest.advanceTimersByTimeAsync(20_000);
  expect(alert).toHaveBeenCalledTimes(1);
});

test('asks before the user pays again while the result of the last payment is unknown', async () => {
  jest.useRealTimers();
  asked.mockRejectedValue({ result: 'fail', message: '还没有收到付款' });
  await keepOrder({ kind: 'tip', orderId: 3, worksId: 7 });
  const question = jest.spyOn(alerts, 'show');
  // Both calls wait for the stored orders before they ask anything, so both answers are queued by
  // then. The first question gets "先不支付", the second "仍要支付".
  const answers = ['先不支付', '仍要支付'].map((answer) => {
    question.mockImplementationOnce((_title, _message, buttons) =>
      buttons!.find(({ text }) => text === answer)!.onPress!(),
    );
    return tellEarlier(forWork(7));
  });
  expect(await Promise.all(answers)).toEqual([undefined, { isSure: true }]);
  // The user can tip another work without being asked about the unfinished tip.
  expect(await tellEarlier(forWork(8))).toEqual({});
  // Another user on the same device isn't asked about it either.
  User.user_id = 6;
  expect(await tellEarlier(forWork(7))).toEqual({});
  User.user_id = 5;
  // The user isn't asked about an unfinished payment after a day, because some servers never report that an order is
  // closed.
  jest.useFakeTimers({ now: Date.now() + 9e7 });
  // 9e7 ms are 25 hours, more than the 86,400,000 ms after which an order counts as given up.
  // Since the service does answer, no question is needed.
  expect(await tellEarlier(forWork(7))).toEqual({});
  expect(question).toHaveBeenCalledTimes(2);
});

test('also asks about payments from earlier versions of the app, until a day after the next order', async () => {
  // Replaces the whole list with a record that has no `madeAt`. Such a record is dated anew at
  // each reading, so it can't grow old until a change of the list stores a time.
  await jsonStore.set('unfinished-payments', [{ kind: 'donation', orderId: 5, userId: 5 }]);
  asked.mockRejectedValue({ result: 'fail', message: '还没有收到付款' });
  const question = jest.spyOn(alerts, 'show').mockClear();
  question.mockImplementation((_title, _message, buttons) => buttons!.at(-1)!.onPress!());
  expect(await tellEarlier({ isWanted })).toEqual({ isSure: true });
  // Any change stores a time for all undated records, so keeping this tip starts the donation's
  // day. The tip itself doesn't matter below, because its kind differs.
  await keepOrder({ kind: 'tip', orderId: 6, worksId: 7 });
  jest.setSystemTime(Date.now() + 9e7);
  expect(await tellEarlier({ isWanted })).toEqual({});
});

test('asks the service whether an order was paid if the payment SDK reports a cancellation', async () => {
  jest.spyOn(payments, 'pay').mockResolvedValue('cancelled');
  const question = jest.spyOn(alerts, 'show').mockClear();
  let result: () => Promise<object> = async () => isPaid;
  // Creating an order succeeds each time with id 4. Requests for its result go to `result`, which
  // the test replaces from step to step.
  asked.mockImplementation((async (url: string) =>
    url === API.users.tipOrder ? { order_id: 4, trade_no: 'Q4', payment: '' } : result()) as typeof ask);
  const pay = () => payOrder('alipay', 8, {}, forWork(9));
  expect((await pay())?.end).toBe('paid');

  result = () => Promise.reject({ result: 'fail', message: '还没有收到付款' });
  expect((await pay())?.end).toBe('cancelled');
  // The cancelled order is still stored, but it is marked as given up and the service has
  // answered, so the user may pay at once.
  expect(await tellEarlier(forWork(9))).toEqual({});
  expect(question).not.toHaveBeenCalled();
  // The order may have been paid after all, but the request for its result fails.
  result = () => Promise.reject(new Error('Network Error'));
  question.mockImplementationOnce((_title, _message, buttons) => buttons![0].onPress!());
  expect(await tellEarlier(forWork(9))).toBeUndefined();
  // The service reports the payment only days later.
  await jest.advanceTimersByTimeAsync(2e8);
  result = async () => isPaid;
  // The pause between requests has long reached its limit of 3,600,000 ms, so 4e6 ms contain at
  // least one more request. Giving up an order doesn't end this polling.
  await jest.advanceTimersByTimeAsync(4e6);
  expect(alert).toHaveBeenCalledWith('打赏成功', expect.anything());
});

test('opens neither the payment page nor a question for a user who has gone on', async () => {
  const pay = jest.spyOn(payments, 'pay').mockClear();
  const question = jest.spyOn(alerts, 'show').mockClear();
  let isOnForm = true;
  const purpose = { isWanted: () => isOnForm };
  // The user leaves the form while the order is being created. `payOrder` checks `isWanted` right
  // after this response, before it stores the order or opens the payment page.
  asked.mockImplementation((async () => {
    isOnForm = false;
    return { order_id: 7, trade_no: 'Q7', payment: '' };
  }) as typeof ask);
  expect(await payOrder('alipay', 8, {}, purpose)).toBeUndefined();
  expect(pay).not.toHaveBeenCalled();

  await keepOrder({ kind: 'donation', orderId: 8 });
  // With an unknown result `tellEarlier` would normally ask the user, so here only `isWanted`
  // holds the question back.
  asked.mockRejectedValue(new Error('Network Error'));
  expect(await tellEarlier(purpose)).toBeUndefined();
  expect(question).not.toHaveBeenCalled();
});
