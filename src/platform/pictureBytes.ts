/** What the first bytes of a picture tell. Names and types of files are often wrong. */

/** The formats that every browser shows and that the service takes. */
export type PictureKind = 'jpg' | 'png' | 'gif' | 'webp';

/** How many bytes of a file the functions below need, except for `isWholePicture`. */
export const startLength = 1000;

const textOf = (bytes: Uint8Array) => String.fromCharCode(...bytes.subarray(0, startLength));

export function kindOf(bytes: Uint8Array): PictureKind | undefined {
  const start = textOf(bytes);
  if (start.startsWith('\xff\xd8\xff')) return 'jpg';
  if (start.startsWith('\x89PNG\r\n\x1a\n')) return 'png';
  if (start.startsWith('GIF8')) return 'gif';
  return /^RIFF.{4}WEBP/s.test(start) ? 'webp' : undefined;
}

/** A photo as iPhones take it. */
export const isHeic = (bytes: Uint8Array) => /^.{4}ftyp(hei|hev|mif|msf)/s.test(textOf(bytes));

/** MP4 and MOV. HEIC and AVIF pictures have the same container. */
export const isVideo = (bytes: Uint8Array) => /^.{4}ftyp(?!hei|hev|mif|msf|avi)/s.test(textOf(bytes));

/** Whether a picture may have transparent parts. AVIF files name their alpha channel. */
export const mayBeClear = (bytes: Uint8Array) =>
  /^(png|gif|webp)$/.test(kindOf(bytes) ?? '') || textOf(bytes).includes('auxiliary:alpha');

const endOfJpeg = [0xff, 0xd9];
/** "IEND" */
const endOfPng = [0x49, 0x45, 0x4e, 0x44];

function has(bytes: Uint8Array, mark: number[], from: number): boolean {
  for (let at = bytes.indexOf(mark[0], from); at >= 0; at = bytes.indexOf(mark[0], at + 1)) {
    if (mark.every((byte, place) => bytes[at + place] === byte)) return true;
  }
  return false;
}

/** Where the picture itself begins: the preview before it has an end of its own. */
function afterHeader(jpeg: Uint8Array): number {
  let at = 2;
  while (jpeg[at] === 0xff && jpeg[at + 1] !== 0xda)
    at += jpeg[at + 1] === 0xff ? 1 : 2 + (jpeg[at + 2] << 8) + jpeg[at + 3];
  return at;
}

/** WebP files begin with their length. */
const lengthOfWebp = (bytes: Uint8Array) => 8 + new DataView(bytes.buffer, bytes.byteOffset).getUint32(4, true);

/** Whether a file has its end: browsers show one that was cut off as far as it goes, and say nothing. */
export function isWholePicture(bytes: Uint8Array): boolean {
  const kind = kindOf(bytes);
  if (kind === 'jpg') return has(bytes, endOfJpeg, afterHeader(bytes));
  if (kind === 'png') return has(bytes, endOfPng, 0);
  return kind !== 'webp' || bytes.length >= lengthOfWebp(bytes);
}
