import type { Design } from '../parts';
import { almanac } from './almanac';
import { avatars } from './avatars';
import { books } from './books';
import { classical } from './classical';
import { film } from './film';
import { food } from './food';
import { hours } from './hours';
import { journal } from './journal';
import { poster } from './poster';
import { quiet } from './quiet';
import { seasons } from './seasons';
import { together } from './together';
import { travel } from './travel';
import { verse } from './verse';
import { wishes } from './wishes';

/** The templates in the order of the catalogue's sections. */
export const designs: Design[] = [
  classical, verse, almanac, travel, food, film, journal, poster, quiet, seasons, wishes, hours, together, books, avatars,
].flat();
