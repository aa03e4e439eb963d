/** Text boxes for the user's own text. */
import type { ComponentDefinition } from '@/api/catalogue';

import {
  backgroundColor,
  border,
  borderData,
  boxStyle,
  boxWidth,
  font,
  horizontalAligns,
  letterSpacing,
  lineSpacing,
  text,
  textColor,
  textSize,
} from './controls';

/**
 * A box with a fixed width, whose height follows from the text. The line height grows with the
 * font: at size 16 and spacing 2 it is 18 times `lineHeightScale`. It shares its name and type
 * with the vertical box below, so these can't tell the two apart; this one has a `width` entry,
 * the other a `height` entry.
 */
export const Text: ComponentDefinition = {
  name: 'text',
  type: 'text',
  adjustable: true,
  scalable: false,
  reusable: true,
  data: {
    width: { default: 200, type: 'int' },
    font: { default: 'default', type: 'font' },
    size: { default: 16, type: 'size' },
    color: { default: '#000', type: 'color' },
    backgroundColor: { default: '#00000000', type: 'color' },
    align: { default: 'left', type: 'align' },
    text: { default: '单击更改设置文字', type: 'string', nl2br: true },
    ...borderData,
    lineHeight: { default: 2, type: 'int' },
    letterSpacing: { default: 1, type: 'int' },
  },
  fields: [
    font,
    { ...textSize, min: 10, max: 120 },
    boxWidth,
    { ...textColor, opacity: 255 },
    backgroundColor,
    { type: 'align', name: 'align', subject: '对齐方式', aligns: horizontalAligns },
    lineSpacing,
    letterSpacing,
    text,
    ...border,
  ],
  html: `
    <touchable>
      <div style="width:{width};padding:10;${boxStyle}">
        <span style="width:100%;font-family:'{font}';font-size:{size};color:{color};text-align:{align};letter-spacing:{letterSpacing};line-height:{compute(({size}+{lineHeight})*{lineHeightScale})}">{text}</span>
      </div>
    </touchable>`,
};

/**
 * The counterpart for vertical text: here the height is fixed, and `align` is passed on as the
 * direction, which is why it offers left and right but no centre. The characters get the height
 * less the padding of 10 above and below, so 180 of 200. The letter spacing is divided by the font
 * size, because it is added to a factor: a spacing of 1 at size 16 gives 1.2 + 1/16 = 1.2625. The
 * size must therefore never be 0, and its field starts at 10.
 */
export const VerticalText: ComponentDefinition = {
  name: 'text',
  type: 'text',
  adjustable: true,
  scalable: false,
  reusable: true,
  data: {
    height: { default: 200, type: 'int' },
    font: { default: 'default', type: 'font' },
    size: { default: 16, type: 'size' },
    color: { default: '#000000', type: 'color' },
    backgroundColor: { default: '#00000000', type: 'color' },
    align: { default: 'left', type: 'align' },
    text: { default: '单击更改设置文字', type: 'string' },
    ...borderData,
    lineHeight: { default: 10, type: 'int' },
    letterSpacing: { default: 1, type: 'int' },
  },
  fields: [
    font,
    { ...textSize, min: 10, max: 100 },
    { type: 'size', name: 'height', subject: '文本框高度', min: 100, max: 500, maxWithViewBoxHeight: true },
    { ...textColor, opacity: 255 },
    backgroundColor,
    {
      type: 'align',
      name: 'align',
      subject: '对齐方式',
      aligns: [
        { icon: 'text-direction', align: 'left' },
        { icon: 'text-direction-right', align: 'right' },
      ],
    },
    { ...lineSpacing, min: 5, max: 100 },
    { ...letterSpacing, min: 1, max: 100 },
    text,
    ...border,
  ],
  html: `
    <touchable>
      <div style="height:{height};padding:10;${boxStyle}">
        <vertical style="height:{compute({height}-20)}" direction="{align}" font-style="font-family:'{font}';font-size:{size};color:{color};line-height:{compute({lineHeight}/2)};line-height-scale:{compute(1.2+{letterSpacing}/{size})}">{text}</vertical>
      </div>
    </touchable>`,
};
