import { scanFromURLAsync } from 'expo-camera';
import jsqr from 'jsqr';

import type { QrReader } from './contracts';
import { flattenPixels } from './flattenPixels';
import { pictures } from './pictures';
import { takePixels } from './pngPixels';

/** A code that fills the picture is found sooner with fewer points. With more than these a phone takes too long. */
const looks = [500, 1000];

/** Reads the code in script, as browsers do it. */
async function readInScript(uri: string, { onlyTransparent = false } = {}): Promise<string | null> {
  for (const maxSide of looks) {
    const { width, height, pixels, channels } = await takePixels(
      await pictures.resize(uri, { maxSide, format: 'PNG' }),
    );
    const colours = new Uint8ClampedArray(width * height * 4);
    const [green, blue] = channels < 3 ? [0, 0] : [1, 2];
    for (let from = 0, to = 0; to < colours.length; from += channels, to += 4) {
      colours[to] = pixels[from];
      colours[to + 1] = pixels[from + green];
      colours[to + 2] = pixels[from + blue];
      colours[to + 3] = channels % 2 === 0 ? pixels[from + channels - 1] : 255;
    }
    const wasTransparent = flattenPixels(colours);
    if (onlyTransparent && !wasTransparent) return null;
    const text = jsqr(colours, width, height)?.data;
    if (text) return text;
  }
  return null;
}

export const qrCode: QrReader = {
  async read(uri) {
    let text: string | undefined;
    try {
      text = (await scanFromURLAsync(uri, ['qr']))[0]?.data;
    } catch {
      // Android reads codes of pictures only where Google's shop is installed.
      return readInScript(uri);
    }
    // Phones take transparent pixels for black, so that they see no black code between them.
    return text ?? readInScript(uri, { onlyTransparent: true }).catch(() => null);
  },
};
