import dayjs from 'dayjs';

import type { TalkSubject } from '@/api/events';
import { serviceTime } from '@/platform/clock';

const day = 86_400;

/**
 * Returns the number of whole days until an event ends: 0 on its last day, and a negative number after its end. Some
 * servers only send the last day, or a time on that day. It is interpreted as local time and compared with the start of
 * today.
 */
export function daysLeft(end: string, endsAt?: number): number {
  if (endsAt) return Math.floor((endsAt - 1 - serviceTime() / 1000) / day);
  return Math.trunc(dayjs(end).diff(dayjs(serviceTime()).startOf('day'), 'day', true)) || 0;
}

export const isOver = ({ end_time, ends_at }: TalkSubject) => daysLeft(end_time, ends_at) < 0;
