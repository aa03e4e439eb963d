/** Reads PNG files as phones write them: not interlaced, eight bits to a channel, or sixteen where an iPhone's screen shows more colours. */
import { File } from 'expo-file-system';
import { unzlibSync } from 'fflate';

/** By the file's number for them. */
const channelsOf: Record<number, number> = { 0: 1, 2: 3, 4: 2, 6: 4 };

/** The value that lies nearest to what the neighbours promise. */
function nearest(left: number, above: number, corner: number): number {
  const promised = left + above - corner;
  const toLeft = Math.abs(promised - left);
  const toAbove = Math.abs(promised - above);
  const toCorner = Math.abs(promised - corner);
  if (toLeft <= toAbove && toLeft <= toCorner) return left;
  return toAbove <= toCorner ? above : corner;
}

/** By a row's filter: what is to be added to each value. */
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
  if (depth < 8 || !channels || file[28] !== 0) throw new Error('Another kind of PNG');
  /** For each pixel. */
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
      // Each row begins with the number of its filter.
      bytes[at] = rows[at + row + 1] + filter(left, above, corner);
    }
  }
  // Of two bytes the first is the value in eight bits.
  const pixels = depth === 8 ? bytes : bytes.filter((_, at) => at % 2 === 0);
  return { width, height, pixels, channels };
}

/** The system gives out no pixels, but files of them. This one is needed no more. */
export async function takePixels({ uri }: { uri: string }) {
  const file = new File(uri);
  try {
    return pngPixels(await file.bytes());
  } finally {
    file.delete();
  }
}
