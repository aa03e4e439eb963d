import dayjs from 'dayjs';

import type { TalkSubject } from '@/api/events';
import { serviceTime } from '@/platform/clock';

const day = 86_400;

/**
 * Whole days until an event ends: 0 on the last one, less when it is over. Servers may tell its last day alone, or a
 * time in it. That is read as local time, and counted from the start of today.
 */
export function daysLeft(end: string, endsAt?: number): number {
  if (endsAt) return Math.floor((endsAt - 1 - serviceTime() / 1000) / day);
  return Math.trunc(dayjs(end).diff(dayjs(serviceTime()).startOf('day'), 'day', true)) || 0;
}

export const isOver = ({ end_time, ends_at }: TalkSubject) => daysLeft(end_time, ends_at) < 0;
