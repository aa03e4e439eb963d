import { shapeList } from '@/templates/elements/sealShapes';

import type { BoxStyle, ComponentRecord, Style } from '../../../component';

/** A seal (印章): a few characters on a stone. */
export interface YinzhangRecord extends ComponentRecord {
  type: 'yinzhang';
  data: ComponentRecord['data'] & {
    /** The index of the stone in `shapeList`. */
    shapeIndex?: number;
  };
  style: Style & { fontSize?: number };
  containerStyle?: BoxStyle & {
    /** The colour of the stone; cinnabar red if undefined. */
    tintColor?: string;
  };
}

export const defaultSealText = '墨宝';

const [white, cinnabar] = ['#ffffff', '#c53127'];

/**
 * The default colour of the characters. Stones 7 to 9 are only outlines, so their characters are red, as on a seal cut
 * in relief.
 */
export const sealTextColor = (shapeIndex: number) => (shapeIndex >= 7 && shapeIndex <= 9 ? cinnabar : white);

export const createYinzhang = (shapeIndex: number): YinzhangRecord => ({
  id: `yinzhang-${Date.now()}`,
  name: '印章',
  type: 'yinzhang',
  viewbox: { width: 100, height: 100 },
  data: { text: defaultSealText, font: 'Zhuanti', shapeIndex },
  style: { fontSize: 41, color: sealTextColor(shapeIndex) },
});

/** The colour of the characters after a change of the stone. A colour that the user has chosen stays. */
export function colorOnStone(color = '', shapeIndex: number): string {
  const usual = sealTextColor(shapeIndex);
  const other = usual === cinnabar ? '#fff' : cinnabar;
  return color.startsWith(other) ? usual : color;
}

/** Returns the stone with this index, or the first stone if the index is unknown. */
export const stoneOf = (shapeIndex = 0) => shapeList[shapeIndex] ?? shapeList[0];
