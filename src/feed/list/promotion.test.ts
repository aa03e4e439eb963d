/*
 * Counts the calls of a mocked pop-up while fake timers replace the waits of `promote`.
 */
import { pictures } from '@/platform/pictures';
import { Siblings } from '@/services/Siblings';

import { showPromotion } from '../PromotionPopUp';
import { promote } from './promotion';

jest.mock('../PromotionPopUp', () => ({ showPromotion: jest.fn() }));

test('a promotion covers neither an open overlay nor another screen, and is shown another time', async () => {
  jest.useFakeTimers();
  jest.spyOn(pictures, 'cache').mockResolvedValue(undefined as never);
  const timesShown = async (isFeedSeen = true) => {
    promote({ type: 'webview', open_type: 'webview', image: 'https://a.test/1.jpg' }, () => isFeedSeen);
    // Covers the waits of 5000 and 1000 ms before a pop-up.
    await jest.advanceTimersByTimeAsync(7000);
    return jest.mocked(showPromotion).mock.calls.length;
  };
  Siblings.show(null);
  expect(await timesShown()).toBe(0);
  Siblings.destroy();
  expect(await timesShown(false)).toBe(0);
  // The two refused attempts stored no time, so this one may show. The next falls within the
  // twelve hours, and the count, which is cumulative, stays at 1.
  expect(await timesShown()).toBe(1);
  expect(await timesShown()).toBe(1);
});
