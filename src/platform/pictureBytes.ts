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

/** Whether a file has its end: browsers show one that was cut off as far as it goes, and say nothing. */
export function isWholePicture(type: string, bytes: Uint8Array): boolean {
  if (type === 'image/jpeg' && bytes[0] === 0xff) return has(bytes, endOfJpeg, afterHeader(bytes));
  if (type === 'image/png') return has(bytes, endOfPng, 0);
  return true;
}

/** So many bytes tell of what kind a file is, whatever its name says. */
export const kindMark = 12;

const textOf = (bytes: Uint8Array) => String.fromCharCode(...bytes.subarray(0, kindMark));

/** A photo as iPhones take it. */
export const isHeic = (bytes: Uint8Array) => /^.{4}ftyp(hei|hev|mif|msf)/s.test(textOf(bytes));

/** PNG, GIF and WebP. */
export const mayBeClear = (bytes: Uint8Array) => /^(\x89PNG|GIF8|RIFF.{4}WEBP)/s.test(textOf(bytes));
