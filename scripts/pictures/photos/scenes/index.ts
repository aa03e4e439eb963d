/*
 * Joins the shots of eleven scene modules into one list, in the order in which they are spread
 * below, which is not the order of the imports.
 */
import type { Shot } from '../shot';
import { evenings } from './evenings';
import { fields } from './fields';
import { gardens } from './gardens';
import { mountains } from './mountains';
import { places } from './places';
import { ponds } from './ponds';
import { sea } from './sea';
import { skies } from './skies';
import { table } from './table';
import { textures } from './textures';
import { winter } from './winter';

export const shots: Shot[] = [...mountains, ...skies, ...sea, ...gardens, ...table, ...winter, ...ponds, ...places, ...fields, ...textures, ...evenings];
