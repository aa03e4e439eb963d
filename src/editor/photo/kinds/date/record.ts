import dayjs from 'dayjs';

import type { ComponentRecord } from '../../../component';
import type { ImageRecord } from '../image/record';

/** A date, in one of several layouts. */
export interface DateRecord extends ComponentRecord {
  type: 'date';
  /** The layout, a key of `DateLayouts`. */
  dateType?: string;
  data: ComponentRecord['data'] & {
    /** The date that is shown; today if undefined. */
    date?: string;
    /** The advice of the traditional almanac for this day, such as 宜吃瓜. */
    taboo?: string;
  };
}

export const defaultTaboo = '宜吃瓜';

/** The sizes of layouts without a picture. Their elements have no size of their own. */
const boxes: Record<string, DateRecord['viewbox']> = {
  Date2: { width: 90, height: 130 },
  Date3: { width: 90, height: 90 },
};

/**
 * The date in the format of `DateRecord`. It has no time zone, so it is the same day wherever the document is opened.
 */
export const dayText = (day: Date) => dayjs(day).format('YYYY-MM-DDT12:00:00');

/** Creates a component with today's date. The element's name determines the layout. */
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
