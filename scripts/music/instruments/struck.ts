/** Struck instruments: piano, metal bars, bells. */
import type { Note } from '../notation';
import { chance, filter, hertz, noise, rate } from '../signal';

interface Tone {
  frequency: number;
  level: number;
  /** The decay time of the partial, in seconds. */
  ring: number;
}

/** Adds up all partials, which are damped within `release` seconds after the end of the note. */
function ringing(tones: Tone[], note: Note, release: number): Float32Array {
  const held = note.end - note.start;
  const length = Math.ceil((held + release) * rate);
  const sound = new Float32Array(length);
  for (const { frequency, level, ring } of tones) {
    if (frequency > rate * 0.4) continue;
    const turn = (2 * Math.PI * frequency) / rate;
    const loss = 10 ** (-3 / (ring * rate));
    const [first, second] = [2 * loss * Math.cos(turn), loss * loss];
    let [before, now] = [0, level * Math.sin(turn)];
    for (let at = 1; at < length; at++) {
      sound[at] += now;
      [before, now] = [now, first * now - second * before];
    }
  }
  const damping = release * rate;
  return sound.map((sample, at) => {
    const left = Math.min(1, (length - at) / damping);
    return sample * left * left;
  });
}

/** An upright piano with felt in front of its strings and the pedal down. */
export function piano(note: Note): Float32Array {
  const { pitch } = note.path[0];
  const low = hertz(pitch);
  const seed = Math.round(note.start * 1000) + pitch;
  const random = chance(seed);
  const stiffness = 0.00025 * 2 ** ((pitch - 60) / 14);
  const ring = 11 * 2 ** ((55 - pitch) / 17);
  const softness = (0.62 - 0.3 * note.loud) * 2 ** ((pitch - 60) / 26);
  const tones: Tone[] = [];
  for (let number = 1; number <= 16; number++) {
    const frequency = low * number * Math.sqrt(1 + stiffness * number * number);
    const level = (Math.exp(-softness * (number - 1)) * Math.abs(Math.sin(Math.PI * number * 0.12))) / 0.37;
    const own = ring / (1 + 0.35 * (number - 1));
    // Each key has several strings: most decay quickly, one rings longer.
    tones.push({ frequency, level: 0.7 * level, ring: own * 0.45 });
    tones.push({ frequency: frequency * (1 + 0.0003 + 0.0003 * random()), level: 0.3 * level, ring: own * 1.3 });
  }
  const sound = ringing(tones, note, 1.8);
  const felt = noise(3000, seed);
  const thud = filter('low', 260, 0.7);
  const attack = 0.004 * rate;
  // Long strings of the piano are louder.
  const size = 0.2 * note.loud * 2 ** ((pitch - 60) / 36);
  return sound.map((sample, at) => {
    const knock = at < 3000 ? 1.1 * thud(felt[at]) * Math.exp(-at / 500) : 0;
    return size * (sample * Math.min(1, at / attack) + knock);
  });
}

const bars = (ratios: [ratio: number, level: number, ring: number][], release: number, attack = 0.001) =>
  (note: Note): Float32Array => {
    const { pitch } = note.path[0];
    const shorter = 2 ** ((72 - pitch) / 20);
    const tones = ratios.map(([ratio, level, ring]) => ({
      frequency: hertz(pitch) * ratio,
      level: level * note.loud ** (ratio > 1 ? 1.5 : 1),
      ring: ring * shorter,
    }));
    return ringing(tones, note, release).map((sample, at) => 0.5 * sample * Math.min(1, at / (attack * rate)));
  };

/** The celesta: small steel bars above wooden resonators. */
export const celesta = bars([[1, 1, 3.6], [1.002, 0.3, 5], [3.98, 0.2, 0.9], [9.6, 0.05, 0.25]], 1.6);

/** A wind chime of thin tubes. */
export const chime = bars([[1, 0.8, 4], [2.76, 0.45, 2.4], [5.4, 0.2, 1.1], [8.93, 0.06, 0.5]], 2.5);

/** The bronze bell of a temple. Each partial is a pair of slightly different frequencies, which beat slowly. */
export const templeBell = bars(
  [
    [0.5, 0.7, 16], [0.5013, 0.6, 16], [1, 0.8, 10], [1.0021, 0.5, 10], [1.19, 0.45, 7], [1.193, 0.3, 7],
    [1.56, 0.25, 5],
    // The speakers of phones only play the partials from here on.
    [2, 0.8, 12], [2.0013, 0.5, 12], [2.52, 0.2, 3], [2.66, 0.15, 2.4], [3.3, 0.12, 1.6], [4.1, 0.08, 1], [5.4, 0.05, 0.5],
  ],
  6,
  0.006,
);
