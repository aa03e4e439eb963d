/**
 * The Chinese calendar: lunar dates from 31 January 1900 to 22 January 2050, their names, the solar
 * terms and the festivals.
 */
import dayjs from 'dayjs';

import { observanceOn } from './observances';

export interface LunarDateRecord {
  /** The lunar year, which begins in January or February. */
  year: number;
  /** 1-12, for a leap month that of the month before it. 0: the calendar doesn't reach that day. */
  month: number;
  day: number;
  isLeap: boolean;
  /** Places in the cycle of sixty: `cyclical` names them. */
  yearCyl: number;
  monCyl: number;
  dayCyl: number;
}

type AnyDate = Date | number | string | dayjs.Dayjs;

const firstYear = 1900;
const dayLength = 86_400_000;
const firstDay = Date.UTC(firstYear, 0, 31);

/**
 * A number for each year. Its lowest four bits are the number of the leap month; the next twelve, from
 * the highest down, tell which months have 30 days; the highest tells it of the leap month.
 */
// prettier-ignore
const yearCodes = [
  0x04bd8, 0x04ae0, 0x0a570, 0x054d5, 0x0d260, 0x0d950, 0x16554, 0x056a0, 0x09ad0, 0x055d2, // 1900
  0x04ae0, 0x0a5b6, 0x0a4d0, 0x0d250, 0x1d255, 0x0b540, 0x0d6a0, 0x0ada2, 0x095b0, 0x14977, // 1910
  0x04970, 0x0a4b0, 0x0b4b5, 0x06a50, 0x06d40, 0x1ab54, 0x02b60, 0x09570, 0x052f2, 0x04970, // 1920
  0x06566, 0x0d4a0, 0x0ea50, 0x16a95, 0x05ad0, 0x02b60, 0x186e3, 0x092e0, 0x1c8d7, 0x0c950, // 1930
  0x0d4a0, 0x1d8a6, 0x0b550, 0x056a0, 0x1a5b4, 0x025d0, 0x092d0, 0x0d2b2, 0x0a950, 0x0b557, // 1940
  0x06ca0, 0x0b550, 0x15355, 0x04da0, 0x0a5b0, 0x14573, 0x052b0, 0x0a9a8, 0x0e950, 0x06aa0, // 1950
  0x0aea6, 0x0ab50, 0x04b60, 0x0aae4, 0x0a570, 0x05260, 0x0f263, 0x0d950, 0x05b57, 0x056a0, // 1960
  0x096d0, 0x04dd5, 0x04ad0, 0x0a4d0, 0x0d4d4, 0x0d250, 0x0d558, 0x0b540, 0x0b6a0, 0x195a6, // 1970
  0x095b0, 0x049b0, 0x0a974, 0x0a4b0, 0x0b27a, 0x06a50, 0x06d40, 0x0af46, 0x0ab60, 0x09570, // 1980
  0x04af5, 0x04970, 0x064b0, 0x074a3, 0x0ea50, 0x06b58, 0x05ac0, 0x0ab60, 0x096d5, 0x092e0, // 1990
  0x0c960, 0x0d954, 0x0d4a0, 0x0da50, 0x07552, 0x056a0, 0x0abb7, 0x025d0, 0x092d0, 0x0cab5, // 2000
  0x0a950, 0x0b4a0, 0x0baa4, 0x0ad50, 0x055d9, 0x04ba0, 0x0a5b0, 0x15176, 0x052b0, 0x0a930, // 2010
  0x07954, 0x06aa0, 0x0ad50, 0x05b52, 0x04b60, 0x0a6e6, 0x0a4e0, 0x0d260, 0x0ea65, 0x0d530, // 2020
  0x05aa0, 0x076a3, 0x096d0, 0x04afb, 0x04ad0, 0x0a4d0, 0x1d0b6, 0x0d250, 0x0d520, 0x0dd45, // 2030
  0x0b5a0, 0x056d0, 0x055b2, 0x049b0, 0x0a577, 0x0a4b0, 0x0aa50, 0x1b255, 0x06d20, 0x0ada0, // 2040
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

/** Two in each month, from January on. */
// prettier-ignore
const solarTerms = [
  '小寒', '大寒', '立春', '雨水', '惊蛰', '春分', '清明', '谷雨', '立夏', '小满', '芒种', '夏至',
  '小暑', '大暑', '立秋', '处暑', '白露', '秋分', '寒露', '霜降', '立冬', '小雪', '大雪', '冬至',
];

const lunarDate: LunarDateRecord = { year: 0, month: 0, day: 0, isLeap: false, yearCyl: 0, monCyl: 0, dayCyl: 0 };

const codeOf = (year: number) => yearCodes[year - firstYear] ?? 0;

/** Where the sun stands on its yearly way, in degrees from the point of spring. Good to a quarter of an hour. */
function sunAt(time: number): number {
  const centuries = (time - Date.UTC(2000, 0, 1, 12)) / (36525 * dayLength);
  const sine = (degrees: number) => Math.sin((degrees * Math.PI) / 180);
  const round = 357.52911 + 35999.05029 * centuries;
  return (
    280.46646 +
    36000.76983 * centuries +
    (1.914602 - 0.004817 * centuries) * sine(round) +
    0.019993 * sine(2 * round) +
    0.000289 * sine(3 * round) -
    0.00569 -
    0.00478 * sine(125.04 - 1934.136 * centuries)
  );
}

export const LunarCalendar = {
  /** All calls fill and return the same record: read it before the next one. */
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

  /** 0 when the year has none. */
  leapMonth: (year: number): number => codeOf(year) & 0xf,

  leapDays(year: number): number {
    if (!LunarCalendar.leapMonth(year)) return 0;
    return codeOf(year) & 0x10000 ? 30 : 29;
  },

  monthDays: (year: number, month: number): number => (codeOf(year) & (0x10000 >> month) ? 30 : 29),

  /** 腊月初八, 闰肆月初一; "" for a day that the calendar doesn't reach. */
  dayName(date: AnyDate): string {
    const { month, day, isLeap } = LunarCalendar.lunar(date);
    return month ? `${LunarCalendar.chnMonth(month, isLeap)}月${dayNames[day]}` : '';
  },

  chnDay: (day: number): string | undefined => dayNames[day],

  /** Without "月". */
  chnMonth: (month: number, isLeap = false): string | undefined =>
    isLeap ? `闰${monthNames[month]}` : monthNames[month],

  /** The name of a place in the cycle of sixty. */
  cyclical: (place: number): string => stems.charAt(place % 10) + branches.charAt(place % 12),

  getAnimal: (year: number): string => `${animals.charAt((year - 4) % 12)}年`,

  /** 庚子年 鼠年 戊寅月 丁卯日 */
  ganzhiDate({ year, month, yearCyl, monCyl, dayCyl }: LunarDateRecord): string {
    if (!month) return '';
    const { cyclical } = LunarCalendar;
    return `${cyclical(yearCyl)}年 ${LunarCalendar.getAnimal(year)} ${cyclical(monCyl)}月 ${cyclical(dayCyl)}日`;
  },

  /** The day on which the lunar year begins. */
  getLunarFirstDay(year: number): Date | undefined {
    if (!codeOf(year)) return undefined;
    let days = 0;
    for (let earlier = firstYear; earlier < year; earlier++) days += LunarCalendar.lYearDays(earlier);
    return new Date(firstYear, 0, 31 + days);
  },

  /** 佛历2564年 建国71年 庚子年【鼠年】: the republics count common years, the others lunar ones. */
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

  /** The day of the month, in China, on which a solar term falls. */
  sTerm(year: number, term: number): number {
    let time = Date.UTC(year, 0, 6) + term * 15.2184 * dayLength;
    for (let round = 0; round < 4; round++) {
      const ahead = sunAt(time) - (285 + 15 * term);
      time -= (ahead - 360 * Math.round(ahead / 360)) * 1.01456 * dayLength;
    }
    return new Date(time + dayLength / 3).getUTCDate();
  },

  /** The solar term that begins on this day, or "". */
  getSolarTerm(date: AnyDate): string {
    const asked = dayjs(date);
    const first = asked.month() * 2;
    const term = [first, first + 1].find((number) => LunarCalendar.sTerm(asked.year(), number) === asked.date());
    return term === undefined ? '' : solarTerms[term];
  },

  /** By month and day with two digits each: lunar days first, then those of the common calendar. */
  getHoliday: observanceOn,

  /** Two digits for numbers below ten. */
  formatNumber: (number: number): string | number => (number < 10 ? `0${number}` : number),
};
