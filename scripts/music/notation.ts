/**
 * Reads numbered musical notation (简谱): 1 to 7 are the steps of the key, 0 is a rest.
 *
 *     p 6, 1 2:2 | /3:1.5 >2:.5 1+5:3 0
 *
 * `'` and `,` raise and lower a note by an octave, and `:2` at the end makes it two beats long. `/` and `^` slide into
 * the note from below and from above, `>` continues the previous note without a new attack, `*` is a harmonic, `+`
 * joins simultaneous notes. `pp p mp mf f` set the dynamics from there on. Bar lines have no effect.
 */
import { chance } from './signal';

export interface Note {
  /** The start and end of the note, in seconds. */
  start: number;
  end: number;
  /** The loudness of the note, from 0 to 1. */
  loud: number;
  /** The pitch over time; the first entry is the start of the note. Pitches are MIDI note numbers: 69 is 440 Hz. */
  path: { at: number; pitch: number }[];
  /** The interval from which the note slides to its pitch, in semitones. */
  approach: number;
  isHarmonic: boolean;
}

/** Converts beats to seconds. */
export type Clock = (beat: number) => number;

/** Splits a score into words. Bar lines and line breaks are ignored. */
export const wordsOf = (score: string) => score.split(/[\s|]+/).filter(Boolean);

const steps = [0, 0, 2, 4, 5, 7, 9, 11];
const loudness: Record<string, number> = { pp: 0.35, p: 0.5, mp: 0.63, mf: 0.78, f: 0.95 };
const token = /^([*/^>]?)([0-7])([#b]?)([',]*)(?::([\d.]+))?$/;

/**
 * Returns the timing of a human player for a score with this number of beats: each phrase speeds up slightly in its
 * middle and slows down at its end, and the last beats become slower.
 */
export function clock(beats: number, bpm: number, { phrase = 8, sway = 0.05, start = 0.4 } = {}): Clock {
  return (beat) => {
    const turn = (2 * Math.PI * beat) / phrase;
    const late = Math.max(0, beat - (beats - 6));
    return start + (60 / bpm) * (beat + (sway * phrase * Math.sin(turn)) / (2 * Math.PI) + 0.035 * late * late);
  };
}

interface Reading {
  /** The pitch of the first step of the key, which the notation writes as 1. */
  key: number;
  clock: Clock;
  /** The beat on which the part starts. */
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
      // Small random deviations make the timing sound human.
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

/** The length of a score, in beats. */
export const beatsOf = (score: string) =>
  wordsOf(score)
    .filter((word) => /\d/.test(word))
    .reduce((sum, word) => sum + lengthOf(word), 0);

/** The pitch of the note at a time. It takes `glide` seconds to change from one entry of its path to the next. */
export function pitchAt({ start, path, approach }: Note, time: number, glide: number): number {
  let { pitch } = path[0];
  if (approach) pitch += approach * (1 - ease((time - start - 0.05) / (glide * 1.2)));
  for (let index = 1; index < path.length; index++) {
    const step = path[index].pitch - path[index - 1].pitch;
    pitch += step * ease((time - path[index].at) / glide + 0.3);
  }
  return pitch;
}

const ease = (part: number) => (part <= 0 ? 0 : part >= 1 ? 1 : part * part * (3 - 2 * part));
