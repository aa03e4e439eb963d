/** @jest-environment node */
import { scanFromURLAsync } from 'expo-camera';
import qrcode from 'qrcode-generator';
import sharp from 'sharp';

import { qrCode } from './qrCode';

/**
 * The name must start with "mock", because Jest moves the `jest.mock` calls to the top and rejects
 * factories that use other outside variables.
 */
const mockFile = { bytes: jest.fn(), delete: jest.fn() };
jest.mock('expo-camera', () => ({ scanFromURLAsync: jest.fn() }));
jest.mock('expo-file-system', () => ({ File: jest.fn(() => mockFile) }));
jest.mock('./pictures', () => ({ pictures: { resize: async () => ({ uri: 'file:///small.png' }) } }));

/** Returns a QR code as a PNG file in the format that phones write. Without a `background` it is transparent. */
async function draw(text: string, { color = '#000000', background }: { color?: string; background?: string } = {}) {
  // Type 0 picks the smallest code that fits the text. For "quillet:42" that is 21 modules a side,
  // so the drawing is 21 × 6 + 2 × 24 = 174 pixels wide.
  const code = qrcode(0, 'M');
  code.addData(text);
  code.make();
  // Removing the first `rect`, the white background, is what leaves the picture transparent.
  const svg = code
    .createSvgTag({ cellSize: 6, margin: 24 })
    .replace(/<rect[^>]*>/, '')
    .replace(/black/g, color);
  const drawn = sharp(Buffer.from(svg));
  return new Uint8Array(await (background ? drawn.flatten({ background }) : drawn).png().toBuffer());
}

it('reads the code in a picture on an Android phone without Google Play services', async () => {
  // A rejected scan leads to the search in JavaScript without `onlyTransparent`, so this opaque
  // picture is searched too.
  jest.mocked(scanFromURLAsync).mockRejectedValue(new Error('Google Play services are missing'));
  mockFile.bytes.mockResolvedValue(await draw('quillet:42', { background: '#ffffff' }));
  expect(await qrCode.read('file:///card.jpg')).toBe('quillet:42');
  expect(mockFile.delete).toHaveBeenCalled();
});

it.each(['#000000', '#ffffff'])(
  'reads a code in %s on a transparent background, which phones fail to recognise',
  async (color) => {
    // An empty result, unlike a rejection, lets only pictures with transparency be searched. The
    // white code would vanish on a white background, so both colours are tried.
    jest.mocked(scanFromURLAsync).mockResolvedValue([]);
    mockFile.bytes.mockResolvedValue(await draw('quillet:42', { color }));
    expect(await qrCode.read('file:///card.png')).toBe('quillet:42');
  },
);
