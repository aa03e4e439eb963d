/*
 * Defines the seal: a stone picture tinted in one colour, with up to four characters on it. The
 * data holds the chosen stone and how its characters are arranged, and the markup hands these
 * values to the `yinzhang` tag, which does the drawing. The list of fonts is built while the
 * module loads, so the font registry must be able to supply Zhuanti by then.
 */
import type { ComponentDefinition } from '@/api/catalogue';
import { Fonts } from '@/services/Fonts';

import { font, textColor } from './controls';
import { suppliedFont } from './fonts';
import { shapeList } from './sealShapes';
import { pictureList } from './shapes';

/**
 * Offers stones 0 to 10; the five after them stay in `shapeList` but not in this list. The
 * defaults belong together: index 0 and the picture of the first stone.
 */
const shapes = shapeList.slice(0, 11);

/** A seal of at most four characters. */
export const Yinzhangs: ComponentDefinition = {
  name: 'Yinzhangs',
  type: 'yinzhang',
  viewbox: { width: 100, height: 100 },
  scale: 0.8,
  reusable: true,
  ignoreDefaultColor: true,
  data: {
    font: { default: 'Zhuanti', type: 'font' },
    size: { default: 41, type: 'size' },
    fontSizeScale: { default: 1, type: 'size' },
    textPaddingBottom: { default: 0, type: 'size' },
    textPaddingRight: { default: 0, type: 'size' },
    textPaddingTop: { default: 0, type: 'size' },
    color: { default: '#fff', type: 'color' },
    backgroundColor: { default: '#c73329ff', type: 'color' },
    text: { default: '墨宝', type: 'string', maxLength: 4 },
    vertical: { default: false, type: 'boolean' },
    horizontal: { default: false, type: 'boolean' },
    index: { default: 0, type: 'size' },
    backgroundImage: { default: shapes[0].image, type: 'string' },
  },
  fields: [
    { ...textColor, opacity: 255 },
    { type: 'color', name: 'backgroundColor', subject: '背景颜色', opacity: 255 },
    { type: 'text', name: 'text', subject: '文本内容(最多4个字)' },
    {
      ...font,
      subject: '字体',
      // The font is copied, because all objects in the registry are frozen.
      supportedFonts: [
        { ...Fonts.getFonts().Zhuanti, fontName: 'Zhuanti' },
        ...([43, 167, 163, 161] as const).map(suppliedFont),
      ],
    },
    pictureList(shapes),
  ],
  html: `
    <touchable>
      <yinzhang background-image="{backgroundImage}" tint-color="{backgroundColor}" text="{text}" font-family="{font}" font-size="{size}" color="{color}" index="{index}" vertical="{vertical}" horizontal="{horizontal}"></yinzhang>
    </touchable>`,
};
