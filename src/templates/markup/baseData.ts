/** What markup shows of the day, the weather, the picture's colours and the user. */
import type { FontRecord } from '@/api/fonts';
import { plainFileName } from '@/platform/fileNames';
import { owner } from '@/services/Config';
import { Constants } from '@/services/Constants';
import { Fonts } from '@/services/Fonts';

import { entryOf } from '../plainRecords';
import { textOfValue } from './encoding';
import { fillPlaceholders } from './placeholders';

/** The day in the forms that templates ask for. An editor takes it once, when its canvas opens. */
export interface BaseData {
  /** Day of the month. */
  day?: number;
  /** "SUN" to "SAT". */
  weekDay?: string;
  weekDayFull?: string;
  /** "星期五" and "周五". */
  weekDayCN?: string;
  weekDayCN2?: string;
  weekDayCN2WithYearMonthDay?: string;
  /** 2024-03-08, 2024-03, 2024年03月08日, 二零二四年三月八日, 03/08, 2024.03.08 */
  date1?: string;
  date2?: string;
  date3?: string;
  date4?: string;
  date5?: string;
  date6?: string;
  year?: number;
  lunarDate?: string;
  /** Year, animal, month and day of the cycle, separated by blanks. */
  lunarFullDate?: string;
  month?: string;
  monthShort?: string;
  monthUpper?: string;
  monthShortUpper?: string;
  dominantColor?: string;
  dominantColorVibrant?: string;
  dominantColorMuted?: string;
}

export interface Weather {
  /** Temperature. */
  tmp?: string | number;
  cond_txt?: string;
}

export type Placeholders = Record<string, unknown>;

// prettier-ignore
const takenAsTheyAre = [
  'weekDay', 'weekDayFull', 'weekDayCN', 'weekDayCN2', 'weekDayCN2WithYearMonthDay',
  'date1', 'date2', 'date3', 'date4', 'date5', 'date6', 'year', 'lunarDate', 'lunarFullDate',
  'monthUpper', 'monthShortUpper', 'month', 'monthShort',
  'dominantColor', 'dominantColorVibrant', 'dominantColorMuted',
] as const satisfies readonly (keyof BaseData)[];

export const weatherPlaceholders = (weather?: Weather | null): Placeholders => ({
  temperature: weather ? weather.tmp : '--',
  weather: weather?.cond_txt ?? '',
});

/** An absent value gives an empty text. */
export function basePlaceholders(base: BaseData, weather?: Weather | null): Placeholders {
  const { day = '', lunarFullDate = '' } = base;
  const twoDigits = day === '' ? '' : String(day).padStart(2, '0');
  return {
    ...Object.fromEntries(takenAsTheyAre.map((name) => [name, base[name] ?? ''])),
    day: twoDigits,
    day1: twoDigits.charAt(0),
    day2: day,
    dayNoZero: day,
    lunarYear: lunarFullDate.split(' ').slice(0, 2).join(' '),
    username: owner().username ?? '',
    userAvatar: User.avatar || Constants.defaultUserAvatar,
    ...weatherPlaceholders(weather),
  };
}

/** Fills these placeholders in a text; other values come back as they are. */
export function replaceBaseData(value: unknown, placeholders: Placeholders): unknown {
  if (typeof value !== 'string') return value;
  return fillPlaceholders(value, (name) => {
    const found = entryOf(placeholders, name);
    return found === undefined ? undefined : textOfValue(found);
  });
}

/** A key of the built-in fonts, or a font that was loaded. Nothing is the default font. */
export type FontValue = string | FontRecord | undefined;

export function fontPlaceholders(key: string, value: FontValue): Placeholders {
  const font: FontRecord = Fonts.getFont((typeof value === 'object' && !value.family ? '' : value) || 'default');
  const { family = '', fontWeight, lineHeightScale } = font;
  const file = plainFileName(font.file);
  const isBold = fontWeight === 'bold';
  return {
    fontScale: lineHeightScale || 1,
    lineHeightScale: lineHeightScale || 1,
    fontWeight: isBold ? 'bold' : 'normal',
    fontFile: file && !file.startsWith(family) ? `${Constants.cachePath}/fonts/${file}` : `${family}.ttf`,
    [key]: family,
  };
}
