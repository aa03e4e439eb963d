/**
 * Reads music in numbers: 1 to 7 are the steps of the key, 0 is a rest.
 *
 *     p 6, 1 2:2 | /3:1.5 >2:.5 1+5:3 0
 *
 * `'` and `,` lift and lower by an octave, `:2` at the end lasts two beats. `/` and `^` slide into the note from below
 * and from above, `>` goes on from the note before without a new beginning, `*` is a harmonic, `+` joins
 * notes that sound together. `pp p mp mf f` hold from there on; bars are for the eye.
 */
import { chance } from './signal';

export interface Note {
  /** Seconds. */
  start: number;
  end: number;
  /** 0 to 1. */
  loud: number;
  /** Where the pitch goes; the first place is the beginning. Pitches are semitones, 69 is 440 Hz. */
  path: { at: number; pitch: number }[];
  /** Semitones between the note's beginning and its pitch. */
  approach: number;
  isHarmonic: boolean;
}

/** The second at which a beat falls. */
export type Clock = (beat: number) => number;

/** Bars and line ends are for the eye. */
export const wordsOf = (score: string) => score.split(/[\s|]+/).filter(Boolean);

const steps = [0, 0, 2, 4, 5, 7, 9, 11];
const loudness: Record<string, number> = { pp: 0.35, p: 0.5, mp: 0.63, mf: 0.78, f: 0.95 };
const token = /^([*/^>]?)([0-7])([#b]?)([',]*)(?::([\d.]+))?$/;

/**
 * Time as a player has it, for a score of so many beats: each phrase leans forward in its middle and takes
 * a breath at its end, and the last beats broaden.
 */
export function clock(beats: number, bpm: number, { phrase = 8, sway = 0.05, start = 0.4 } = {}): Clock {
  return (beat) => {
    const turn = (2 * Math.PI * beat) / phrase;
    const late = Math.max(0, beat - (beats - 6));
    return start + (60 / bpm) * (beat + (sway * phrase * Math.sin(turn)) / (2 * Math.PI) + 0.035 * late * late);
  };
}

interface Reading {
  /** The pitch of 1. */
  key: number;
  clock: Clock;
  /** The beat on which the part begins. */
  from?: number;
  seed?: number;
}

export function read(score: string, { key, clock: at, from = 0, seed = 1 }: Reading): Note[] {
  const random = chance(seed);
  const notes: Note[] = [];
  let beat = from;
  let loud = loudness.mf;
  for (const word of wordsOf(score)) {
    if (word in loudness) {
      loud = loudness[word];
      continue;
    }
    const length = lengthOf(word);
    const together = word.split('+').map((part) => {
      const [, sign, step, accidental, octaves] = token.exec(part) ?? fail(part);
      const octave = octaves.split('').reduce((sum, mark) => sum + (mark === "'" ? 12 : -12), 0);
      const shift = accidental === '#' ? 1 : accidental === 'b' ? -1 : 0;
      return { sign, isRest: step === '0', pitch: key + steps[+step] + shift + octave };
    });
    const [begins, ends] = [at(beat), at(beat + length)];
    for (const { sign, isRest, pitch } of together) {
      if (isRest) continue;
      const last = notes.at(-1);
      if (sign === '>' && last) {
        last.path.push({ at: begins, pitch });
        last.end = ends;
        continue;
      }
      // No hand is as even as a clock.
      const start = begins + (random() - 0.5) * 0.018;
      notes.push({
        start,
        end: ends,
        loud: loud * (0.93 + 0.14 * random()),
        path: [{ at: start, pitch }],
        approach: sign === '/' ? -2 : sign === '^' ? 2 : 0,
        isHarmonic: sign === '*',
      });
    }
    beat += length;
  }
  return notes;
}

function fail(word: string): never {
  throw new Error(`"${word}" is no note`);
}

const lengthOf = (word: string) => Number(word.split(':')[1] ?? 1);

/** How many beats a score lasts. */
export const beatsOf = (score: string) =>
  wordsOf(score)
    .filter((word) => /\d/.test(word))
    .reduce((sum, word) => sum + lengthOf(word), 0);

/** The note's pitch at a time; it takes `glide` seconds from one place of its path to the next. */
export function pitchAt({ start, path, approach }: Note, time: number, glide: number): number {
  let { pitch } = path[0];
  if (approach) pitch += approach * (1 - ease((time - start - 0.05) / (glide * 1.2)));
  for (let place = 1; place < path.length; place++) {
    const step = path[place].pitch - path[place - 1].pitch;
    pitch += step * ease((time - path[place].at) / glide + 0.3);
  }
  return pitch;
}

const ease = (part: number) => (part <= 0 ? 0 : part >= 1 ? 1 : part * part * (3 - 2 * part));
