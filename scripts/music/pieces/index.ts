/*
 * Joins the collections into the list that `make.ts` renders, in order of their ids.
 */
import { brightPieces } from './bright';
import { flutePieces } from './flute';
import { guqinPieces } from './guqin';
import { pianoPieces } from './piano';
import type { Piece } from './piece';

export const pieces: Piece[] = [...guqinPieces, ...pianoPieces, ...flutePieces, ...brightPieces];
