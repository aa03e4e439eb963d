import type { Shot } from '../shot';
import { desk } from './desk';
import { evenings } from './evenings';
import { fields } from './fields';
import { gardens } from './gardens';
import { lakes } from './lakes';
import { mountains } from './mountains';
import { ponds } from './ponds';
import { sea } from './sea';
import { skies } from './skies';
import { streets } from './streets';
import { table } from './table';
import { textures } from './textures';
import { winter } from './winter';

export const shots: Shot[] = [
  ...mountains,
  ...skies,
  ...sea,
  ...lakes,
  ...ponds,
  ...gardens,
  ...fields,
  ...winter,
  ...streets,
  ...evenings,
  ...table,
  ...desk,
  ...textures,
];
