import type { OwnPicture } from '@/api/ownPictures';
import { charactersOf } from '@/services/characters';
import { Screen } from '@/theme/Screen';

import type { ComponentRecord, Size } from '../../../component';
import { keptOnCanvas } from '../../../layout/boxGeometry';
import { widthOfLine } from '../../../layout/wrapText';
import type { FieldEdits } from '../../../workbench/useComponentEdits';

/** A QR code, with a line of text above and below it. */
export interface QrRecord extends ComponentRecord {
  type: 'qr';
  /** The URI of the code's picture. */
  uri: string;
  data: ComponentRecord['data'] & {
    /** The text below the code. */
    subject?: string;
    /** The text above the code. */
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

/** The padding above and below each line of text, in points, and the line height, in font sizes. */
export const linePadding = 5;
export const lineHeight = 1.3;

/** The space that the lines of text take up around the code, in document pixels. Their width is estimated. */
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

/** The size of the code including its lines of text. */
export function codeSize(record: QrRecord): Size {
  const { aside, above, below } = roomOf(record);
  const { width = 0, height = 0 } = record.style;
  return { width: width + 2 * aside, height: height + above + below };
}

/** Changes the lines of text. The code stays in place unless a line would extend beyond the canvas. */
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
