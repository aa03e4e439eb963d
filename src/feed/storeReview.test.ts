/*
 * Moves a fake clock forward between calls of offerReview and counts how often the sheet has been
 * shown in total. The steps depend on each other, because the stored times and the time of the
 * last check carry over.
 */
import { OptionSheet } from '@/kit/OptionSheet';
import { Settings } from '@/services/Settings';

import { offerReview } from './storeReview';

const minute = 60_000;

test('asks each user once, at the earliest a day after the first start', async () => {
  jest.useFakeTimers();
  const show = jest.spyOn(OptionSheet, 'show').mockImplementation(() => undefined);
  const lookAfter = async (minutes: number) => {
    jest.setSystemTime(Date.now() + minutes * minute);
    await offerReview();
    return show.mock.calls.length;
  };
  globalThis.User = { isLogin: false } as typeof User;
  await lookAfter(5);
  expect(await Settings.getItem('first-open-app-time')).toBeNull();

  globalThis.User = { isLogin: true } as typeof User;
  await lookAfter(0);
  expect(await Settings.getItem('first-open-app-time')).toBe(String(Date.now()));
  expect(await lookAfter(23 * 60)).toBe(0);
  expect(await lookAfter(59)).toBe(0);
  // A full day has passed, but only 1 minute since the last check, less than the required 2. This
  // call doesn't count as a check, so the next one comes 3 minutes after the last.
  expect(await lookAfter(1)).toBe(0);
  expect(await lookAfter(2)).toBe(1);
  expect(await lookAfter(48 * 60)).toBe(1);
});
