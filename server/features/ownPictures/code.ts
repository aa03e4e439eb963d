import qrcode from 'qrcode-generator';
import sharp from 'sharp';

import { Refusal } from '../../contracts';

/** The width of the white margin, in modules (the squares of the code). Cameras need it to detect a QR code. */
const edge = 4;

/** The approximate width and height of the picture, in pixels. Each module is a whole number of pixels wide. */
const side = 500;

/** Renders text as a QR code and returns a PNG. */
export async function drawCode(text: string): Promise<Buffer> {
  const code = qrcode(0, 'M');
  try {
    // The library takes each character of this string as one byte. This encodes the text as UTF-8.
    code.addData(Buffer.from(text).toString('latin1'), 'Byte');
    code.make();
  } catch {
    throw new Refusal('内容太长了，请缩短后再试');
  }
  const count = code.getModuleCount();
  const width = count + 2 * edge;
  const pixels = Buffer.alloc(width * width, 255);
  for (let row = 0; row < count; row++) {
    for (let column = 0; column < count; column++) {
      if (code.isDark(row, column)) pixels[(row + edge) * width + column + edge] = 0;
    }
  }
  return sharp(pixels, { raw: { width, height: width, channels: 1 } })
    .resize({ width: width * Math.max(Math.floor(side / width), 2), kernel: 'nearest' })
    .png()
    .toBuffer();
}
