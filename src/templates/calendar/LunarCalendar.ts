/**
 * The Chinese calendar from 31 January 1900 to 22 January 2050: lunar dates and their names, solar terms, and
 * festivals.
 */
import dayjs from 'dayjs';

import { observanceOn } from './observances';

export interface LunarDateRecord {
  /** The lunar year, which begins in January or February. */
  year: number;
  /**
   * The number of the lunar month, from 1 to 12. A leap month has the number of the month before it. 0 means that the
   * calendar doesn't contain the date.
   */
  month: number;
  day: number;
  isLeap: boolean;
  /** Positions in the sexagenary cycle, whose names `cyclical` returns. */
  yearCyl: number;
  monCyl: number;
  dayCyl: number;
}

type AnyDate = Date | number | string | dayjs.Dayjs;

const firstYear = 1900;
const dayLength = 86_400_000;
const firstDay = Date.UTC(firstYear, 0, 31);

/**
 * One number per year, whose bits describe the months. Each row contains ten years, starting with 1900.
 *
 * The lowest four bits are the number of the leap month, or 0. The next twelve bits tell which months have 30 days
 * instead of 29, beginning with the first month in the highest bit. The bit above them tells whether the leap month has
 * 30 days.
 */
// prettier-ignore
const yearCodes = [
  0x04bd8, 0x04ae0, 0x0a570, 0x054d5, 0x0d260, 0x0d950, 0x16554, 0x056a0, 0x09ad0, 0x055d2,
  0x04ae0, 0x0a5b6, 0x0a4d0, 0x0d250, 0x1d255, 0x0b540, 0x0d6a0, 0x0ada2, 0x095b0, 0x14977,
  0x04970, 0x0a4b0, 0x0b4b5, 0x06a50, 0x06d40, 0x1ab54, 0x02b60, 0x09570, 0x052f2, 0x04970,
  0x06566, 0x0d4a0, 0x0ea50, 0x16a95, 0x05ad0, 0x02b60, 0x186e3, 0x092e0, 0x1c8d7, 0x0c950,
  0x0d4a0, 0x1d8a6, 0x0b550, 0x056a0, 0x1a5b4, 0x025d0, 0x092d0, 0x0d2b2, 0x0a950, 0x0b557,
  0x06ca0, 0x0b550, 0x15355, 0x04da0, 0x0a5b0, 0x14573, 0x052b0, 0x0a9a8, 0x0e950, 0x06aa0,
  0x0aea6, 0x0ab50, 0x04b60, 0x0aae4, 0x0a570, 0x05260, 0x0f263, 0x0d950, 0x05b57, 0x056a0,
  0x096d0, 0x04dd5, 0x04ad0, 0x0a4d0, 0x0d4d4, 0x0d250, 0x0d558, 0x0b540, 0x0b6a0, 0x195a6,
  0x095b0, 0x049b0, 0x0a974, 0x0a4b0, 0x0b27a, 0x06a50, 0x06d40, 0x0af46, 0x0ab60, 0x09570,
  0x04af5, 0x04970, 0x064b0, 0x074a3, 0x0ea50, 0x06b58, 0x05ac0, 0x0ab60, 0x096d5, 0x092e0,
  0x0c960, 0x0d954, 0x0d4a0, 0x0da50, 0x07552, 0x056a0, 0x0abb7, 0x025d0, 0x092d0, 0x0cab5,
  0x0a950, 0x0b4a0, 0x0baa4, 0x0ad50, 0x055d9, 0x04ba0, 0x0a5b0, 0x15176, 0x052b0, 0x0a930,
  0x07954, 0x06aa0, 0x0ad50, 0x05b52, 0x04b60, 0x0a6e6, 0x0a4e0, 0x0d260, 0x0ea65, 0x0d530,
  0x05aa0, 0x076a3, 0x096d0, 0x04afb, 0x04ad0, 0x0a4d0, 0x1d0b6, 0x0d250, 0x0d520, 0x0dd45,
  0x0b5a0, 0x056d0, 0x055b2, 0x049b0, 0x0a577, 0x0a4b0, 0x0aa50, 0x1b255, 0x06d20, 0x0ada0,
];

const stems = '甲乙丙丁戊己庚辛壬癸';
const branches = '子丑寅卯辰巳午未申酉戌亥';
const animals = '鼠牛虎兔龙蛇马羊猴鸡狗猪';
const monthNames = [' ', '正', '贰', '叁', '肆', '伍', '陆', '柒', '捌', '玖', '拾', '拾壹', '腊'];
// prettier-ignore
const dayNames = [
  ' ',
  '初一', '初二', '初三', '初四', '初五', '初六', '初七', '初八', '初九', '初十',
  '十一', '十二', '十三', '十四', '十五', '十六', '十七', '十八', '十九', '二十',
  '廿一', '廿二', '廿三', '廿四', '廿五', '廿六', '廿七', '廿八', '廿九', '三十',
];

/**
 * The 24 solar terms, two for each month from January. `start` is the beginning of the term in 1900, in days since the
 * start of that year in China. `year` is the number of days until the same term of the next year. The actual times
 * differ by up to a quarter of an hour, because of the gravity of the other planets. These values are chosen so that
 * each term begins on the correct day in every year up to 2050, even if it begins seconds before midnight.
 */
// prettier-ignore
const solarTerms: [name: string, start: number, year: number][] = [
  ['小寒', 5.093, 365.24286], ['大寒', 19.82, 365.24272], ['立春', 34.587, 365.24272], ['雨水', 49.413, 365.24272],
  ['惊蛰', 64.336, 365.24286], ['春分', 79.409, 365.24242], ['清明', 94.595, 365.24211], ['谷雨', 109.889, 365.24211],
  ['立夏', 125.346, 365.24176], ['小满', 140.879, 365.24194], ['芒种', 156.533, 365.24176], ['夏至', 172.259, 365.24138],
  ['小暑', 187.962, 365.24176], ['大暑', 203.688, 365.24167], ['立秋', 219.371, 365.24167], ['处暑', 234.973, 365.24176],
  ['白露', 250.478, 365.24176], ['秋分', 265.837, 365.24211], ['寒露', 281.098, 365.24219], ['霜降', 296.197, 365.24242],
  ['立冬', 311.197, 365.24242], ['小雪', 326.073, 365.24272], ['大雪', 340.879, 365.24272], ['冬至', 355.626, 365.24272],
];

const lunarDate: LunarDateRecord = { year: 0, month: 0, day: 0, isLeap: false, yearCyl: 0, monCyl: 0, dayCyl: 0 };

const codeOf = (year: number) => yearCodes[year - firstYear] ?? 0;

export const LunarCalendar = {
  /** Returns the lunar date. All calls change and return the same object, so read it before the next call. */
  lunar(date: AnyDate): LunarDateRecord {
    const asked = dayjs(date);
    let rest = (Date.UTC(asked.year(), asked.month(), asked.date()) - firstDay) / dayLength;
    const dayCyl = rest + 40;
    let year = firstYear;
    while (rest >= LunarCalendar.lYearDays(year) && codeOf(year)) rest -= LunarCalendar.lYearDays(year++);
    if (!(rest >= 0) || !codeOf(year)) {
      return Object.assign(lunarDate, { year: 0, month: 0, day: 0, isLeap: false, yearCyl: 0, monCyl: 0, dayCyl: 0 });
    }

    let month = 1;
    let isLeap = false;
    for (;;) {
      const length = isLeap ? LunarCalendar.leapDays(year) : LunarCalendar.monthDays(year, month);
      if (rest < length) break;
      rest -= length;
      isLeap = !isLeap && month === LunarCalendar.leapMonth(year);
      if (!isLeap) month++;
    }
    return Object.assign(lunarDate, {
      year,
      month,
      day: rest + 1,
      isLeap,
      yearCyl: year - 1864,
      monCyl: 14 + 12 * (year - firstYear) + month - 1,
      dayCyl,
    });
  },

  lYearDays(year: number): number {
    let days = LunarCalendar.leapDays(year);
    for (let month = 1; month <= 12; month++) days += LunarCalendar.monthDays(year, month);
    return days;
  },

  /** Returns the number of the month that has a leap month after it, or 0 if the year has no leap month. */
  leapMonth: (year: number): number => codeOf(year) & 0xf,

  leapDays(year: number): number {
    if (!LunarCalendar.leapMonth(year)) return 0;
    return codeOf(year) & 0x10000 ? 30 : 29;
  },

  monthDays: (year: number, month: number): number => (codeOf(year) & (0x10000 >> month) ? 30 : 29),

  /**
   * Returns the name of a lunar date, such as 腊月初八 or 闰肆月初一, or an empty string if the calendar doesn't contain the
   * date.
   */
  dayName(date: AnyDate): string {
    const { month, day, isLeap } = LunarCalendar.lunar(date);
    return month ? `${LunarCalendar.chnMonth(month, isLeap)}月${dayNames[day]}` : '';
  },

  chnDay: (day: number): string | undefined => dayNames[day],

  /** Returns the name of a lunar month, without the character 月 (month). */
  chnMonth: (month: number, isLeap = false): string | undefined =>
    isLeap ? `闰${monthNames[month]}` : monthNames[month],

  /** Returns the name of a position in the sexagenary cycle. */
  cyclical: (index: number): string => stems.charAt(index % 10) + branches.charAt(index % 12),

  getAnimal: (year: number): string => `${animals.charAt((year - 4) % 12)}年`,

  /** Returns a date in the sexagenary cycle, such as 庚子年 鼠年 戊寅月 丁卯日. */
  ganzhiDate({ year, month, yearCyl, monCyl, dayCyl }: LunarDateRecord): string {
    if (!month) return '';
    const { cyclical } = LunarCalendar;
    return `${cyclical(yearCyl)}年 ${LunarCalendar.getAnimal(year)} ${cyclical(monCyl)}月 ${cyclical(dayCyl)}日`;
  },

  /** Returns the first day of a lunar year, or undefined if the calendar doesn't contain the year. */
  getLunarFirstDay(year: number): Date | undefined {
    if (!codeOf(year)) return undefined;
    let days = 0;
    for (let earlier = firstYear; earlier < year; earlier++) days += LunarCalendar.lYearDays(earlier);
    return new Date(firstYear, 0, 31 + days);
  },

  /**
   * Returns the year in several eras, such as 佛历2564年 建国71年 庚子年【鼠年】. The eras of the two republics count Gregorian
   * years, all others lunar years.
   */
  sYear(date: AnyDate, { year, month, yearCyl }: LunarDateRecord): string {
    if (!month) return '';
    const common = dayjs(date).year();
    const [era, before] =
      common >= 1950
        ? ['建国', 1949]
        : common >= 1912
          ? ['民国', 1911]
          : year >= 1909
            ? ['宣统', 1908]
            : ['光绪', 1874];
    const count = (era === '建国' || era === '民国' ? common : year) - before;
    return `佛历${year + 544}年 ${era}${count === 1 ? '元' : count}年 ${LunarCalendar.cyclical(yearCyl)}年【${LunarCalendar.getAnimal(year)}】`;
  },

  /** Returns the day of the month on which a solar term begins in China. */
  sTerm(year: number, term: number): number {
    const [, start, length] = solarTerms[term];
    const days = start + (year - firstYear) * length;
    return new Date(Date.UTC(firstYear, 0, 1) + days * dayLength).getUTCDate();
  },

  /** Returns the solar term that begins on this day, or an empty string. */
  getSolarTerm(date: AnyDate): string {
    const asked = dayjs(date);
    const first = asked.month() * 2;
    const term = [first, first + 1].find((number) => LunarCalendar.sTerm(asked.year(), number) === asked.date());
    return term === undefined ? '' : solarTerms[term][0];
  },

  /**
   * Returns the festivals of a day, which is given as month and day with two digits each. Lunar festivals take
   * precedence over those of the Gregorian calendar.
   */
  getHoliday: observanceOn,

  /** Adds a leading zero to numbers below ten. */
  formatNumber: (number: number): string | number => (number < 10 ? `0${number}` : number),
};
