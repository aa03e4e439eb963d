/** Large decorative text, each type in a font of its own. */
import type { ComponentDefinition } from '@/api/catalogue';

import { decoratedText } from './decoratedText';
import { suppliedFont } from './fonts';

/**
 * The copy is shallow: `data`, `fields` and `html` are the very ones of `decoratedText`, so a
 * change to them would affect both. Only `defaultFont` is added, and the entry `font` keeps its
 * own default.
 */
export const ArtText1: ComponentDefinition = { ...decoratedText, defaultFont: suppliedFont(66) };

/**
 * Everything is derived from `imageSize`, the only control for the size. `fontSize` is the text
 * size at an `imageSize` of 200: with its default of 100, an `imageSize` of 100 gives a text size
 * of 50 and lines of 75. The minimum width lets a long signature widen the box. The flourish is
 * positioned absolutely and comes last, so it is drawn over the text, centred, without taking up
 * space.
 */
export const EnglishSignature1: ComponentDefinition = {
  name: 'EnglishSignature1',
  adjustable: true,
  scalable: false,
  reusable: true,
  tips: '单击可设置颜色和大小',
  defaultFont: suppliedFont(131),
  data: {
    imageSize: { default: 200, type: 'int' },
    text: { default: 'quillet', type: 'string' },
    fontSize: { default: 100, type: 'int' },
    font: { default: 'Heiti', type: 'font' },
    color: { default: '#fff', type: 'color' },
  },
  fields: [
    { type: 'size', name: 'imageSize', subject: '图片大小', min: 10, max: 500 },
    { type: 'color', name: 'color', subject: '图形颜色', opacity: 255 },
    { type: 'text', name: 'text', subject: '签名内容' },
  ],
  html: `
    <touchable>
      <div style="min-width:{compute({imageSize}*1.5)};height:{imageSize};align-items:center;justify-content:center">
        <span style="margin-top:{compute({imageSize}*0.05)};text-align:center;font-family:'{font}';color:{color};font-size:{compute({imageSize}/200*{fontSize})};line-height:{compute({imageSize}/200*{fontSize}*1.5)}">{text} </span>
        <div style="position:absolute;top:0;left:0;right:0;align-items:center">
          <img src="signature-flourish" width="{compute({imageSize}*1.4)}" height="{imageSize}" resize-mode="contain" tint-color="{color}" pan-zoom="false">
        </div>
      </div>
    </touchable>`,
};

/** A greeting for the Spring Festival. */
export const Chunjie1: ComponentDefinition = {
  name: 'Chunjie1',
  viewbox: { width: 158, height: 55 },
  preview: 'new-year',
  ignoreDefaultColor: true,
  data: { color: { default: '#eedd97', type: 'color' } },
  fields: [
    { type: 'color', name: 'color', subject: '颜色', colors: ['#eedd97', '#ffffff', '#000000', '#c04633', '#FED714'] },
  ],
  html: `
    <touchable>
      <img src="new-year" width="158" height="55" resize-mode="contain" tint-color="{color}" pan-zoom="false">
    </touchable>`,
};
