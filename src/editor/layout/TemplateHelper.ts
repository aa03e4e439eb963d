/**
 * What all of the photo editor needs to show a document: its lengths in points, its scale on the screen,
 * its texts as they are read.
 */
import dayjs from 'dayjs';

import { Screen } from '@/theme/Screen';

import { EditorLayout } from './EditorLayout';
import { divideLengths } from './lengths';
import { wrapText } from './wrapText';

/** Points above the lower edge at which a photo's sentence ends. */
const textMargin = 15;

export const TemplateHelper = {
  /** A stored style in points. */
  parseStyle: <Values extends object>(style?: Values | null): Values =>
    divideLengths(style ?? ({} as Values), Screen.pixelRatio),

  /** The factor by which a document of this size, drawn in points, fits the editor's main area. */
  getTemplateScale(width: number, height: number): number {
    const { mainMaxWidth, mainMaxHeight } = EditorLayout;
    return Math.min((mainMaxWidth * Screen.pixelRatio) / width, (mainMaxHeight * Screen.pixelRatio) / height);
  },

  /**
   * The top of a text that ends just above the lower edge. It is wrapped at half of `widthBase`; all
   * lengths are document pixels.
   */
  getTextPositionY(text: string, widthBase: number, height: number, fontSize: number, scale: number): number {
    const wordWrapWidth = Math.max(widthBase / 2 / fontSize - 1, 1);
    const lines = wrapText(text, { wordWrapWidth }).split('\n').length;
    return height - lines * fontSize * 1.4 - (textMargin * Screen.pixelRatio) / scale;
  },

  /** Writes today's date into placeholders such as "{moment(M月D日 周几)}". */
  formatText(text?: string | null): string {
    const now = dayjs();
    const weekday = '日一二三四五六'[now.day()];
    return (text ?? '').replace(/\{moment\(([^]*?)\)\}/g, (_, pattern: string) =>
      now.format(pattern.replace('周几', `周${weekday}`).replace('星期几', `星期${weekday}`)),
    );
  },

  /** Turns the first brackets and dashes as they stand in upright lines. */
  formatVerticalText(text?: string | number | null): string {
    const upright = { '《': '︽', '》': '︾', '〈': '︿', '〉': '﹀', '-': '|', '——': '|' };
    return Object.entries(upright).reduce((turned, [flat, form]) => turned.replace(flat, form), String(text ?? ''));
  },
};
