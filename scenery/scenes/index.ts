/*
 * Joins the shot lists of the 24 scene modules imported here into a single array, the one place
 * where they come together. The spreads, not the imports, set the order of the shots, so moving a
 * line below reorders the list. A new module needs both an import and a spread, and nothing here
 * checks for repeated names.
 */
import type { Shot } from '../shot';
import { blossoms } from './blossoms';
import { desk } from './desk';
import { evenings } from './evenings';
import { fields } from './fields';
import { forests } from './forests';
import { gardens } from './gardens';
import { heavens } from './heavens';
import { highlands } from './highlands';
import { keepsakes } from './keepsakes';
import { lakes } from './lakes';
import { lanes } from './lanes';
import { mountains } from './mountains';
import { nights } from './nights';
import { ponds } from './ponds';
import { sea } from './sea';
import { shores } from './shores';
import { skies } from './skies';
import { smallJoys } from './smallJoys';
import { stills } from './stills';
import { streets } from './streets';
import { surfaces } from './surfaces';
import { table } from './table';
import { textures } from './textures';
import { winter } from './winter';

export const shots: Shot[] = [
  ...mountains,
  ...highlands,
  ...forests,
  ...skies,
  ...heavens,
  ...nights,
  ...sea,
  ...shores,
  ...lakes,
  ...ponds,
  ...gardens,
  ...blossoms,
  ...fields,
  ...winter,
  ...streets,
  ...lanes,
  ...evenings,
  ...table,
  ...stills,
  ...keepsakes,
  ...smallJoys,
  ...desk,
  ...textures,
  ...surfaces,
];
