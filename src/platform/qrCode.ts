import { scanFromURLAsync } from 'expo-camera';
import jsqr from 'jsqr';

import type { QrReader } from './contracts';
import { flattenPixels } from './flattenPixels';
import { pictures } from './pictures';
import { takePixels } from './pngPixels';

/**
 * The sizes at which a picture is searched for a QR code: the longest side in pixels. A code that fills the picture is
 * found faster at the smaller size. Larger sizes than these take too long on a phone.
 */
const looks = [500, 1000];

/** Reads a QR code in JavaScript, as in browsers. */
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
      // Android reads codes in pictures only if Google Play services are installed.
      return readInScript(uri);
    }
    // Phones treat transparent pixels as black, so they don't recognise a black code on a transparent background.
    return text ?? readInScript(uri, { onlyTransparent: true }).catch(() => null);
  },
};
