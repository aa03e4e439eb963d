/** The templates that people choose from. `scripts/templates/make.ts` makes them and draws their pictures. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { samplesFolder } from '../../samples/pictures';

export interface DrawnTemplate {
  /** Its picture has it for a name. */
  id: number;
  name: string;
  /** The section that it stands in, and all else that it is found by. */
  tags: string[];
  width: number;
  height: number;
  /** A document of the photo editor. One with `html` is a template of the markup editor. */
  content: object;
}

export const catalogue: DrawnTemplate[] = JSON.parse(readFileSync(join(samplesFolder, 'templates/templates.json'), 'utf8'));
