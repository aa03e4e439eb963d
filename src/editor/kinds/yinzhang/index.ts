import type { ComponentRecord, Kind, Style } from '../../component';

/** A seal. */
export interface YinzhangRecord extends ComponentRecord {
  type: 'yinzhang';
  data: ComponentRecord['data'] & { shapeIndex: number };
  style: Style & { fontSize: number };
}

const defaultText = '墨宝';

/** Shapes without a filling, on which the text is red. */
const outlines = [7, 8, 9];

export const createYinzhang = (shapeIndex: number): YinzhangRecord => ({
  id: `yinzhang-${Date.now()}`,
  name: '印章',
  type: 'yinzhang',
  viewbox: { width: 100, height: 100 },
  data: { text: defaultText, font: 'Zhuanti', shapeIndex },
  style: { fontSize: 41, color: outlines.includes(shapeIndex) ? '#c53127' : '#ffffff' },
});

export const yinzhang: Kind<YinzhangRecord> = {
  fit: (record, size) => ({ ...record, containerStyle: { ...record.containerStyle, ...size } }),
};
