import { LunarCalendar } from './LunarCalendar';

const { lunar } = LunarCalendar;

test.each([
  ['1900-01-31', { year: 1900, month: 1, day: 1, yearCyl: 36, monCyl: 14, dayCyl: 40 }],
  ['2000-01-01', { year: 1999, month: 11, day: 25 }],
  ['2020-01-24', { year: 2019, month: 12, day: 30 }],
  ['2020-01-25', { year: 2020, month: 1, day: 1 }],
  ['2020-05-22', { month: 4, day: 30, isLeap: false }],
  ['2020-05-23', { month: 4, day: 1, isLeap: true }],
  ['2020-06-20', { month: 4, day: 29, isLeap: true }],
  ['2020-06-21', { month: 5, day: 1, isLeap: false }],
  ['2023-03-22', { month: 2, day: 1, isLeap: true }],
  ['2033-08-25', { month: 8, day: 1, isLeap: false }],
  ['2033-12-22', { month: 11, day: 1, isLeap: true }],
  ['2050-01-22', { year: 2049, month: 12, day: 29 }],
])('converts %s to the correct lunar date', (date, expected) => {
  expect(lunar(date)).toMatchObject(expected);
});

test('uses the local date of the device, at any hour', () => {
  expect(lunar(new Date(2020, 0, 25, 0, 0))).toMatchObject({ month: 1, day: 1 });
  expect(lunar(new Date(2020, 0, 25, 23, 59))).toMatchObject({ month: 1, day: 1 });
});

test.each(['1900-01-30', '2050-01-23', 'no date'])(
  'returns empty names for %s, which is outside the calendar',
  (date) => {
    const { month, day } = lunar(date);
    expect([LunarCalendar.chnMonth(month), LunarCalendar.chnDay(day), LunarCalendar.ganzhiDate(lunar(date))]).toEqual([
      ' ',
      ' ',
      '',
    ]);
  },
);

test.each([
  [1933, 5, 30],
  [1954, 0, 0],
  [1956, 0, 0],
  [1978, 0, 0],
  [1996, 0, 0],
  [2020, 4, 29],
  [2033, 11, 29],
])('returns for %i the leap month %i with %i days', (year, month, days) => {
  expect([LunarCalendar.leapMonth(year), LunarCalendar.leapDays(year)]).toEqual([month, days]);
});

test.each([
  ['1900-01-31', '庚子年 鼠年 戊寅月 甲辰日'],
  ['2020-01-25', '庚子年 鼠年 戊寅月 丁卯日'],
  ['2020-05-23', '庚子年 鼠年 辛巳月 丙寅日'],
])('returns the names of %s in the sexagenary cycle', (date, names) => {
  expect(LunarCalendar.ganzhiDate(lunar(date))).toBe(names);
});

test.each([
  ['1909-01-21', '佛历2452年 光绪34年 戊申年【猴年】'],
  ['1909-01-22', '佛历2453年 宣统元年 己酉年【鸡年】'],
  ['1912-01-01', '佛历2455年 民国元年 辛亥年【猪年】'],
  ['1949-06-01', '佛历2493年 民国38年 己丑年【牛年】'],
  ['1950-01-01', '佛历2493年 建国元年 己丑年【牛年】'],
  ['2020-02-03', '佛历2564年 建国71年 庚子年【鼠年】'],
])('names the year of %s in all eras', (date, line) => {
  expect(LunarCalendar.sYear(date, lunar(date))).toBe(line);
});

test.each([
  [1899, undefined],
  [1900, '1900-01-31'],
  [1920, '1920-02-20'],
  [2020, '2020-01-25'],
  [2050, undefined],
])('the lunar year %i begins on %s', (year, day) => {
  expect(LunarCalendar.getLunarFirstDay(year)?.toLocaleDateString('sv')).toBe(day);
});

test.each([
  ['2020-02-04', '立春'],
  ['2020-02-05', ''],
  ['2020-12-21', '冬至'],
  ['2021-02-03', '立春'],
  ['2024-04-04', '清明'],
  ['2026-01-20', '大寒'],
  // Solar terms that begin minutes or seconds from midnight in China.
  ['1917-12-08', '大雪'],
  ['1923-02-19', '雨水'],
  ['1950-04-20', '谷雨'],
  ['1951-12-23', '冬至'],
  ['1979-01-20', '大寒'],
  ['2014-03-06', '惊蛰'],
  ['2016-07-07', '小暑'],
  ['2045-07-07', '小暑'],
  ['2047-03-06', '惊蛰'],
])('returns for %s the solar term "%s"', (date, term) => {
  expect(LunarCalendar.getSolarTerm(date)).toBe(term);
});

test.each([
  ['0504', '青年节'],
  ['0101', expect.stringContaining('春节')],
  ['0100', expect.stringContaining('除夕')],
  ['0815', expect.stringContaining('中秋节')],
  ['0102', undefined],
  ['1230', undefined],
])('returns for the day %s the festival %s', (key, name) => {
  expect(LunarCalendar.getHoliday(key)).toEqual(name);
});
