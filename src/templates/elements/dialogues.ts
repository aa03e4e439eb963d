/** Speech bubbles, which are stretched to the size of their text. */
import type { ComponentDefinition, ShapeChoice } from '@/api/catalogue';

import {
  borderData,
  boxWidth,
  font,
  horizontalAligns,
  letterSpacing,
  lineSpacing,
  text,
  textColor,
  textSize,
} from './controls';
import { pictureList } from './shapes';

/** The speech bubbles, each with the fraction of its height that stays free below the text for the tail. */
const bubbles: [string, number][] = [
  ['talk', 0.2],
  ['round', 0.2],
  ['plaque', 0.2],
  ['brushed', 0.2],
  ['corner', 0.2],
  ['cloud', 0.28],
  ['shout', 0.28],
  ['thought', 0.38],
  ['heart', 0.38],
  ['balloon', 0.38],
  ['fan', 0.38],
  ['window', 0.01],
];

/**
 * Each speech bubble is available as an outline and as a filled shape. On a filled shape, the text must not have the
 * colour of the bubble.
 */
const choices = bubbles.flatMap(([name, paddingBottom]): ShapeChoice[] => [
  { image: `bubble-${name}-line`, paddingBottom },
  { image: `bubble-${name}`, paddingBottom, checkColor: 'backgroundColor,color' },
]);

/**
 * The picture is stretched to `width` by `height` and coloured with `backgroundColor`; the text
 * comes after it in the markup, so it lies on top. The padding is stored as fractions, vertical
 * ones of the height and horizontal ones of the width, so it scales with the bubble: at a height
 * of 100, a fraction of 0.2 keeps 20 free for the tail. The default of `textPaddingBottom` must
 * match the first choice, which is the default picture. `lineHeight` is added to the text size, so
 * 14 and 1 give lines of 15.
 */
export const Dialogues: ComponentDefinition = {
  name: 'Dialogues',
  adjustable: true,
  scalable: false,
  reusable: true,
  data: {
    width: { default: 100, type: 'int' },
    height: { default: 100, type: 'int' },
    font: { default: 'default', type: 'font' },
    size: { default: 14, type: 'size' },
    color: { default: '#000', type: 'color' },
    backgroundColor: { default: '#ffffffff', type: 'color' },
    align: { default: 'center', type: 'align' },
    text: { default: '单击更改\n设置文字', type: 'string', nl2br: true },
    ...borderData,
    lineHeight: { default: 1, type: 'int' },
    letterSpacing: { default: 1, type: 'int' },
    backgroundImage: { default: choices[0].image, type: 'string' },
    textPaddingLeft: { default: 0, type: 'float' },
    textPaddingRight: { default: 0, type: 'float' },
    textPaddingTop: { default: 0, type: 'float' },
    textPaddingBottom: { default: 0.2, type: 'float' },
  },
  fields: [
    font,
    { ...textSize, min: 10, max: 80 },
    { ...boxWidth, min: 50 },
    { type: 'size', name: 'height', subject: '文本框高度', min: 50, max: 600 },
    { ...textColor, opacity: 255 },
    { type: 'color', name: 'backgroundColor', subject: '背景颜色', opacity: 255 },
    { type: 'align', name: 'align', subject: '对齐方式', aligns: horizontalAligns },
    lineSpacing,
    letterSpacing,
    text,
    pictureList(choices),
  ],
  html: `
    <touchable>
      <div style="width:{width};height:{height}">
        <img src="{backgroundImage}" width="{width}" height="{height}" resize-mode="stretch" tint-color="{backgroundColor}" pan-zoom="false">
        <div style="position:absolute;top:0;right:0;bottom:0;left:0;align-items:center;justify-content:center;padding:{compute({height}*{textPaddingTop})} {compute({width}*{textPaddingRight})} {compute({height}*{textPaddingBottom})} {compute({width}*{textPaddingLeft})}">
          <span style="width:100%;text-align:{align};font-family:'{font}';font-size:{size};color:{color};line-height:{compute({size}+{lineHeight})};letter-spacing:{letterSpacing}">{text}</span>
        </div>
      </div>
    </touchable>`,
};
