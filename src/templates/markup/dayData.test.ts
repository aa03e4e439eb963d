/*
 * Checks the formatted day texts against fixed dates: numerals around the tens, the names of lunar
 * days, and empty lunar texts for 2060.
 */
import { dayDataOf } from './dayData';

it.each([
  [
    new Date(2024, 2, 8),
    {
      date1: '2024-03-08',
      date4: '二零二四年三月八日',
      weekDayCN: '星期五',
      lunarDate: '正月廿八',
      monthUpper: 'MARCH',
      day: 8,
    },
  ],
  [new Date(2022, 11, 20), { date4: '二零二二年十二月二十日', weekDay: 'TUE', lunarDate: '拾壹月廿七' }],
  [new Date(2028, 5, 23), { lunarDate: '闰伍月初一' }],
  [new Date(2023, 9, 31), { date4: '二零二三年十月三十一日', weekDayCN2WithYearMonthDay: '周二 2023/10/31' }],
  // This date is after the end of the lunar calendar's data.
  [new Date(2060, 0, 10), { date4: '二零六零年一月十日', lunarDate: '', lunarFullDate: '' }],
])('writes %s', (date, written) => {
  // Only the listed fields are compared, so a row can leave out the other formats.
  expect(dayDataOf(date)).toMatchObject(written);
});
