import type { Design } from '../parts';
import { almanac } from './almanac';
import { classical } from './classical';
import { film } from './film';
import { food } from './food';
import { journal } from './journal';
import { poster } from './poster';
import { quiet } from './quiet';
import { travel } from './travel';
import { verse } from './verse';

/** In the order of the catalogue's sections. */
export const designs: Design[] = [
  ...classical, ...verse, ...almanac, ...travel, ...food, ...film, ...journal, ...poster, ...quiet,
];
