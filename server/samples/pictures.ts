/** The photos that sample works are made of. */
import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

export const samplesFolder = join(__dirname, '../../assets/samples');
const photosFolder = join(samplesFolder, 'photos');

export interface SamplePhoto {
  file: string;
  width: number;
  height: number;
  tags: string[];
}

export const listPhotos = (): SamplePhoto[] => JSON.parse(readFileSync(join(photosFolder, 'index.json'), 'utf8'));

export const readPhoto = (file: string): Promise<Buffer> => readFile(join(photosFolder, file));
