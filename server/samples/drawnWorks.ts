/** Reads the pictures of the sample works, which `scripts/sampleWorks/make.ts` has made with the app's own editor. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { samplesFolder } from './pictures';

export interface DrawnWork {
  /** The file name of the background photo. The finished picture has the same file name in `worksFolder`. */
  photo: string;
  width: number;
  height: number;
  /** The indexes of the work's text in `verses` and of its author in `people`. */
  verse: number;
  person: number;
  /** The date that is written on the picture, if any. */
  date?: string;
  /** The document from which the editor rendered the picture. */
  template: object;
}

export const worksFolder = join(samplesFolder, 'works');
export const worksFile = join(worksFolder, 'works.json');

export const drawnWorks = (): DrawnWork[] => JSON.parse(readFileSync(worksFile, 'utf8'));
