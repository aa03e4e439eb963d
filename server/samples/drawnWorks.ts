/** The pictures of the sample works, made with the app's own editor by `scripts/sampleWorks/make.ts`. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { samplesFolder } from './pictures';

export interface DrawnWork {
  /** The photo that it was made from; its own file has the same name. */
  photo: string;
  width: number;
  height: number;
  /** Places in `verses` and `people`. */
  verse: number;
  person: number;
  /** The day that is written on it. */
  date?: string;
  /** The editor's document. */
  template: object;
}

export const worksFolder = join(samplesFolder, 'works');
export const worksFile = join(worksFolder, 'works.json');

export const drawnWorks = (): DrawnWork[] => JSON.parse(readFileSync(worksFile, 'utf8'));
