/** The photos that come with the service: people choose from them, and sample works are made of them. */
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
  /** The topics of verses that it suits. */
  tags: string[];
  /** Where it lies in the photo library, the fitting place first. */
  categories: string[];
  /** What is to be seen, in words that somebody may look for. */
  shows: string[];
  mood: string;
}

const read = (file: string): SamplePhoto[] => JSON.parse(readFileSync(join(photosFolder, file), 'utf8'));

let photos: SamplePhoto[] | undefined;
export const listPhotos = () => (photos ??= read('index.json'));

let grounds: SamplePhoto[] | undefined;
/** Drawn pictures for people's own words: plain colours, posters, faces. */
export const listGrounds = () => (grounds ??= read('grounds.json'));

export interface Illustration {
  file: string;
  title: string;
  width: number;
  height: number;
  tags: string[];
}

/** Wallpapers and small jokes that sample people publish. */
export const listIllustrations = (): Illustration[] =>
  JSON.parse(readFileSync(join(samplesFolder, 'illustrations/index.json'), 'utf8'));

export const readPhoto = (file: string): Promise<Buffer> => readFile(join(photosFolder, file));
