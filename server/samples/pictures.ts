/** The photos that sample works are made of; drawn skies where none come with the service. */
import { existsSync, readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import sharp from 'sharp';

import { SampleRandom } from './random';

export const samplesFolder = join(__dirname, '../../assets/samples');
const photosFolder = join(samplesFolder, 'photos');

export interface SamplePhoto {
  file: string;
  width: number;
  height: number;
  tags: string[];
}

export function listPhotos(): SamplePhoto[] {
  const index = join(photosFolder, 'index.json');
  return existsSync(index) ? JSON.parse(readFileSync(index, 'utf8')) : skies;
}

export const readPhoto = (file: string): Promise<Buffer> =>
  file.startsWith('sky-') ? drawSky(skies.findIndex((sky) => sky.file === file)) : readFile(join(photosFolder, file));

const colours = [
  ['#f9d5a7', '#e8896b', '#6d4c6f'], ['#cfe3f1', '#8fb8d6', '#3e6b89'], ['#fbe8d3', '#d9a18c', '#8a5a5a'], ['#28324f', '#4a5a8c', '#c98f8f'],
  ['#e6efe2', '#9dbf9e', '#4f7a65'], ['#f3e9f5', '#c2a5cf', '#6f5688'], ['#fff1c9', '#f2b36f', '#a8573f'], ['#d7eef0', '#7fb7b6', '#2f5d62'],
];
const heights = [1440, 1080, 1620];

const skies: SamplePhoto[] = Array.from({ length: 24 }, (_, place) => ({
  file: `sky-${place}.jpg`,
  width: 1080,
  height: heights[place % heights.length],
  tags: [],
}));

function drawSky(place: number): Promise<Buffer> {
  const random = new SampleRandom(place);
  const { width, height } = skies[place];
  const [top, middle, ground] = colours[place % colours.length];
  const hill = (level: number, opacity: number) => {
    const [left, crest, right] = [0, 0, 0].map(() => height * (level + random.next() * 0.12));
    return `<path d="M0 ${left}C${width * 0.3} ${crest - height * 0.1} ${width * 0.6} ${crest + height * 0.1} ${width} ${right}V${height}H0z"
      fill="${ground}" opacity="${opacity}"/>`;
  };
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${middle}"/></linearGradient></defs>
    <rect width="100%" height="100%" fill="url(#sky)"/>
    <circle cx="${width * (0.25 + random.next() * 0.5)}" cy="${height * 0.3}" r="${width * 0.08}" fill="#fff" opacity=".75"/>
    ${hill(0.58, 0.35)}${hill(0.68, 0.6)}${hill(0.8, 1)}
  </svg>`;
  return sharp(Buffer.from(picture)).png({ compressionLevel: 1 }).toBuffer();
}
