import dayjs from 'dayjs';

import { serviceTime } from '@/platform/clock';

/**
 * Whole days from the start of today to the end of an event, which is a day or a time in it, as local time:
 * 0 on the last day, less when it is over.
 */
export const daysLeft = (end: string) =>
  Math.trunc(dayjs(end).diff(dayjs(serviceTime()).startOf('day'), 'day', true)) || 0;

export const isOver = (end: string) => daysLeft(end) < 0;
