import type { OwnPicture } from '@/api/ownPictures';
import { charactersOf } from '@/services/characters';
import { Screen } from '@/theme/Screen';

import type { ComponentRecord, Size } from '../../../component';
import { keptOnCanvas } from '../../../layout/boxGeometry';
import { widthOfLine } from '../../../layout/wrapText';
import type { FieldEdits } from '../../../workbench/useComponentEdits';

/** A code for phones' cameras, with a line above it and one below. */
export interface QrRecord extends ComponentRecord {
  type: 'qr';
  /** The code's picture. */
  uri: string;
  data: ComponentRecord['data'] & {
    /** Below it. */
    subject?: string;
    /** Above it. */
    description?: string;
  };
}

export const createQr = ({ url, subject = '', description = '' }: OwnPicture): QrRecord => ({
  id: `qr-${Date.now()}`,
  name: subject || 'qr',
  type: 'qr',
  data: { subject, description },
  uri: url,
  rotate: 0,
  viewbox: { width: 200, height: 200 },
  style: { width: 200, height: 200 },
  textStyle: { fontSize: 14, color: '#fff' },
  containerStyle: {},
});

/** Around the lines, in points, and their height in letters. */
export const linePadding = 5;
export const lineHeight = 1.3;

/** The room that the lines take around the code, in document pixels. Their width is estimated. */
function roomOf({ data: { subject = '', description = '' }, style, textStyle }: QrRecord) {
  const { pixelRatio, sizeScale } = Screen;
  const points = (textStyle?.fontSize ?? 0) / pixelRatio;
  const letter = Math.ceil(points * sizeScale) * pixelRatio;
  const longest = Math.max(...[subject, description].map((line) => widthOfLine(charactersOf(line)) * letter));
  const heightOf = (line: string) =>
    line === '' ? 0 : (Math.ceil(lineHeight * points * sizeScale) + 2 * linePadding) * pixelRatio;
  return {
    aside: Math.max(longest - (style.width ?? 0), 0) / 2,
    above: heightOf(description),
    below: heightOf(subject),
  };
}

/** With its lines. */
export function codeSize(record: QrRecord): Size {
  const { aside, above, below } = roomOf(record);
  const { width = 0, height = 0 } = record.style;
  return { width: width + 2 * aside, height: height + above + below };
}

/** Other lines. The code stays where it is, unless they would leave the picture. */
export function lineEdits(record: QrRecord, data: Partial<QrRecord['data']>, canvas: Size): FieldEdits<QrRecord> {
  const { position } = record;
  if (!position || position.bottom != null) return { data };
  const changed = { ...record, data: { ...record.data, ...data } };
  const [before, after] = [roomOf(record), roomOf(changed)];
  const [old, size] = [codeSize(record), codeSize(changed)];
  const { x, y } = position;
  const across = { start: x, end: x + old.width };
  const down = { start: y, end: y + old.height };
  return {
    data,
    position: {
      x: keptOnCanvas(x + before.aside - after.aside, size.width, across, canvas.width),
      y: keptOnCanvas(y + before.above - after.above, size.height, down, canvas.height),
    },
  };
}
