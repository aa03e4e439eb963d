/**
 * The layouts of date components: which texts each shows, and where. Lengths are in units of the component's `viewbox`.
 */
import dayjs, { type Dayjs } from 'dayjs';

import { charactersOf } from '@/services/characters';
import { LunarCalendar } from '@/templates/calendar/LunarCalendar';

import type { Size } from '../../../component';
import { column, type Writing } from '../PlacedTexts';
import { defaultTaboo } from './record';

interface DateLayout {
  /** The date is drawn over the element's picture. */
  hasPicture?: boolean;
  /**
   * The size of the layout. With a picture, the smallest size of the picture at which the texts fit: over a smaller
   * picture, the texts are scaled down.
   */
  box: Size;
  draw: (day: Dayjs, taboo: string, picture: Size) => Writing;
}

const english = (day: Dayjs, form: string) => day.locale('en').format(form).toUpperCase();
const weekday = (day: Dayjs) => `星期${'日一二三四五六'[day.day()]}`;

/** The font size at which a text fits into `room`, at most `size`. A Chinese character is as wide as it is high. */
const fitted = (text: string, size: number, room: number) =>
  Math.min(size, room / Math.max(charactersOf(text).length, 1));

const DateLayouts: Record<string, DateLayout> = {
  Date2: {
    box: { width: 90, height: 130 },
    draw: (day) => ({
      texts: [
        { text: english(day, 'ddd'), x: 45, y: 17, size: 18 },
        { text: day.format('D'), x: 45, y: 65, size: 60 },
        { text: day.format('YYYY-MM'), x: 45, y: 113, size: 18 },
      ],
      rules: [
        [13, 30, 77, 30],
        [13, 100, 77, 100],
      ],
    }),
  },

  Date3: {
    box: { width: 90, height: 90 },
    draw(day, taboo) {
      const [mark = '', ...rest] = charactersOf(taboo);
      const advice = rest.join('');
      return {
        texts: [
          { text: weekday(day), x: 5, y: 17, size: 14, anchor: 'start' },
          { text: day.format('YYYY-MM-DD'), x: 5, y: 37, size: 14, anchor: 'start' },
          { text: mark, x: 14, y: 69, size: 12, isOnBox: true },
          { text: advice, x: 28, y: 69, size: fitted(advice, 18, 57), anchor: 'start' },
        ],
        rules: [[5, 50, 85, 50]],
        boxes: [[5, 60, 18, 18]],
      };
    },
  },

  Date5: {
    hasPicture: true,
    box: { width: 130, height: 185 },
    draw: (day, _, { width, height }) => ({
      texts: [
        { text: english(day, 'MMMM'), x: width / 2, y: 38, size: 20 },
        { text: day.format('D'), x: width / 2, y: height / 2 + 3, size: 100, stretch: 1.25 },
      ],
    }),
  },

  Date6: {
    hasPicture: true,
    box: { width: 155, height: 180 },
    draw: (day, _, { width, height }) => ({
      texts: [
        { text: english(day, 'MMMM'), x: width - 16, y: 36, size: 22, anchor: 'end' },
        { text: day.format('D'), x: width / 2, y: height / 2, size: 100, stretch: 1.1 },
        { text: weekday(day), x: 16, y: height - 36, size: 22, anchor: 'start' },
      ],
    }),
  },

  Date7: {
    hasPicture: true,
    box: { width: 180, height: 180 },
    draw: (day, _, { width, height }) => ({
      texts: [
        ...column(LunarCalendar.dayName(day), width - 29, 100, 26, 31),
        { text: day.format('D'), x: 80, y: 82, size: 100, stretch: 1.2 },
        { text: weekday(day), x: 80, y: height - 36, size: 26 },
      ],
    }),
  },

  Date8: {
    hasPicture: true,
    box: { width: 175, height: 130 },
    draw: (day, _, { width }) => ({
      texts: [
        ...column(weekday(day), 36, 65, 26, 31),
        { text: day.format('D'), x: width - 74, y: 65, size: 92, stretch: 1.1 },
      ],
    }),
  },

  Date9: {
    box: { width: 125, height: 70 },
    draw: (day) => ({
      texts: [
        { text: day.format('YYYY'), x: 13, y: 35, size: 20, turn: 90 },
        { text: day.format('DD'), x: 47, y: 26, size: 20 },
        { text: english(day, 'ddd'), x: 104, y: 21, size: 10 },
        { text: day.format('MM'), x: 104, y: 48, size: 33 },
      ],
      rules: [[50, 60, 89, 21]],
    }),
  },
};

interface Given {
  dateType?: string;
  date?: string;
  taboo?: string;
  /** The size of the element's picture, in units of the `viewbox`. */
  picture?: Size;
}

/** The size of most elements' pictures. */
export const usualPicture: Size = { width: 200, height: 200 };

/** Lays out a date. Documents from other sources may contain an unknown layout, which is replaced by Date5. */
export function layOutDate({ dateType = '', date, taboo = defaultTaboo, picture = usualPicture }: Given) {
  const { draw, box, hasPicture } = DateLayouts[dateType] ?? DateLayouts.Date5;
  const part = Math.max(box.width / picture.width, box.height / picture.height, 1);
  const room = hasPicture ? { width: picture.width * part, height: picture.height * part } : box;
  const day = dayjs(date || undefined);
  return { hasPicture, box: room, ...draw(day.isValid() ? day : dayjs(), taboo, room) };
}
