import { layOutDate } from './dateLayouts';
import { dayText } from './record';

const textsOf = (given: Parameters<typeof layOutDate>[0]) => layOutDate(given).texts.map(({ text }) => text);

/** Noon without a time zone, so that the test passes in every time zone. */
const day = (date: string) => `${date}T12:00:00`;

it.each([
  ['Date2', '2021-12-08', ['WED', '8', '2021-12']],
  ['Date3', '2021-12-05', ['星期日', '2021-12-05', '宜', '吃瓜']],
  ['Date5', '2021-12-08', ['DECEMBER', '8']],
  ['Date6', '2021-12-08', ['DECEMBER', '8', '星期三']],
  ['Date7', '2022-02-01', [...'正月初一', '1', '星期二']],
  ['Date7', '2021-12-08', [...'拾壹月初五', '8', '星期三']],
  // The lunar calendar's data ends before this date.
  ['Date7', '2060-01-01', ['1', '星期四']],
  ['Date8', '2021-12-08', [...'星期三', '8']],
  ['Date9', '2021-02-08', ['2021', '08', 'MON', '02']],
  ['Date4', '2021-12-08', ['DECEMBER', '8']],
])('layout %s of %s', (dateType, date, texts) => {
  expect(textsOf({ dateType, date: day(date) })).toEqual(texts);
});

it('stores a date without a time zone, so that it is the same day abroad', () => {
  expect(dayText(new Date(2021, 11, 8, 23))).toBe(day('2021-12-08'));
});

it('keeps the characters of a column apart and inside the box', () => {
  const { texts, box } = layOutDate({ dateType: 'Date7', date: day('2021-12-08') });
  const column = texts.slice(0, 5);
  expect(new Set(column.map(({ x }) => x)).size).toBe(1);
  column.slice(1).forEach(({ y, size }, index) => expect(y - column[index].y).toBeGreaterThan(size));
  expect(column[0].y).toBeGreaterThan(15);
  expect(column[4].y).toBeLessThan(box.height - 15);
});

it('places texts relative to the edges of a picture with other proportions', () => {
  const { texts, box } = layOutDate({ dateType: 'Date6', picture: { width: 160, height: 260 } });
  expect(box).toEqual({ width: 160, height: 260 });
  const [month, number, weekday] = texts;
  expect([month.x, number.x, number.y, weekday.y]).toEqual([160 - 16, 80, 130, 260 - 36]);
});

it.each(['Date5', 'Date6', 'Date7', 'Date8'])('scales all texts of %s down over a small picture', (dateType) => {
  const [whole, half] = [200, 100].map((side) => layOutDate({ dateType, picture: { width: side, height: side } }));
  expect(half.box.width).toBeGreaterThan(100);
  expect(half.box.width).toBe(half.box.height);
  expect(half.texts.map(({ size }) => size)).toEqual(whole.texts.map(({ size }) => size));
});

it('shrinks long advice', () => {
  const advice = (taboo: string) => layOutDate({ dateType: 'Date3', taboo }).texts.at(-1)!;
  expect(advice('宜读书')).toMatchObject({ text: '读书', size: 18 });
  expect(advice('忌熬夜看手机')).toMatchObject({ text: '熬夜看手机', size: 57 / 5 });
  expect(advice('宜').text).toBe('');
});

it("shows today's date if the date is missing or invalid", () => {
  jest.useFakeTimers({ now: new Date(2024, 1, 29, 12) });
  expect(textsOf({ dateType: 'Date9' })).toEqual(textsOf({ dateType: 'Date9', date: 'spoilt' }));
  expect(textsOf({ dateType: 'Date9' })[1]).toBe('29');
});
