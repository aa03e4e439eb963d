/** The signature: the user's name on a picture, in the style that the user has chosen in the signature settings. */
import type { ComponentDefinition } from '@/api/catalogue';

import { font, textColor, textSize } from './controls';

/**
 * Returns a placeholder instead of a number, because the size is known only when the signature is
 * drawn. All parts thus grow with the text: at size 12, a scale of 1.5 gives 18.
 */
const size = (scale: number) => `{compute({size}*${scale})}`;
/**
 * Tints the picture in the signature's colour by default. Pass an empty `more` to keep the
 * picture's own colours, as the seal does.
 */
const picture = (src: string, width: number, height: number, more = 'tint-color="{color}"') =>
  `<img src="${src}" width="${size(width)}" height="${size(height)}" resize-mode="contain" pan-zoom="false" ${more}>`;
const icon = (name: string) => `<icons type="IconFonts" name="${name}" size="${size(1.5)}" color="{color}"></icons>`;

/** Returns markup with a symbol, and the user's name and signature text next to it. */
const beside = (mark: string) => `
  <div style="flex-direction:row;align-items:center">
    ${mark}
    <div style="margin-left:3">
      <span>{watermarkUsername}</span>
      <display3 if="watermarkSignature"><div style="font-size:${size(0.8)}">{watermarkSignature}</div></display3>
    </div>
  </div>`;

/**
 * The keys are the values of `watermarkType`, so a changed number would give existing signatures
 * another style. Style 1 is a picture alone and doesn't show the user's name.
 */
const styles: Record<number, string> = {
  1: picture('signature-words', 3.5, 3.5 / 4),
  2: '<span>@ {watermarkUsername}</span>',
  3: beside(icon('feather')),
  4: beside(icon('mountain')),
  5: '<span>by.{watermarkUsername}</span>',
  6: beside(picture('signature-seal', 1.4, 1, '')),
  7: beside(picture('signature-plum', 1.4, 1.2)),
  8: beside(picture('signature-moon', 1, 1)),
};

/**
 * Each style gets its own condition, so one at most is drawn, and an unknown number draws nothing.
 */
const drawings = Object.entries(styles).map(
  ([type, drawing]) => `<display2 if="watermarkType == ${type}">${drawing}</display2>`,
);

/**
 * template0 refers to this component by its name. Nothing is drawn until `watermarkEnabled` is
 * set. The colour field's opacity of 180 equals the b4 at the end of the default colour.
 */
export const Watermark: ComponentDefinition = {
  name: 'Watermark',
  type: 'watermark',
  tips: '双击水印组件可以设置水印格式',
  scalable: false,
  ignoreDefaultColor: true,
  reusable: false,
  data: {
    font: { default: 'default', type: 'font' },
    size: { default: 12, type: 'float' },
    color: { default: '#ffffffb4', type: 'color' },
    watermarkEnabled: { default: false, type: 'string' },
    watermarkType: { default: 1, type: 'int' },
    watermarkUsername: { default: '', type: 'string' },
    watermarkSignature: { default: '', type: 'string' },
    opacity: { default: 0.7, type: 'float' },
  },
  fields: [font, { ...textSize, min: 8, max: 60 }, { ...textColor, opacity: 180 }],
  html: `
    <touchable active-opacity="1">
      <display if="watermarkEnabled">
        <div style="font-family:'{font}';font-size:{size};color:{color}">${drawings.join('')}</div>
      </display>
    </touchable>`,
};
