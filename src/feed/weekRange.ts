import dayjs from 'dayjs';

/** Monday to Sunday: "6月1日-6月7日". On a Sunday it is the week to come. */
export function weekRange(today: Date): string {
  const monday = dayjs(today).startOf('week').add(1, 'day');
  return [monday, monday.add(6, 'day')].map((day) => day.format('M月D日')).join('-');
}
