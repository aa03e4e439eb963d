/** The date in an ornamental frame, which has the same colour as the text. */
import type { ComponentDefinition } from '@/api/catalogue';

import { font, textColor } from './controls';
import { dateFont, input, string } from './dates';

/**
 * Puts the texts after the picture, so they are drawn over it, and gives both the same colour. The
 * texts must be positioned absolutely, or they would start below the picture and be cut off. The
 * picture name and the height are inserted at once, whereas `{font}` and `{color}` stay in the
 * markup until the element is drawn.
 */
const frame = (picture: string, height: number, texts: string) => `
  <touchable>
    <div style="width:200;height:${height};overflow:hidden;font-family:'{font}';color:{color}">
      <img src="${picture}" width="200" height="${height}" resize-mode="contain" tint-color="{color}" pan-zoom="false">
      ${texts}
    </div>
  </touchable>`;

const day = string('{day2}');
const weekDay = string('{weekDayCN}');
/**
 * Has to be spread first, so that an element can replace an entry, as Date8 does with its
 * `viewbox`.
 */
const common = { preview: 'preview-date', viewbox: { width: 200, height: 200 }, scale: 0.5 };

/**
 * Both texts span the full width, which is what centres them over the frame. The line of the day
 * reaches from 36 to 36 + 126 = 162.
 */
export const Date5: ComponentDefinition = {
  ...common,
  name: 'Date5',
  data: { ...dateFont('Heiti'), monthStr: string('{monthUpper}'), dayStr: day },
  fields: [font, textColor, input('monthStr', '月份'), input('dayStr', '日期')],
  html: frame(
    'date-moon',
    200,
    `<div style="position:absolute;top:30;left:0;right:0;text-align:center;font-size:20">{monthStr}</div>
     <div style="position:absolute;top:36;left:0;right:0;text-align:center;font-size:105;line-height:126">{dayStr}</div>`,
  ),
};

/**
 * The month is anchored to the right edge and the weekday to the left and bottom ones, so longer
 * texts grow inwards, away from their corners.
 */
export const Date6: ComponentDefinition = {
  ...common,
  name: 'Date6',
  data: { ...dateFont('Heiti'), monthStr: string('{monthShortUpper}'), dayStr: day, weekDayStr: weekDay },
  fields: [font, textColor, input('monthStr', '月份'), input('dayStr', '日期'), input('weekDayStr', '星期')],
  html: frame(
    'date-corners',
    200,
    `<div style="position:absolute;top:15;right:15;font-size:28">{monthStr}</div>
     <div style="position:absolute;top:30;left:0;right:0;text-align:center;font-size:105;line-height:126">{dayStr}</div>
     <div style="position:absolute;bottom:10;left:20;font-size:28">{weekDayStr}</div>`,
  ),
};

/**
 * The left 150 units belong to the day and the weekday. The column from 149 to 199 holds the lunar
 * date, whose characters run downwards; a change to one width needs a change to the other.
 */
export const Date7: ComponentDefinition = {
  ...common,
  name: 'Date7',
  data: { ...dateFont('Heiti'), lunarDateStr: string('{lunarDate}'), dayStr: day, weekDayStr: weekDay },
  fields: [font, textColor, input('lunarDateStr', '月份'), input('dayStr', '日期'), input('weekDayStr', '星期')],
  html: frame(
    'date-letter',
    200,
    `<div style="position:absolute;top:0;left:0;width:150;text-align:center;font-size:105;line-height:140">{dayStr}</div>
     <div style="position:absolute;bottom:15;left:0;width:150;text-align:center;font-size:28">{weekDayStr}</div>
     <div style="position:absolute;left:149;top:0;width:50;height:200;align-items:center;justify-content:center">
       <vertical font-style="font-size:28">{lunarDateStr}</vertical>
     </div>`,
  ),
};

/**
 * The height of 130 appears in the viewbox, the call of `frame` and both columns, and must be the
 * same in all of them. The columns overlap between 72 and 81, but their texts are centred, the
 * weekday around 11 + 35 = 46 and the day around 72 + 60 = 132.
 */
export const Date8: ComponentDefinition = {
  ...common,
  name: 'Date8',
  viewbox: { width: 200, height: 130 },
  data: { ...dateFont('Heiti'), dayStr: day, weekDayStr: weekDay },
  fields: [font, textColor, input('dayStr', '日期'), input('weekDayStr', '星期')],
  html: frame(
    'date-scroll',
    130,
    `<div style="position:absolute;left:72;top:0;width:120;height:130;align-items:center;justify-content:center">
       <span style="font-size:90;line-height:108">{dayStr}</span>
     </div>
     <div style="position:absolute;left:11;top:0;width:70;height:130;align-items:center;justify-content:center">
       <vertical font-style="font-size:28">{weekDayStr}</vertical>
     </div>`,
  ),
};
