import { wordsOf } from '../notation';
import type { Channels } from '../water';

export interface Piece {
  /** Works refer to their music by this id, so never reuse it for another piece. */
  id: number;
  /** The name of the audio and cover files. */
  name: string;
  title: string;
  /** Search terms, separated by spaces, which include the library's categories. */
  tags: string;
  render(): Channels;
}

/** The notes of each chord from low to high, relative to the key. */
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

/** Writes chords as arpeggios. `figure` has the indices of the notes, each `beats` long. */
export const broken = (chords: string, figure: number[], beats = 0.5) =>
  wordsOf(chords)
    .flatMap((chord) => figure.map((tone) => `${tones[chord][tone]}:${beats}`))
    .join(' ');

/** Writes sustained chords with the selected notes. */
export const held = (chords: string, picked: number[], beats: number) =>
  wordsOf(chords)
    .map((chord) => `${picked.map((tone) => tones[chord][tone]).join('+')}:${beats}`)
    .join(' ');
