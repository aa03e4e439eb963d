import { wordsOf } from '../notation';
import type { Channels } from '../water';

export interface Piece {
  /** Works name their music by it: never give it to another piece. */
  id: number;
  /** Of its files. */
  name: string;
  title: string;
  /** Words between blanks; the library's categories are among them. */
  tags: string;
  render(): Channels;
}

/** Tones of the chords from below, over the key's own 1. */
const tones: Record<string, string[]> = {
  I: ['1,', '5,', '1', '2', '3', '5'],
  I3: ['3,', '5,', '1', '2', '5', "1'"],
  ii: ['2,', '6,', '1', '2', '4', '6'],
  iii: ['3,', '7,', '2', '3', '5', '7'],
  IV: ['4,', '1', '4', '5', '6', "1'"],
  V: ['5,,', '2,', '5,', '1', '2', '5'],
  V7: ['5,,', '4,', '7,', '2', '4', '5'],
  vi: ['6,,', '3,', '6,', '1', '3', '5'],
};

/** Writes chords as broken ones: `figure` names the tones in their order, each lasting `beats`. */
export const broken = (chords: string, figure: number[], beats = 0.5) =>
  wordsOf(chords)
    .flatMap((chord) => figure.map((tone) => `${tones[chord][tone]}:${beats}`))
    .join(' ');

/** Writes chords as held ones of the named tones. */
export const held = (chords: string, picked: number[], beats: number) =>
  wordsOf(chords)
    .map((chord) => `${picked.map((tone) => tones[chord][tone]).join('+')}:${beats}`)
    .join(' ');
