/*
 * Checks the words that the date stamps write for fixed days.
 */
import { lunarDate, weekday } from './dateStamps';

/**
 * A time without an offset is read as local time, whereas a bare date would mean midnight UTC,
 * which is the day before in western time zones.
 */
const wordsOn = (write: typeof lunarDate, day: string) => write(new Date(`${day}T12:00`)).texts.map(({ text }) => text);

test.each([
  ['2020-01-25', ['初一', '正月']],
  ['2020-05-23', ['初一', '闰肆月']],
  ['2020-12-15', ['初一', '拾壹月']],
])('the lunar date of %s', (day, words) => expect(wordsOn(lunarDate, day)).toEqual(words));

test('the weekday is above the day, the year and the month', () => {
  expect(wordsOn(weekday, '2020-06-05')).toEqual(['FRI', '5', '2020.6']);
});
