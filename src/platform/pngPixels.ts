/** Reads small PNG files as phones write them: eight bits to a channel, not interlaced. */
import { unzlibSync } from 'fflate';

/** By the file's number for them. */
const channelsOf: Record<number, number> = { 0: 1, 2: 3, 4: 2, 6: 4 };

/** The value that lies nearest to what the neighbours promise. */
function nearest(left: number, above: number, corner: number): number {
  const promised = left + above - corner;
  const [toLeft, toAbove, toCorner] = [left, above, corner].map((value) => Math.abs(promised - value));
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

export function pngPixels(file: Uint8Array): { pixels: Uint8Array; channels: number } {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  const [width, height, depth, channels] = [view.getUint32(16), view.getUint32(20), file[24], channelsOf[file[25]]];
  if (depth !== 8 || !channels || file[28] !== 0) throw new Error('Another kind of PNG');

  const packed: number[] = [];
  for (let at = 8; at < file.length; at += view.getUint32(at) + 12) {
    const isData = String.fromCharCode(...file.subarray(at + 4, at + 8)) === 'IDAT';
    if (isData) packed.push(...file.subarray(at + 8, at + 8 + view.getUint32(at)));
  }
  const rows = unzlibSync(Uint8Array.from(packed));
  const length = width * channels;
  const pixels = new Uint8Array(length * height);
  for (let row = 0; row < height; row++) {
    const filter = filters[rows[row * (length + 1)]];
    for (let column = 0; column < length; column++) {
      const at = row * length + column;
      const before = column >= channels ? channels : 0;
      const left = before && pixels[at - before];
      const above = row && pixels[at - length];
      const corner = before && row && pixels[at - length - before];
      pixels[at] = rows[row * (length + 1) + 1 + column] + filter(left, above, corner);
    }
  }
  return { pixels, channels };
}
