/** The pictures of the sample works: photos that come with the service, or drawn skies where there are none. */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';

import type { Service } from '../contracts';
import { samplesFolder } from '../site';
import { SampleRandom } from './random';

export interface SamplePicture {
  /** A stored path. */
  image: string;
  width: number;
  height: number;
  tags: string[];
}

interface Photo {
  file: string;
  title: string;
  width: number;
  height: number;
  tags: string[];
}

function photos(): SamplePicture[] {
  const index = join(samplesFolder, 'photos/index.json');
  if (!existsSync(index)) return [];
  const list: Photo[] = JSON.parse(readFileSync(index, 'utf8'));
  return list.map(({ file, width, height, tags }) => ({ image: `/samples/photos/${file}`, width, height, tags }));
}

const skies = [
  ['#f9d5a7', '#e8896b', '#6d4c6f'], ['#cfe3f1', '#8fb8d6', '#3e6b89'], ['#fbe8d3', '#d9a18c', '#8a5a5a'], ['#28324f', '#4a5a8c', '#c98f8f'],
  ['#e6efe2', '#9dbf9e', '#4f7a65'], ['#f3e9f5', '#c2a5cf', '#6f5688'], ['#fff1c9', '#f2b36f', '#a8573f'], ['#d7eef0', '#7fb7b6', '#2f5d62'],
];
const shapes: [number, number][] = [[1080, 1440], [1080, 1080], [1080, 1620], [1440, 1080]];

async function drawSky(service: Service, place: number): Promise<SamplePicture> {
  const random = new SampleRandom(place);
  const [width, height] = shapes[place % shapes.length];
  const [top, middle, ground] = skies[place % skies.length];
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
  const bytes = await sharp(Buffer.from(picture)).jpeg({ quality: 88 }).toBuffer();
  return { image: await service.files.save(bytes, { userId: 0, scene: 'sample' }), width, height, tags: [] };
}

export async function samplePictures(service: Service): Promise<SamplePicture[]> {
  const found = photos();
  return found.length > 0 ? found : Promise.all(Array.from({ length: 24 }, (_, place) => drawSky(service, place)));
}
