/** Converts a date into all formats that templates use. */
import dayjs from 'dayjs';

import { LunarCalendar } from '@/templates/calendar/LunarCalendar';

import type { BaseData } from './baseData';

/**
 * Each character's index is the digit it stands for, so the order must not change.
 */
const digits = '零一二三四五六七八九';

/** Writes a number digit by digit: 2024 becomes 二零二四. */
const digitByDigit = (number: number) => String(number).replace(/\d/g, (digit) => digits[Number(digit)]);

/** Writes a number up to 99 in words: 28 becomes 二十八, and 10 becomes 十. */
function counted(number: number): string {
  const [tens, ones] = [Math.floor(number / 10), number % 10];
  // A single ten is written without 一, and a zero in the ones is left out: 12 becomes 十二, 20
  // becomes 二十, 31 becomes 三十一. For 0 the result is empty.
  return (tens > 1 ? digits[tens] : '') + (tens > 0 ? '十' : '') + (ones > 0 ? digits[ones] : '');
}

export function dayDataOf(date: Date): BaseData {
  // The fixed locale keeps `ddd`, `dddd`, `MMM` and `MMMM` in English, whatever the global dayjs
  // locale is.
  const day = dayjs(date).locale('en');
  // `day()` counts from 0 for Sunday, so the string begins with 日; a Friday gives 5 and thus 五.
  const weekday = '日一二三四五六'[day.day()];
  const month = day.format('MMMM');
  const monthShort = day.format('MMM');
  return {
    day: day.date(),
    weekDay: day.format('ddd').toUpperCase(),
    weekDayFull: day.format('dddd'),
    weekDayCN: `星期${weekday}`,
    weekDayCN2: `周${weekday}`,
    weekDayCN2WithYearMonthDay: `周${weekday} ${day.format('YYYY/MM/DD')}`,
    date1: day.format('YYYY-MM-DD'),
    date2: day.format('YYYY-MM'),
    date3: day.format('YYYY年MM月DD日'),
    date4: `${digitByDigit(day.year())}年${counted(day.month() + 1)}月${counted(day.date())}日`,
    date5: day.format('MM/DD'),
    date6: day.format('YYYY.MM.DD'),
    year: day.year(),
    lunarDate: LunarCalendar.dayName(day),
    lunarFullDate: LunarCalendar.ganzhiDate(LunarCalendar.lunar(day)),
    month,
    monthShort,
    monthUpper: month.toUpperCase(),
    monthShortUpper: monthShort.toUpperCase(),
  };
}
