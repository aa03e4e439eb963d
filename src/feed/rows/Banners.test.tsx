/*
 * Mounts the carousel with two slides under fake timers and counts its scroll calls in successive
 * stretches of time, while a sheet opens and closes and the feed is hidden and shown again.
 */
import { act, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';

import { Siblings } from '@/services/Siblings';

import type { BannerEntry } from '../list/feedRows';
import { Banners, FeedVisible } from './Banners';

test('banners turn only while their feed is visible and no sheet covers it', async () => {
  jest.useFakeTimers();
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo').mockImplementation();
  const banners = ['a', 'b'].map((subject) => ({ type: 'webview', subject, url: 'http://x/' }) as BannerEntry);
  const feed = (isVisible: boolean) => (
    <FeedVisible value={isVisible}>
      <Banners banners={banners} />
    </FeedVisible>
  );
  const turnsWithin = async (time: number) => {
    // Earlier turns are dropped, so the result counts only those within the given time.
    scrollTo.mockClear();
    await act(() => jest.advanceTimersByTimeAsync(time));
    return scrollTo.mock.calls.length;
  };
  render(feed(true));
  expect(await turnsWithin(5000)).toBe(1);
  const sheet = Siblings.show(null);
  // Three reading times pass, so a pause that only delayed the turn would be noticed.
  expect(await turnsWithin(15_000)).toBe(0);
  Siblings.close(sheet);
  expect(await turnsWithin(5000)).toBe(1);
  screen.rerender(feed(false));
  expect(await turnsWithin(15_000)).toBe(0);
  screen.rerender(feed(true));
  expect(await turnsWithin(5000)).toBe(1);
  jest.useRealTimers();
});
