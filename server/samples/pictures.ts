/** The photos that come with the service. They form the photo library, and the sample works are made from them. */
import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

export const samplesFolder = join(__dirname, '../../assets/samples');
export const photosFolder = join(samplesFolder, 'photos');

export interface SamplePhoto {
  file: string;
  title: string;
  width: number;
  height: number;
  /** The tags of the verses that suit this photo. */
  tags: string[];
  /** The categories of the photo library that contain the photo, the most suitable one first. */
  categories: string[];
  /** Search terms for what the photo shows. */
  shows: string[];
  mood: string;
}

const read = (file: string): SamplePhoto[] => JSON.parse(readFileSync(join(photosFolder, file), 'utf8'));

let photos: SamplePhoto[] | undefined;
export const listPhotos = () => (photos ??= read('index.json'));

let grounds: SamplePhoto[] | undefined;
/** Returns drawn backgrounds for the user's own text: plain colours, posters, faces. */
export const listGrounds = () => (grounds ??= read('grounds.json'));

export interface Illustration {
  file: string;
  title: string;
  width: number;
  height: number;
  tags: string[];
}

/** Returns the wallpapers and cartoons that the sample people publish. */
export const listIllustrations = (): Illustration[] =>
  JSON.parse(readFileSync(join(samplesFolder, 'illustrations/index.json'), 'utf8'));

export const readPhoto = (file: string): Promise<Buffer> => readFile(join(photosFolder, file));
