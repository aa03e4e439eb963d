import type { QrReader } from './contracts';
import { loadImage, withAddress } from './drawPicture.web';
import { readBlob } from './fileStore.web';
import { readCode } from './qrPixels.web';

/**
 * The sizes at which a picture is searched for a QR code: the longest side in pixels. A code that fills the picture is
 * found faster at a small size. A small code needs all pixels of the picture.
 */
const looks = [800, 1600, 3200];

export const qrCode: QrReader = {
  async read(uri) {
    return withAddress(await readBlob(uri), async (address) => {
      const image = await loadImage(address);
      const size = { width: image.naturalWidth, height: image.naturalHeight };
      for (const longest of looks) {
        const text = readCode(image, size, longest);
        if (text) return text;
      }
      return null;
    });
  },
};
