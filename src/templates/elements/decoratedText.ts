/** Large coloured text with an outline and an offset copy behind it, and smaller text below. */
import type { ComponentDefinition, EditorField } from '@/api/catalogue';

import { font } from './controls';

/**
 * A base for the controls of the outline and also of the shadow, which share the type `stroke`.
 * Each use must add a `subType`, a name and a subject.
 */
const stroke: EditorField = { type: 'stroke', name: '' };
/**
 * Used for both offsets. The range is symmetrical, so the copy can be moved to either side, and 0
 * leaves it in place along that axis. The colour of the copy has a control of its own, because it
 * needs another `subType` and no range.
 */
const overlay: EditorField = { type: 'overlay', subType: 'size', name: '', min: -200, max: 200 };

/**
 * `text` and `color` are names of data entries, not values: `layer('text2', 'color2', 0.35)`
 * writes `{color2}` and `{text2}` into the markup, to be filled when the element is drawn.
 * Everything else is the same for both layers, so one setting changes the outline, shadow and
 * offset copy of both texts. The attribute is in single quotes because JSON needs the double ones.
 * Numbers stand without quotes, so their entries must never be empty, or the JSON becomes invalid.
 */
const layer = (text: string, color: string, scale: number) => `
  <art-text json='{
    "color": "{${color}}",
    "stroke": "{strokeColor}",
    "strokeWidth": {strokeWidth},
    "fontSize": {fontSize},
    "relativeFontScale": ${scale},
    "fontFamily": "{font}",
    "shadowColor": "{shadowColor}",
    "shadowRadius": {shadowRadius},
    "shadowOffset": {"width": 0, "height": 1},
    "shadowOpacity": 0.8,
    "overlayColor": "{overlayColor}",
    "overlayOffset": {"x": {overlayOffsetX}, "y": {overlayOffsetY}},
    "alignment": "{align}",
    "skewX": {skewX},
    "bold": {bold}
  }'>{${text}}</art-text>`;

/**
 * The smaller text is positioned absolutely and takes up no space. It starts one `fontSize` below
 * the top, and the padding under the large text makes room for it: at the default size of 40, it
 * starts at 40 and the padding is 12. Both are derived from `fontSize` so that they scale
 * together. `bold` is an amount from 0 to 30, not a switch.
 */
export const decoratedText: ComponentDefinition = {
  name: 'ArtText19',
  adjustable: true,
  scalable: false,
  reusable: true,
  ignoreDefaultColor: true,
  data: {
    fontSize: { default: 40, type: 'int' },
    text: { default: '花样年华', type: 'string' },
    text2: { default: 'IN THE MOOD FOR LOVE', type: 'string' },
    strokeColor: { default: '#259F8F', type: 'string' },
    strokeWidth: { default: 10, type: 'int' },
    color: { default: '#ffffffff', type: 'string' },
    color2: { default: '#ffffffff', type: 'string' },
    shadowColor: { default: '#000000ff', type: 'string' },
    shadowRadius: { default: 0, type: 'float' },
    overlayColor: { default: '#259F8F', type: 'string' },
    overlayOffsetX: { default: 0, type: 'int' },
    overlayOffsetY: { default: 15, type: 'int' },
    font: { default: 'HeiTi', type: 'font' },
    align: { default: 'center', type: 'string' },
    skewX: { default: 0, type: 'int' },
    bold: { default: 0, type: 'int' },
  },
  fields: [
    { type: 'textStyle', subType: 'size', name: 'fontSize', subject: '文字大小', min: 16, max: 400, fullSpan: true },
    { type: 'textStyle', subType: 'align', name: 'align', subject: '对齐', vertical: false },
    { type: 'textStyle', subType: 'size', name: 'skewX', subject: '斜体', min: -30, max: 30 },
    { type: 'textStyle', subType: 'size', name: 'bold', subject: '加粗', min: 0, max: 30 },
    { type: 'text', name: 'text', subject: '标题内容' },
    { type: 'text', name: 'text2', subject: '小标题内容' },
    { ...stroke, subType: 'size', name: 'strokeWidth', subject: '描边宽度', min: 0, max: 200 },
    { ...stroke, subType: 'color', name: 'strokeColor', subject: '描边颜色' },
    { ...stroke, subType: 'size', name: 'shadowRadius', subject: '阴影半径', min: 0, max: 50 },
    { ...stroke, subType: 'color', name: 'shadowColor', subject: '阴影颜色' },
    { type: 'color', name: 'color', subject: '标题颜色', opacity: 255 },
    { type: 'color', name: 'color2', subject: '小标题颜色', opacity: 255 },
    { type: 'overlay', subType: 'color', name: 'overlayColor', subject: '投影颜色', opacity: 255 },
    { ...overlay, name: 'overlayOffsetX', subject: '投影位移(X)' },
    { ...overlay, name: 'overlayOffsetY', subject: '投影位移(Y)' },
    { ...font, subject: '字体' },
  ],
  html: `
    <touchable>
      <div style="padding-bottom:{compute({fontSize}*0.3)}">${layer('text', 'color', 1)}</div>
      <div style="position:absolute;top:{fontSize};left:0;right:0">${layer('text2', 'color2', 0.35)}</div>
    </touchable>`,
};
