/**
 * Detects the format of a picture by the first bytes of its file, because file names and MIME types are often wrong.
 */

/** The formats that all browsers can show and that the service accepts. */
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

/** Whether a picture is a HEIC photo, as iPhones take them. */
export const isHeic = (bytes: Uint8Array) => /^.{4}ftyp(hei|hev|mif|msf)/s.test(textOf(bytes));

/** Whether a file is an MP4 or MOV video. HEIC and AVIF pictures have the same container format. */
export const isVideo = (bytes: Uint8Array) => /^.{4}ftyp(?!hei|hev|mif|msf|avi)/s.test(textOf(bytes));

/** Whether a picture may have transparent parts. AVIF files contain the name of their alpha channel. */
export const mayBeClear = (bytes: Uint8Array) =>
  /^(png|gif|webp)$/.test(kindOf(bytes) ?? '') || textOf(bytes).includes('auxiliary:alpha');

const endOfJpeg = [0xff, 0xd9];
/** "IEND", the name of the last chunk of a PNG file. */
const endOfPng = [0x49, 0x45, 0x4e, 0x44];

function has(bytes: Uint8Array, mark: number[], from: number): boolean {
  for (let at = bytes.indexOf(mark[0], from); at >= 0; at = bytes.indexOf(mark[0], at + 1)) {
    if (mark.every((byte, index) => bytes[at + index] === byte)) return true;
  }
  return false;
}

/**
 * Returns where the compressed data of a JPEG begins. The header before it can contain a preview picture with an end
 * marker of its own.
 */
function afterHeader(jpeg: Uint8Array): number {
  let at = 2;
  while (jpeg[at] === 0xff && jpeg[at + 1] !== 0xda)
    at += jpeg[at + 1] === 0xff ? 1 : 2 + (jpeg[at + 2] << 8) + jpeg[at + 3];
  return at;
}

/** Returns the length of a WebP file according to its header. */
const lengthOfWebp = (bytes: Uint8Array) => 8 + new DataView(bytes.buffer, bytes.byteOffset).getUint32(4, true);

/** Whether a picture file is complete. Browsers show a truncated picture as far as it goes, and report no error. */
export function isWholePicture(bytes: Uint8Array): boolean {
  const kind = kindOf(bytes);
  if (kind === 'jpg') return has(bytes, endOfJpeg, afterHeader(bytes));
  if (kind === 'png') return has(bytes, endOfPng, 0);
  return kind !== 'webp' || bytes.length >= lengthOfWebp(bytes);
}
