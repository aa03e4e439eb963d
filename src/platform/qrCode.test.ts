/** @jest-environment node */
import { scanFromURLAsync } from 'expo-camera';
import qrcode from 'qrcode-generator';
import sharp from 'sharp';

import { qrCode } from './qrCode';

const mockFile = { bytes: jest.fn(), delete: jest.fn() };
jest.mock('expo-camera', () => ({ scanFromURLAsync: jest.fn() }));
jest.mock('expo-file-system', () => ({ File: jest.fn(() => mockFile) }));
jest.mock('./pictures', () => ({ pictures: { resize: async () => ({ uri: 'file:///small.png' }) } }));

/** A picture as Android writes it, without transparency. */
async function draw(text: string) {
  const code = qrcode(0, 'M');
  code.addData(text);
  code.make();
  const drawn = sharp(Buffer.from(code.createSvgTag({ cellSize: 6, margin: 24 })));
  return new Uint8Array(await drawn.flatten({ background: '#ffffff' }).png().toBuffer());
}

it("reads the code of a picture on an Android phone without Google's shop", async () => {
  jest.mocked(scanFromURLAsync).mockRejectedValue(new Error('Google Play services are missing'));
  mockFile.bytes.mockResolvedValue(await draw('quillet:42'));
  expect(await qrCode.read('file:///card.jpg')).toBe('quillet:42');
  expect(mockFile.delete).toHaveBeenCalled();
});
