import qrcode from 'qrcode-generator';
import sharp from 'sharp';

import { Refusal } from '../../contracts';

/** Cameras find a code by the white around it: four of its squares. */
const edge = 4;

/** About the picture's side, in pixels. Each square of the code takes the same whole number of them. */
const side = 500;

/** A code that phones' cameras read, as a PNG. */
export async function drawCode(text: string): Promise<Buffer> {
  const code = qrcode(0, 'M');
  try {
    // As bytes, one a character.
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
