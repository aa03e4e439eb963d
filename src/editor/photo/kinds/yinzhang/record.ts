import { shapeList } from '@/templates/elements/sealShapes';

import type { BoxStyle, ComponentRecord, Style } from '../../../component';

/** A seal: a few characters on a stone. */
export interface YinzhangRecord extends ComponentRecord {
  type: 'yinzhang';
  data: ComponentRecord['data'] & {
    /** The stone's number in `shapeList`. */
    shapeIndex?: number;
  };
  style: Style & { fontSize?: number };
  containerStyle?: BoxStyle & {
    /** Of the stone, in place of cinnabar. */
    tintColor?: string;
  };
}

export const defaultSealText = '墨宝';

const [white, cinnabar] = ['#ffffff', '#c53127'];

/** On stones that are only a line the characters are red: a seal cut in relief. */
export const sealTextColor = (shapeIndex: number) => (shapeIndex >= 7 && shapeIndex <= 9 ? cinnabar : white);

export const createYinzhang = (shapeIndex: number): YinzhangRecord => ({
  id: `yinzhang-${Date.now()}`,
  name: '印章',
  type: 'yinzhang',
  viewbox: { width: 100, height: 100 },
  data: { text: defaultSealText, font: 'Zhuanti', shapeIndex },
  style: { fontSize: 41, color: sealTextColor(shapeIndex) },
});

/** The colour of the characters on another stone. One of the user's own stays. */
export function colorOnStone(color = '', shapeIndex: number): string {
  const usual = sealTextColor(shapeIndex);
  const other = usual === cinnabar ? '#fff' : cinnabar;
  return color.startsWith(other) ? usual : color;
}

/** The first for a number that no stone has. */
export const stoneOf = (shapeIndex = 0) => shapeList[shapeIndex] ?? shapeList[0];
