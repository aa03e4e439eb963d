/**
 * Decodes PNG files as phones write them: not interlaced, with eight bits per channel, or sixteen on iPhones whose
 * screen has a wide colour gamut.
 */
import { File } from 'expo-file-system';
import { unzlibSync } from 'fflate';

/** The number of channels for each colour type of a PNG file. */
const channelsOf: Record<number, number> = { 0: 1, 2: 3, 4: 2, 6: 4 };

/** Returns the neighbouring value that is closest to the predicted one (the Paeth filter of PNG). */
function nearest(left: number, above: number, corner: number): number {
  const promised = left + above - corner;
  const toLeft = Math.abs(promised - left);
  const toAbove = Math.abs(promised - above);
  const toCorner = Math.abs(promised - corner);
  if (toLeft <= toAbove && toLeft <= toCorner) return left;
  return toAbove <= toCorner ? above : corner;
}

/** The filters of PNG, by their number. Each returns what has to be added to a stored value. */
const filters = [
  () => 0,
  (left: number) => left,
  (_: number, above: number) => above,
  (left: number, above: number) => (left + above) >> 1,
  nearest,
];

export function pngPixels(file: Uint8Array) {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  const [width, height, depth, channels] = [view.getUint32(16), view.getUint32(20), file[24], channelsOf[file[25]]];
  if (depth < 8 || !channels || file[28] !== 0) throw new Error('Unsupported PNG format');
  /** The number of bytes per pixel. */
  const step = (channels * depth) / 8;

  const packed = new Uint8Array(file.length);
  let filled = 0;
  for (let at = 8; at < file.length; at += view.getUint32(at) + 12) {
    if (String.fromCharCode(...file.subarray(at + 4, at + 8)) !== 'IDAT') continue;
    const part = file.subarray(at + 8, at + 8 + view.getUint32(at));
    packed.set(part, filled);
    filled += part.length;
  }
  const rows = unzlibSync(packed.subarray(0, filled));
  const length = width * step;
  const bytes = new Uint8Array(length * height);
  for (let row = 0; row < height; row++) {
    const filter = filters[rows[row * (length + 1)]];
    const start = row * length;
    for (let at = start; at < start + length; at++) {
      const hasLeft = at >= start + step;
      const left = hasLeft ? bytes[at - step] : 0;
      const above = row ? bytes[at - length] : 0;
      const corner = hasLeft && row ? bytes[at - length - step] : 0;
      // Each row begins with a byte that contains the number of its filter.
      bytes[at] = rows[at + row + 1] + filter(left, above, corner);
    }
  }
  // The first byte of a 16-bit colour value is the same value in eight bits.
  const pixels = depth === 8 ? bytes : bytes.filter((_, at) => at % 2 === 0);
  return { width, height, pixels, channels };
}

/**
 * Returns the pixels of a picture file and deletes the file. Phones don't provide pixels directly, so the picture was
 * only saved for this.
 */
export async function takePixels({ uri }: { uri: string }) {
  const file = new File(uri);
  try {
    return pngPixels(await file.bytes());
  } finally {
    file.delete();
  }
}
