import dayjs from 'dayjs';

import { serviceTime } from '@/platform/clock';

/** Formats a time in Unix seconds by its age: minutes or hours during the first day, then the date. */
export function getPostDate(seconds: number): string {
  const time = dayjs.unix(seconds);
  const now = dayjs(serviceTime());
  const age = Math.floor(now.valueOf() / 1000) - seconds;
  if (age < 60) return '刚刚';
  if (age < 3600) return `${Math.trunc(age / 60)}分钟以前`;
  if (time.isSame(now.subtract(1, 'day'), 'day')) return '昨天';
  if (age < 86400) return `${Math.trunc(age / 3600)}小时以前`;
  return time.format(age < 31536000 ? 'MM月DD日' : 'YYYY年MM月DD日');
}

export function formatDate(date: Date): string {
  return dayjs(date).format('YYYY-MM-DD');
}

/** Formats a duration as hours, minutes and seconds without leading zeros: 3725 gives "1:2:5". */
export function getTimeBySeconds(seconds: number): string {
  return [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60), seconds % 60].join(':');
}

/** Formats the length of a video or a piece of music: 75 seconds give "01:15", and 3725 seconds "1:02:05". */
export function formatDuration(seconds: number): string {
  const whole = Math.floor(seconds);
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  const hours = Math.floor(whole / 3600);
  const rest = `${twoDigits(Math.floor(whole / 60) % 60)}:${twoDigits(whole % 60)}`;
  return hours > 0 ? `${hours}:${rest}` : rest;
}
