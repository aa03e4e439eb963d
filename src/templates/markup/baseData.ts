/** The placeholders that all markup can use: day, weather, the photo's colours, and the user. */
import type { FontRecord } from '@/api/fonts';
import { plainFileName } from '@/platform/fileNames';
import { owner } from '@/services/Config';
import { Constants } from '@/services/Constants';
import { Fonts } from '@/services/Fonts';

import { entryOf } from '../plainRecords';
import { textOfValue } from './encoding';
import { fillPlaceholders } from './placeholders';

/** The day in all formats that templates use. An editor determines it once, when its canvas opens. */
export interface BaseData {
  /** The day of the month. */
  day?: number;
  /** The abbreviated weekday, from "SUN" to "SAT". */
  weekDay?: string;
  weekDayFull?: string;
  /** The weekday in two forms: "星期五" and "周五". */
  weekDayCN?: string;
  weekDayCN2?: string;
  weekDayCN2WithYearMonthDay?: string;
  /** The formats of `date1` to `date6`: 2024-03-08, 2024-03, 2024年03月08日, 二零二四年三月八日, 03/08, 2024.03.08 */
  date1?: string;
  date2?: string;
  date3?: string;
  date4?: string;
  date5?: string;
  date6?: string;
  year?: number;
  lunarDate?: string;
  /** Year, zodiac animal, month and day in the Chinese sexagenary cycle, separated by spaces. */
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
  /** The temperature in degrees Celsius. */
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

/** Returns the values of all placeholders. Missing values become empty strings. */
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

/** Fills in these placeholders in a string. Values of other types are returned unchanged. */
export function replaceBaseData(value: unknown, placeholders: Placeholders): unknown {
  if (typeof value !== 'string') return value;
  return fillPlaceholders(value, (name) => {
    const found = entryOf(placeholders, name);
    return found === undefined ? undefined : textOfValue(found);
  });
}

/** The key of a font that is bundled with the app, or a loaded font. Undefined means the default font. */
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
