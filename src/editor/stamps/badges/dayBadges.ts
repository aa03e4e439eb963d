/** The drawings of badges that show the date. Lengths are in units of each badge's `box`. */
import dayjs from 'dayjs';

import { type PlacedText, type Writing } from '@/editor/photo/kinds/PlacedTexts';
import { charactersOf } from '@/services/characters';
import { LunarCalendar } from '@/templates/calendar/LunarCalendar';

import type { Size } from '../../component';
import type { AlmanacLine } from '../almanac';

export interface DrawnBadge extends Writing {
  box: Size;
}

/** The font of dates and almanac lines, which imitates brush lettering. */
export const brush = { fontFamily: 'Ma Shan Zheng' };
const bold = { fontWeight: 'bold' } as const;

const usualLine: AlmanacLine = { type: 0, content: '浪荡' };

export interface BadgeDay {
  day: Date;
  taboo?: AlmanacLine;
}

/** Returns a line of the almanac: 宜 or 忌 on a coloured box, and the text beside it. */
function advice({ type, content }: AlmanacLine, y: number, size: number): Writing {
  const words: PlacedText = { text: content, x: 17, y, size, anchor: 'start', lettering: brush };
  return {
    texts: [{ text: type === 0 ? '宜' : '忌', x: 6, y, size: 8.6, isOnBox: true, lettering: brush }, words],
    boxes: [[0, y - 6, 12, 12]],
  };
}

const widthOf = ({ content }: AlmanacLine, size: number) => 18 + size * Math.max(charactersOf(content).length, 2);

const almanacPage =
  (ruleLength: number) =>
  ({ day, taboo = usualLine }: BadgeDay): DrawnBadge => {
    const { texts, boxes } = advice(taboo, 41, 18);
    return {
      box: { width: Math.max(widthOf(taboo, 18), 52), height: 52 },
      texts: [
        { text: `星期${'日一二三四五六'[day.getDay()]}`, x: 0, y: 6, size: 9, anchor: 'start', lettering: bold },
        { text: dayjs(day).format('YYYY-M-D'), x: 0, y: 18, size: 8, anchor: 'start' },
        ...texts,
      ],
      rules: [[0, 27, ruleLength, 27]],
      boxes,
    };
  };

export const dayBadges = {
  B1: almanacPage(49),
  B2: almanacPage(42),

  B3: ({ taboo = usualLine }) => ({ box: { width: widthOf(taboo, 15), height: 20 }, ...advice(taboo, 10, 15) }),

  /** The lunar date. Names of months have up to three characters. */
  B4({ day }) {
    const date = LunarCalendar.dayName(day);
    const [year, animal] = LunarCalendar.ganzhiDate(LunarCalendar.lunar(day)).split(' ');
    const width = Math.max(66, 15 * date.length + 1);
    return {
      box: { width, height: 38 },
      texts: [
        { text: date, x: width / 2, y: 9, size: 15, lettering: brush },
        { text: `${year} ${animal ?? ''}`, x: width / 2, y: 31, size: 8.5 },
      ],
      rules: [[2, 21.5, width - 2, 21.5]],
    };
  },

  B5: ({ day }) => ({
    box: { width: 48, height: 81 },
    texts: [
      { text: dayjs(day).locale('en').format('ddd').toUpperCase(), x: 24, y: 7, size: 12, lettering: bold },
      { text: dayjs(day).format('DD'), x: 24, y: 39, size: 38, lettering: bold },
      { text: dayjs(day).format('YYYY-M'), x: 24, y: 73, size: 11, lettering: bold },
    ],
    rules: [
      [0, 17, 48, 17],
      [0, 62, 48, 62],
    ],
  }),
} satisfies Record<string, (day: BadgeDay) => DrawnBadge>;
