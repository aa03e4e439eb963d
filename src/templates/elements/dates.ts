/** The current date, with the weather and the advice of the Chinese almanac. The user can change every text. */
import type { ComponentDefinition, DataField, EditorField } from '@/api/catalogue';

import { font, textColor } from './controls';

/**
 * Gives the two entries that the date elements spread into their `data`; their markup refers to
 * them as `{font}` and `{color}`. Each call returns new objects, so the elements don't share them.
 */
export const dateFont = (name: string): Record<string, DataField> => ({
  font: { default: name, type: 'font' },
  color: { default: '#000', type: 'color' },
});

/**
 * The value may itself be a placeholder, which is how a text follows the date until the user
 * replaces it. In Date2, for example, `{dateStr}` becomes `{date2}`, and that becomes 2024-03 on a
 * day in March 2024. A text typed by the user takes the place of the inner placeholder and no
 * longer changes with the date.
 */
export const string = (value: string): DataField => ({ default: value, type: 'string' });
/**
 * `name` must be the key of an entry in the element's `data`, since that is the entry the control
 * edits.
 */
export const input = (name: string, subject: string): EditorField => ({ type: 'text', name, subject });

/**
 * Date3 and Date4 spread this, so both refer to the same two entries. The keys must stay in step
 * with the names in `adviceFields` and the placeholders in `adviceRow`.
 */
const advice = { taboo: string(''), tabooType: string('') };
const adviceFields: EditorField[] = [
  { type: 'options', name: 'tabooType', subject: '宜忌类别', options: ['宜', '忌'] },
  input('taboo', '宜忌内容'),
];

/**
 * Two neighbours without a parent of their own: whoever inserts them must provide a container with
 * `flex-direction:row` and the font and colour of the text. The square is filled with the text
 * colour, so the character in it can't use the same colour and takes one from `contrast` instead.
 */
const adviceRow = `
  <div style="width:28;height:28;align-items:center;justify-content:center;background-color:{color}">
    <span style="font-size:18;line-height:24;font-weight:{fontWeight};color:{contrast({color}, #232323)}">{tabooType}</span>
  </div>
  <span style="margin-left:10;font-size:32;line-height:40;font-weight:{fontWeight}">{taboo}</span>`;

/**
 * The temperature and the weather are shown or hidden together. They disappear if the temperature
 * is empty or contains `--`, so 18 gives "18℃" followed by the weather, while `--` leaves only the
 * place in the upper row. The rows add up to the height of the outer box, 76 + 4 + 84 = 164, and
 * whatever is taller gets cut off. The slanted line is placed by hand: its middle lies at 94 + 46
 * = 140, close to the boundary between the two halves of the lower box, and has to move if that
 * box changes its width.
 */
export const Date1: ComponentDefinition = {
  name: 'Date1',
  preview: 'preview-date',
  viewbox: { width: 320, height: 184 },
  scale: 0.4,
  taboo: true,
  location: true,
  data: {
    ...dateFont('SiYuan'),
    city: string(''),
    district: string(''),
    temperatureStr: string('{temperature}'),
    weatherStr: string('{weather}'),
    weekDayFullStr: string('{weekDayFull}'),
    weekDayCNStr: string('{weekDayCN}'),
    dateStr: string('{date1}'),
    lunarDateStr: string('{lunarDate}'),
  },
  fields: [
    font,
    textColor,
    input('city', '城市'),
    input('district', '区县'),
    input('temperatureStr', '温度'),
    input('weatherStr', '天气'),
    input('weekDayFullStr', '星期（英文）'),
    input('weekDayCNStr', '星期（中文）'),
    input('dateStr', '日期'),
    input('lunarDateStr', '日期（农历）'),
  ],
  html: `
    <touchable>
      <div style="width:320;height:164;overflow:hidden;font-family:'{font}';font-weight:normal;color:{color}">
        <div style="height:76;margin-bottom:4;flex-direction:row;align-items:flex-end">
          <div style="margin:0 16 8 0">
            <span style="margin-bottom:6;font-size:20;font-weight:bold">{city}{district}</span>
            <div style="height:2;background-color:{color}"></div>
          </div>
          <display if="temperatureStr && componentData.temperatureStr.indexOf('--') == -1">
            <span style="margin-right:8;font-size:52;line-height:58;font-weight:bold">{temperatureStr}</span>
            <span style="margin-bottom:10;font-size:18">℃&nbsp;&nbsp;{weatherStr}</span>
          </display>
        </div>
        <div style="width:300;height:84;flex-direction:row;border-width:3;border-color:{color};font-size:18">
          <div style="flex:1;padding-left:20;justify-content:center;overflow:hidden">
            <span style="margin-bottom:8">{weekDayFullStr}</span>
            <div>{weekDayCNStr}</div>
          </div>
          <div style="flex:1;padding-left:24;justify-content:center;overflow:hidden">
            <span style="margin-bottom:8">{dateStr}</span>
            <div>{lunarDateStr}</div>
          </div>
          <line style="position:absolute;left:94;top:37;width:92;height:3;background-color:{color}" rotate="-60deg"></line>
        </div>
      </div>
    </touchable>`,
};

/**
 * The outer box is fixed at the size of the viewbox and cuts off longer texts. Only the frame
 * around the day can grow, from a minimum width of 34, while the lines above and below it stay 37
 * apart.
 */
export const Date2: ComponentDefinition = {
  name: 'Date2',
  preview: 'preview-date',
  viewbox: { width: 80, height: 92 },
  scale: 1,
  data: {
    ...dateFont('Heiti'),
    dayStr: string('{dayNoZero}'),
    weekDayStr: string('{weekDay}'),
    dateStr: string('{date2}'),
  },
  fields: [font, textColor, input('weekDayStr', '星期'), input('dayStr', '日期'), input('dateStr', '年月')],
  html: `
    <touchable>
      <div style="width:80;height:92;align-items:center;justify-content:center;overflow:hidden;font-family:'{font}';color:{color}">
        <span style="font-size:10">{weekDayStr}</span>
        <div style="min-width:34;height:37;margin:2 0;padding:0 3;align-items:center;justify-content:center;border-top-width:1;border-bottom-width:1;border-color:{color}">
          <span style="font-size:32;line-height:36">{dayStr}</span>
        </div>
        <span style="font-size:10">{dateStr}</span>
      </div>
    </touchable>`,
};

/** Its texts are only as wide as their words, so that the editor can tell which part of the drawing is empty. */
export const Date3: ComponentDefinition = {
  name: 'Date3',
  preview: 'preview-date',
  viewbox: { width: 235, height: 120 },
  scale: 1,
  taboo: true,
  data: { ...dateFont('Heiti'), ...advice, dateStr: string('{date1}'), weekDayStr: string('{weekDayCN}') },
  fields: [
    font,
    { ...textColor, opacity: 255 },
    ...adviceFields,
    input('dateStr', '日期'),
    input('weekDayStr', '星期'),
  ],
  html: `
    <touchable>
      <div style="height:120;overflow:hidden;font-family:'{font}';color:{color}">
        <span style="align-self:flex-start;margin-left:5;font-size:20;font-weight:bold">{weekDayStr}</span>
        <div style="align-self:flex-start;margin:5 0 0 5;font-size:18">{dateStr}</div>
        <div style="margin-top:5;padding:8 0 0 5;flex-direction:row;align-items:center;border-top-width:2;border-color:{color}">${adviceRow}</div>
      </div>
    </touchable>`,
};

/**
 * The advice of Date3 without the date. The outer box is itself the row that `adviceRow` needs, so
 * its `flex-direction` can't be dropped. If both texts are empty, just the coloured square
 * remains.
 */
export const Date4: ComponentDefinition = {
  name: 'Date4',
  preview: 'preview-date',
  viewbox: { width: 235, height: 60 },
  scale: 1,
  taboo: true,
  data: { ...dateFont('Heiti'), ...advice },
  fields: [font, { ...textColor, opacity: 255 }, ...adviceFields],
  html: `
    <touchable>
      <div style="height:60;flex-direction:row;align-items:center;overflow:hidden;font-family:'{font}';color:{color}">${adviceRow}</div>
    </touchable>`,
};
