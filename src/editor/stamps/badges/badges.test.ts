/*
 * Checks the words that the day badges write, the room they leave for an almanac line, and the
 * sizes that `boxOf` calculates.
 */
import { boxOf } from './catalogue';
import { dayBadges } from './dayBadges';

const wordsOf = (name: keyof typeof dayBadges, day: Date, taboo?: { type?: number; content: string }) =>
  dayBadges[name]({ day, taboo }).texts.map(({ text }) => text);

// Months count from 0, so 11 is December. No almanac line is passed here, so B1 shows its default
// words.
test.each<[keyof typeof dayBadges, Date, string[]]>([
  ['B5', new Date(2024, 2, 5), ['TUE', '05', '2024-3']],
  ['B4', new Date(2020, 0, 25), ['正月初一', '庚子年 鼠年']],
  ['B4', new Date(2026, 11, 25), ['拾壹月十七', '丙午年 马年']],
  ['B4', new Date(2033, 11, 22), ['闰拾壹月初一', '癸丑年 牛年']],
  ['B1', new Date(2024, 2, 5), ['星期二', '2024-3-5', '宜', '浪荡']],
])('the badge %s shows the date %s', (name, day, words) => {
  expect(wordsOf(name, day)).toEqual(words);
});

test.each([
  [0, '宜'],
  [1, '忌'],
  [undefined, '忌'],
])('an almanac line of the type %s is marked %s', (type, mark) => {
  expect(wordsOf('B3', new Date(), { type, content: '放浪形骸' })).toEqual([mark, '放浪形骸']);
});

// Counts each character as wide as the font size and subtracts the text's start and length from
// the box width. The smallest remainder, for one, four and seven characters, must not be negative.
test('a badge is wide enough for all characters of an almanac line', () => {
  const lengths = ['静', '放浪形骸', '不问明天只看山'].map((content) => {
    const { box, texts } = dayBadges.B1({ day: new Date(), taboo: { type: 0, content } });
    const { x, size, text } = texts.at(-1)!;
    return box.width - x - size * text.length;
  });
  expect(Math.min(...lengths)).toBeGreaterThanOrEqual(0);
});

// Without a scale, the given size is kept, whatever the aspect ratio. With 1.5, the width is 60 ×
// 1.5 = 90 and the height 90 × 1 / 2 = 45.
test('a template determines the width of a badge, and the aspect ratio its height', () => {
  const given = { width: 60, height: 90 };
  expect(boxOf({ name: 'X', width: 2, height: 1 }, { given })).toEqual(given);
  expect(boxOf({ name: 'X', width: 2, height: 1, scale: 1.5 }, { given })).toEqual({
    width: 90,
    height: 45,
  });
  // A lunar badge is widened afterwards: 60 × 1.9 = 114, compared loosely because of
  // floating-point rounding.
  expect(boxOf({ name: 'X', width: 2, height: 1, specialType: 'lunar' }, { given }).width).toBeCloseTo(114);
});
