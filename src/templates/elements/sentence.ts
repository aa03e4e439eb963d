/** The page's sentence, with its author and source. */
import type { ComponentDefinition } from '@/api/catalogue';

import {
  backgroundColor,
  border,
  borderData,
  boxStyle,
  boxWidth,
  font,
  letterSpacing,
  lineSpacing,
  text,
  textColor,
  textSize,
} from './controls';

/** White text gets a black shadow and black text a white one, so that both are readable on any photo. */
const shade = 'text-shadow-color:{contrast({color}, #00000000)};text-shadow-radius:{compute({size}/4)}';
/**
 * Shared by both writing directions, so that font, colour and shadow stay the same when the
 * alignment changes. Parts with a dollar sign are inserted when the module loads; the other braces
 * stay in the markup until it is drawn.
 */
const look = `font-family:'{font}';color:{color};${shade}`;
/** The style for characters in vertical text. `scale` is relative to the font size of the sentence. */
const column = (scale: number) =>
  `${look};font-size:{compute({size}*${scale})};line-height:{compute({lineHeight}/2+4.5)};line-height-scale:{compute(1.2+{letterSpacing}/{size})}`;
/**
 * The line spacing is added after scaling, so the smaller source keeps the full spacing. At size
 * 14 and spacing 1, the sentence gets (14+1) and the source (9.8+1), each times `lineHeightScale`.
 */
const line = (scale: number) =>
  `width:100%;${look};font-size:{compute({size}*${scale})};text-align:{align};letter-spacing:{letterSpacing};line-height:{compute(({size}*${scale}+{lineHeight})*{lineHeightScale})}`;

/**
 * In vertical text the stored width serves as the height of the box, so one field sets the length
 * of the lines in both directions.
 */
const columnBox = `height:{width};padding:0 5;flex-direction:row;${boxStyle}`;
/**
 * The 20 units subtracted here are the margins of 10 above and below: a box of 300 has columns of
 * 280. Change both together, or the columns no longer fit the box.
 */
const sentenceColumn = (direction: string) =>
  `<display2 if="text"><vertical style="height:{compute({width}-20)};margin:10 0" direction="${direction}" font-style="${column(1)}">{text}</vertical></display2>`;
/** The source beside vertical text ends above the bottom edge of the sentence. */
const sourceColumn = `<display2 if="source"><vertical style="align-self:flex-end;margin-bottom:20" font-style="${column(0.7)}">{source}</vertical></display2>`;
/** The space between the sentence and its source. */
const gap = (size: string) => `<display2 if="text && componentData.source"><div style="${size}"></div></display2>`;

/**
 * `align` selects one of three layouts: the two vertical ones by their exact names, and the
 * horizontal one for values without "vertical" in them. For 'vertical-right' the source comes
 * first in the row and everything is pushed to the right edge, so that the sentence is still read
 * before its source. The gap needs both texts, so a missing one leaves no empty space. Padding and
 * gap of the horizontal layout are divided by `templateScale`: at 2 they are 5 and 6 instead of 10
 * and 12.
 */
export const Sentence: ComponentDefinition = {
  name: 'sentence',
  type: 'sentence',
  adjustable: false,
  scalable: false,
  reusable: true,
  data: {
    width: { default: 300, type: 'int' },
    font: { default: 'default', type: 'font' },
    size: { default: 14, type: 'size' },
    color: { default: '#fff', type: 'color' },
    backgroundColor: { default: '#00000000', type: 'color' },
    align: { default: 'left', type: 'align' },
    text: { default: '单击更改设置文字', type: 'string', nl2br: true, dataType: 'sentence-content' },
    source: { default: '作者/来源', type: 'string', nl2br: true, dataType: 'sentence-source' },
    ...borderData,
    lineHeight: { default: 1, type: 'int' },
    letterSpacing: { default: 1, type: 'int' },
    templateScale: { default: 1, type: 'float' },
  },
  fields: [
    font,
    { ...textSize, min: 10, max: 120 },
    boxWidth,
    { ...textColor, opacity: 255 },
    backgroundColor,
    { type: 'align', name: 'align', subject: '对齐方式' },
    lineSpacing,
    letterSpacing,
    { ...text, subType: 'sentence-content' },
    { type: 'text', subType: 'sentence-source', name: 'source', subject: '作者/来源' },
    ...border,
  ],
  html: `
    <touchable>
      <display if="align == 'vertical-left'">
        <div style="${columnBox}">${sentenceColumn('left')}${gap('width:25')}${sourceColumn}</div>
      </display>
      <display if="align == 'vertical-right'">
        <div style="${columnBox};justify-content:flex-end">${sourceColumn}${gap('width:25')}${sentenceColumn('right')}</div>
      </display>
      <display if="align.indexOf('vertical') == -1">
        <div style="width:{width};padding:{compute(10/{templateScale})};${boxStyle}">
          <display2 if="text"><div><span style="${line(1)}">{text}</span></div></display2>
          ${gap('height:{compute(12/{templateScale})}')}
          <display2 if="source"><div style="padding-left:2"><span style="${line(0.7)}">{source}</span></div></display2>
        </div>
      </display>
    </touchable>`,
};
