/**
 * Removes metadata from uploaded pictures and videos, such as the place, the time and the camera model. The image data
 * itself is copied unchanged, without recompression.
 */
import { open, type FileHandle } from 'node:fs/promises';

import type { PictureKind } from '@/platform/pictureBytes';

/**
 * Copies the segments before the first scan, except those with metadata, then everything up to the end of the image.
 */
function plainJpeg(bytes: Buffer): Buffer {
  const kept = [bytes.subarray(0, 2)];
  for (let at = 2; ;) {
    // JPEG allows any number of fill bytes before a marker.
    while (bytes[at] === 0xff && bytes[at + 1] === 0xff) at++;
    const marker = bytes[at + 1];
    const next = at + 2 + bytes.readUInt16BE(at + 2);
    const isNote = marker === 0xfe || (marker >= 0xe1 && marker <= 0xef);
    // The ICC profile and the Adobe segment (APP14) are needed to display the colours correctly.
    const isColour =
      (marker === 0xe2 && bytes.toString('latin1', at + 4, at + 15) === 'ICC_PROFILE') || marker === 0xee;
    if (marker === 0xda) {
      const end = bytes.indexOf(Buffer.from([0xff, 0xd9]), next);
      return Buffer.concat([...kept, bytes.subarray(at, end < 0 ? undefined : end + 2)]);
    }
    if (bytes[at] !== 0xff) throw new Error('Invalid JPEG file');
    if (!isNote || isColour) kept.push(bytes.subarray(at, next));
    at = next;
  }
}

const pngParts = /^(IHDR|PLTE|IDAT|IEND|tRNS|gAMA|cHRM|sRGB|iCCP|cICP|sBIT|pHYs|acTL|fcTL|fdAT)$/;

function plainPng(bytes: Buffer): Buffer {
  const kept = [bytes.subarray(0, 8)];
  for (let at = 8; at + 12 <= bytes.length;) {
    const name = bytes.toString('latin1', at + 4, at + 8);
    const next = at + 12 + bytes.readUInt32BE(at);
    if (pngParts.test(name)) kept.push(bytes.subarray(at, next));
    if (name === 'IEND') break;
    at = next;
  }
  return Buffer.concat(kept);
}

const webpParts = /^(VP8 |VP8L|VP8X|ALPH|ANIM|ANMF|ICCP)$/;

function plainWebp(bytes: Buffer): Buffer {
  const kept: Buffer[] = [];
  for (let at = 12; at + 8 <= bytes.length;) {
    const name = bytes.toString('latin1', at, at + 4);
    const length = bytes.readUInt32LE(at + 4);
    const next = at + 8 + length + (length % 2);
    if (webpParts.test(name)) kept.push(Buffer.from(bytes.subarray(at, next)));
    // Clears the flags in the header that announce EXIF and XMP chunks.
    if (name === 'VP8X') kept.at(-1)![8] &= ~0x0c;
    at = next;
  }
  const start = Buffer.from(bytes.subarray(0, 12));
  start.writeUInt32LE(4 + kept.reduce((sum, { length }) => sum + length, 0), 4);
  return Buffer.concat([start, ...kept]);
}

function plainGif(bytes: Buffer): Buffer {
  const colours = (flags: number) => (flags & 0x80 ? 3 * 2 ** ((flags & 7) + 1) : 0);
  const afterBlocks = (at: number) => {
    while (bytes[at]) at += bytes[at] + 1;
    return at + 1;
  };
  let at = 13 + colours(bytes[10]);
  const kept = [bytes.subarray(0, at)];
  while (at < bytes.length && bytes[at] !== 0x3b) {
    const isPicture = bytes[at] === 0x2c;
    if (!isPicture && bytes[at] !== 0x21) throw new Error('Invalid GIF file');
    const next = afterBlocks(isPicture ? at + 11 + colours(bytes[at + 9]) : at + 2);
    // Besides the frames, keep the blocks with their duration and the number of repetitions.
    const isTiming = bytes[at + 1] === 0xf9 || bytes.toString('latin1', at + 3, at + 11) === 'NETSCAPE';
    if (isPicture || isTiming) kept.push(bytes.subarray(at, next));
    at = next;
  }
  return Buffer.concat([...kept, Buffer.from([0x3b])]);
}

const ways = { jpg: plainJpeg, png: plainPng, webp: plainWebp, gif: plainGif };

/** Returns the picture without its metadata. Throws if the file is damaged. */
export const plainPicture = (bytes: Buffer, kind: PictureKind): Buffer => ways[kind](bytes);

/** Boxes of an MP4 file that can contain boxes with metadata. */
const holders = /^(moov|trak|mdia|minf|moof|traf)$/;
const notes = /^(udta|meta|uuid)$/;

/**
 * Overwrites the metadata of a video with zeros in place. Removing it would shift the audio and video data, which
 * players find by byte offsets.
 */
async function blankNotes(file: FileHandle, from: number, to: number): Promise<void> {
  const head = Buffer.alloc(16);
  for (let at = from; at + 8 <= to;) {
    await file.read(head, 0, 16, at);
    const name = head.toString('latin1', 4, 8);
    const isLong = head.readUInt32BE(0) === 1;
    const length = isLong ? Number(head.readBigUInt64BE(8)) : head.readUInt32BE(0) || to - at;
    const start = at + (isLong ? 16 : 8);
    const end = Math.min(at + length, to);
    if (length < 8) throw new Error('Invalid video file');
    if (holders.test(name)) await blankNotes(file, start, end);
    if (notes.test(name)) {
      await file.write('free', at + 4, 'latin1');
      for (let offset = start; offset < end; offset += 65536) {
        await file.write(Buffer.alloc(Math.min(65536, end - offset)), 0, undefined, offset);
      }
    }
    at += length;
  }
}

export async function clearVideoNotes(path: string): Promise<void> {
  const file = await open(path, 'r+');
  try {
    await blankNotes(file, 0, (await file.stat()).size);
  } finally {
    await file.close();
  }
}
