/*
 * Checks small rules of the user screens with fixed examples: how counts and bar opacity are
 * worked out, which phone numbers and accounts are accepted, and what the search history keeps.
 */
import type { SocialAccount } from '@/api/people';
import { searchHistory } from '@/models/searchHistory';
import { countText } from '@/widgets/countText';
import { barOpacity } from '@/widgets/FadingBar';
import { namedAccounts } from '@/widgets/socialPlatforms';

import { mobilesOf } from './friends/ContactsList';

// The unit is chosen before rounding: 99,999,999 is still below 亿 and so becomes 10000.0 万.
test.each([
  [9_999, '9999', ''],
  [10_000, '1.0', '万'],
  [99_999_999, '10000.0', '万'],
  [150_000_000, '1.5', '亿'],
])('shows the count %d as %s%s', (count, figures, unit) => expect(countText(count)).toEqual([figures, unit]));

// The middle values fit offset / 150. An offset of 20 still gives 0, and 180 is capped at 1.
test.each([
  [20, 0],
  [60, 0.4],
  [90, 0.6],
  [180, 1],
])('after scrolling by %d points, the opacity of the bar is %d', (offset, opacity) =>
  expect(barOpacity(offset)).toBe(opacity),
);

// Landlines, added words, a stray full stop and a tab inside the number each lead to no result.
test.each([
  ['+86 138-0000-0001', '13800000001'],
  ['+86（0）13800000001', '13800000001'],
  ['(0571) 8888 6666', undefined],
  ['13800000001(家)', undefined],
  ['1380000000.', undefined],
  ['138\t00000001', undefined],
])('converts the number %j of an address book to %s', (number, mobile) => expect(mobilesOf([number])[0]).toBe(mobile));

test('shows only the last account with a name for each social network', () => {
  const account = (type: SocialAccount['type'], name: string, digital_id = '') => ({
    id: 1,
    type,
    account: name,
    digital_id,
    is_show: true,
  });
  // The nameless last wechat entry is passed over in favour of "二". Wechat comes first although
  // sina leads the list, so the order isn't that of the input.
  const list = [
    account('sina', '秋'),
    account('wechat', '一'),
    account('wechat', '二', 'er'),
    account('wechat', ''),
    account('kwai', ''),
  ];
  expect(namedAccounts(list).map(({ account: name, line }) => [name, line])).toEqual([
    ['二', '微信号: er'],
    ['秋', ''],
  ]);
});

describe('the search history', () => {
  test('stores each search once, the newest first, without “#”, and separately for each kind of search', async () => {
    // "十一" pushes out "一" as the eleventh entry, " # " is blank once stripped, and the repeated
    // "三" moves to the front.
    for (const words of ['一', '二', '三', '四', '五', '六', '七', '八', '九', '十', '#十一#', ' # ', '三']) {
      await searchHistory.add('', words);
    }
    await searchHistory.add('zhonghua', '国风');
    expect(await searchHistory.read('')).toEqual(['三', '十一', '十', '九', '八', '七', '六', '五', '四', '二']);
    expect(await searchHistory.remove('zhonghua', '国风')).toEqual([]);
  });

  test('starts over if the stored history is invalid', async () => {
    const { keyValue } = jest.requireActual('@/platform/keyValue');
    // Text that isn't valid JSON makes reading fail, which must count as an empty history.
    await keyValue.setItem('common-search-history', '[oops');
    expect(await searchHistory.read('')).toEqual([]);
    await searchHistory.add('', '月');
    expect(await searchHistory.read('')).toEqual(['月']);
  });
});
