/*
 * Pins down the exact output of the helpers for dates, lists and texts, mostly at the edges where
 * one format or rule gives way to the next.
 */
import { formatDate, getPostDate, getTimeBySeconds } from './dates';
import { concatArray, groupArray } from './lists';
import { formatNumber, formatSizeUnits, getCookie, isMobileValid, random } from './texts';

afterEach(() => jest.useRealTimers());

// The second time is the one being formatted. A time in the future counts as just now. Yesterday
// is checked before hours, so 23:00 seen at 01:00 is "昨天" although only two hours have passed.
test.each([
  ['2026-03-02T15:00:00', '2026-03-02T14:59:01', '刚刚'],
  ['2026-03-02T15:00:00', '2026-03-02T16:00:00', '刚刚'],
  ['2026-03-02T15:00:00', '2026-03-02T14:59:00', '1分钟以前'],
  ['2026-03-02T15:00:00', '2026-03-02T14:00:01', '59分钟以前'],
  ['2026-03-02T15:00:00', '2026-03-02T02:30:00', '12小时以前'],
  ['2026-03-02T01:00:00', '2026-03-01T23:00:00', '昨天'],
  ['2026-03-02T15:00:00', '2026-03-01T00:00:00', '昨天'],
  ['2026-03-02T15:00:00', '2026-02-08T15:00:00', '02月08日'],
  ['2026-03-02T15:00:00', '2024-12-31T15:00:00', '2024年12月31日'],
])('at %s, formats the time %s as "%s"', (now, time, text) => {
  jest.useFakeTimers({ now: new Date(now) });
  expect(getPostDate(new Date(time).getTime() / 1000)).toBe(text);
});

test('formats dates, durations, file sizes and numbers', () => {
  // Half past midnight shows that the local date is used; a conversion to UTC could give the day
  // before.
  expect(formatDate(new Date(2026, 0, 5, 0, 30))).toBe('2026-01-05');
  expect(getTimeBySeconds(3725)).toBe('1:2:5');
  expect([1_048_575, 1_572_864, 1_073_741_824].map(formatSizeUnits)).toEqual(['0 MB', '1.50 MB', '1.00 GB']);
  // Only numbers that need a leading zero become strings; 12 stays a number.
  expect([7, 12].map(formatNumber)).toEqual(['07', 12]);
});

test("appends only records that the list doesn't contain yet", () => {
  const list = [{ id: 1 }, { id: 2 }];
  // The second 3 is left out as well, because each appended id is remembered at once.
  expect(concatArray(list, [{ id: 2 }, { id: 3 }, { id: 3 }])).toBe(list);
  expect(list).toEqual([{ id: 1 }, { id: 2 }, { id: 3 }]);
  // Records without an id can't be compared, so both are appended: 1 + 2 = 3.
  expect(concatArray<object>([{ Id: 5 }], [{ Id: 5 }, { name: 'a' }, { name: 'a' }])).toHaveLength(3);
  expect(concatArray(list, undefined)).toBe(list);
  // An empty list isn't filled; the new page itself is returned, so callers must use the result.
  expect(concatArray([], list)).toBe(list);
});

test('splits a list into rows of three', () => {
  // Rows are cut before nulls are removed, so 4 doesn't move up into the first row.
  expect(groupArray([1, 2, null, 4, 5, 6, 7], 3)).toEqual([[1, 2], [4, 5, 6], [7]]);
});

test.each([
  ['13800138000', true],
  ['1380013800', false],
  ['138001380.0', false],
  ['1380013800a', false],
  ['', false],
])('the mobile number "%s" is valid: %s', (text, valid) => expect(isMobileValid(text)).toBe(valid));

test('finds a cookie at any position', () => {
  expect(getCookie('a=1; token = ab==; b=2', 'token')).toBe('ab==');
  expect(getCookie('a=1', 'token')).toBeUndefined();
});

test('returns random integers above the minimum and up to the maximum', () => {
  // The lowest draw must give 1 rather than the minimum 0, and the highest gives 10 itself.
  jest.spyOn(Math, 'random').mockReturnValueOnce(0).mockReturnValueOnce(0.9999);
  expect([random(0, 10), random(0, 10)]).toEqual([1, 10]);
});
