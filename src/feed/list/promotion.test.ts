import { pictures } from '@/platform/pictures';
import { Siblings } from '@/services/Siblings';

import { showPromotion } from '../PromotionPopUp';
import { promote } from './promotion';

jest.mock('../PromotionPopUp', () => ({ showPromotion: jest.fn() }));

test('a promotion doesn’t cover an open overlay, and is shown another time', async () => {
  jest.useFakeTimers();
  jest.spyOn(pictures, 'cache').mockResolvedValue(undefined as never);
  const timesShown = async () => {
    promote({ type: 'webview', open_type: 'webview', image: 'https://a.test/1.jpg' });
    await jest.advanceTimersByTimeAsync(7000);
    return jest.mocked(showPromotion).mock.calls.length;
  };
  Siblings.show(null);
  expect(await timesShown()).toBe(0);
  Siblings.destroy();
  expect(await timesShown()).toBe(1);
  expect(await timesShown()).toBe(1);
});
