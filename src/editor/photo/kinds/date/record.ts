import dayjs from 'dayjs';

import type { ComponentRecord } from '../../../component';
import type { ImageRecord } from '../image/record';

/** A day, in one of several layouts. */
export interface DateRecord extends ComponentRecord {
  type: 'date';
  /** A key of the layouts. */
  dateType?: string;
  data: ComponentRecord['data'] & {
    /** Today when absent. */
    date?: string;
    /** What the almanac says of the day. */
    taboo?: string;
  };
}

export const defaultTaboo = '宜吃瓜';

/** Drawn without a picture, so their elements don't tell their size. */
const boxes: Record<string, DateRecord['viewbox']> = {
  Date2: { width: 90, height: 130 },
  Date3: { width: 90, height: 90 },
};

/** A day as records have it. It has no time zone, so that it is the same one wherever the picture is opened. */
export const dayText = (day: Date) => dayjs(day).format('YYYY-MM-DDT12:00:00');

/** Today, as the element of that name shows it. */
export function createDate(name: string, { data, ...picture }: ImageRecord): DateRecord {
  const dateType = name.replace('日期', 'Date').replace('打卡族', 'Date');
  return {
    ...picture,
    name,
    type: 'date',
    dateType,
    viewbox: boxes[dateType] ?? picture.viewbox,
    data: { ...data, date: dayText(new Date()), ...(dateType === 'Date3' && { taboo: defaultTaboo }) },
    style: { ...picture.style, color: '#fff' },
  };
}
