import { scanFromURLAsync } from 'expo-camera';
import jsqr from 'jsqr';

import type { QrReader } from './contracts';
import { pictures } from './pictures';
import { takePixels } from './pngPixels';

/** A code that fills the picture is found sooner with fewer points. With more than these a phone takes too long. */
const looks = [500, 1000];

/** In script, as browsers do it. */
async function readInScript(uri: string): Promise<string | null> {
  for (const maxSide of looks) {
    const { width, height, pixels, channels } = await takePixels(
      await pictures.resize(uri, { maxSide, format: 'PNG' }),
    );
    const colours = new Uint8ClampedArray(width * height * 4);
    for (let at = 0; at < colours.length; at++) {
      const part = channels < 3 ? 0 : at % 4;
      if (part < 3) colours[at] = pixels[(at >> 2) * channels + part];
    }
    const text = jsqr(colours, width, height)?.data;
    if (text) return text;
  }
  return null;
}

export const qrCode: QrReader = {
  async read(uri) {
    try {
      return (await scanFromURLAsync(uri, ['qr']))[0]?.data ?? null;
    } catch {
      // Android reads codes of pictures only where Google's shop is installed.
      return readInScript(uri);
    }
  },
};
