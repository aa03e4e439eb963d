/**
 * The pictures of the sample works: a photo with a verse written on it, as people make them with the
 * app, in columns from the right and with a seal. Their names say what is on them, and each is drawn
 * when somebody first looks at it: a new installation starts at once.
 */
import { join } from 'node:path';
import sharp from 'sharp';

import { people } from './people';
import { readPhoto, type SamplePhoto } from './pictures';
import { type Verse, verses } from './verses';

export const posterFolder = '/samples/posters/';

export const sides = ['left', 'right', 'middle'] as const;
type Side = (typeof sides)[number];

const widest = 1080;

/** A poster's stored path and its size. */
export function posterOf(verse: Verse, photo: SamplePhoto, person: number, side: Side) {
  const width = Math.min(photo.width, widest);
  const height = Math.round((photo.height * width) / photo.width);
  const name = [verses.indexOf(verse), person, side, width, height, photo.file].join('_');
  return { image: posterFolder + name, width, height };
}

/** Draws the poster of a name that `posterOf` gave. */
export async function drawPoster(name: string): Promise<Buffer> {
  const [verse, person, side, width, height, ...file] = name.split('_');
  const size = { width: Number(width), height: Number(height) };
  const photo = await sharp(await readPhoto(file.join('_')))
    .resize({ ...size, fit: 'fill' })
    .png({ compressionLevel: 1 })
    .toBuffer();
  return write(photo, size, verses[Number(verse)], side as Side, people[Number(person)].username[0]);
}

const fontFile = join(
  __dirname,
  '../../node_modules/@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf',
);
let font: Promise<unknown> | undefined;

/** A font file that one text was drawn with is known to all later drawings. */
export const loadFont = () => (font ??= sharp({ text: { text: '永', font: 'Ma Shan Zheng', fontfile: fontFile } }).toBuffer());

const longestColumn = 9;

/** The phrases of a verse, without their marks; long ones go on in the next column. */
function columnsOf(text: string): string[] {
  const phrases = text.split(/[，。？！；、：]/).filter(Boolean);
  return phrases.flatMap((phrase) => {
    const columns = Math.ceil(phrase.length / longestColumn);
    const length = Math.ceil(phrase.length / columns);
    return Array.from({ length: columns }, (_, place) => phrase.slice(place * length, (place + 1) * length));
  });
}

interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** `picture` holds one byte a pixel. */
function isDark(picture: Buffer, width: number, { left, top, width: across, height: down }: Box): boolean {
  let sum = 0;
  let count = 0;
  for (let y = Math.floor(top); y < top + down; y += 8) {
    for (let x = Math.floor(left); x < left + across; x += 8) {
      sum += picture[y * width + x];
      count++;
    }
  }
  return sum / count < 150;
}

const column = (characters: string, x: number, top: number, size: number) =>
  [...characters]
    .map(
      (character, place) =>
        `<text x="${x}" y="${top + (place + 0.85) * size * 1.12}" font-size="${size}">${character}</text>`,
    )
    .join('');

/** `seal`: one character. */
async function write(
  photo: Buffer,
  { width, height }: { width: number; height: number },
  { text, author, source }: Verse,
  side: Side,
  seal: string,
): Promise<Buffer> {
  await loadFont();
  const name = author || source.split('·')[0];
  const columns = columnsOf(text);
  const longest = Math.max(...columns.map((characters) => characters.length));
  const size = Math.min(width * 0.085, (height * 0.62) / (longest * 1.12), (width * 0.7) / (columns.length * 1.45));
  const step = size * 1.45;
  const small = size * 0.46;

  const written = step * columns.length + small * 1.6;
  const margin = width * 0.09;
  const left = { left: margin, middle: (width - written) / 2, right: width - margin - written }[side];
  const top = side === 'middle' ? (height - longest * size * 1.12) / 2 : height * 0.1;
  const box = { left, top, width: written, height: longest * size * 1.12 };
  const dark = isDark(await sharp(photo).greyscale().raw().toBuffer(), width, box);

  const right = left + written;
  const verse = columns
    .map((characters, place) => column(characters, right - size / 2 - place * step, top, size))
    .join('');
  const nameX = left + small / 2;
  const nameTop = top + size * 1.12;
  const sealTop = nameTop + (name.length + 0.5) * small * 1.12;
  const ink = dark ? { text: '#fffdf7', halo: '#000' } : { text: '#26221f', halo: '#fff' };
  const overlay = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <g font-family="Ma Shan Zheng" text-anchor="middle">
      <g fill="none" stroke="${ink.halo}" stroke-width="${size * 0.09}" stroke-linejoin="round" opacity=".18">${verse}</g>
      <g fill="${ink.text}">${verse}${column(name, nameX, nameTop, small)}</g>
      <rect x="${nameX - small * 0.65}" y="${sealTop}" width="${small * 1.3}" height="${small * 1.3}" rx="${small * 0.16}" fill="#b8322a"/>
      <text x="${nameX}" y="${sealTop + small * 0.98}" font-size="${small}" fill="#fff6ec">${seal}</text>
    </g>
  </svg>`;
  return sharp(photo)
    .composite([{ input: Buffer.from(overlay) }])
    .jpeg({ quality: 86 })
    .toBuffer();
}
