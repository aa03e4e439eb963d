/**
 * Plucked strings (Karplus-Strong synthesis): a short impulse circulates in a delay line as long as the string, and
 * loses its high frequencies.
 */
import { type Note, pitchAt } from '../notation';
import { drift, filter, hertz, noise, rate } from '../signal';

interface Character {
  /** The decay time of the string, in seconds. */
  ring: number;
  /** The damping of the string's high frequencies, from 0 to 0.5. */
  softness: number;
  /** The cut-off frequencies of the pluck for quiet and for loud notes, in Hz. */
  brightness: [number, number];
  /** Where the string is plucked, as a fraction of its length. */
  place: number;
  glide: number;
  /** The depth of the vibrato on long notes, in semitones. */
  rocking: number;
}

const guqinString: Character = {
  ring: 13, softness: 0.26, brightness: [500, 2600], place: 0.21, glide: 0.2, rocking: 0.22,
};
const zhengString: Character = {
  ring: 4.5, softness: 0.14, brightness: [1500, 5200], place: 0.13, glide: 0.12, rocking: 0.16,
};

/** The impulse of the finger: a soft edge with some noise, and its reflection from the end of the string. */
function push(note: Note, period: number, { brightness, place }: Character, seed: number): Float32Array {
  const [quiet, loud] = brightness;
  const edge = quiet + (loud - quiet) * note.loud ** 1.5;
  const low = [filter('low', edge, 0.6), filter('low', edge * 1.6, 0.6)];
  const skin = noise(Math.ceil(period * 2), seed);
  const length = Math.ceil(period * 2 + 200);
  const single = Float32Array.from({ length }, (_, at) => {
    const corner = at < 6 ? 1 : 0;
    const scratch = at < period ? 0.05 * skin[at] * (1 - at / period) : 0;
    return low.reduce((sample, pass) => pass(sample), corner + scratch);
  });
  const delay = Math.round(period * place);
  return single.map((sample, at) => sample - (at >= delay ? single[at - delay] : 0));
}

/** The vibration of the string in one plane. */
function swing(note: Note, character: Character, detune: number, ring: number, length: number, seed: number) {
  const { softness, glide, rocking } = character;
  const sound = new Float32Array(length);
  const size = 4096;
  const string = new Float32Array(size);
  const wander = drift(5.2, seed);
  const excitation = push(note, rate / hertz(pitchAt(note, note.start, glide)), character, seed);
  let before = 0;
  let frequency = 0;
  let loss = 0;
  for (let at = 0; at < length; at++) {
    if (at % 16 === 0) {
      const time = at / rate;
      const held = Math.min(Math.max((time - 0.45) / 0.5, 0), 1) * Math.exp(-time * 0.5);
      const rock = note.isHarmonic ? 0 : rocking * held * Math.sin(2 * Math.PI * (4.6 * time + 0.15 * wander(time)));
      frequency = hertz(pitchAt(note, note.start + time, glide) + rock) * detune;
      loss = 10 ** (-3 / (frequency * ring));
    }
    // Interpolates between four samples, because the length of the string isn't a whole number of samples.
    const place = at - (rate / frequency - softness);
    const whole = Math.floor(place);
    const d = place - whole;
    const a = string[(whole - 1 + size) & (size - 1)];
    const b = string[(whole + size) & (size - 1)];
    const c = string[(whole + 1 + size) & (size - 1)];
    const e = string[(whole + 2 + size) & (size - 1)];
    const back =
      (-a * d * (d - 1) * (d - 2)) / 6 +
      (b * (d + 1) * (d - 1) * (d - 2)) / 2 -
      (c * (d + 1) * d * (d - 2)) / 2 +
      (e * (d + 1) * d * (d - 1)) / 6;
    const sample = loss * ((1 - softness) * back + softness * before) + (excitation[at] ?? 0);
    before = back;
    string[at & (size - 1)] = sample;
    sound[at] = sample;
  }
  return sound;
}

function pluck(note: Note, character: Character): Float32Array {
  const seed = Math.round(note.start * 1000) + note.path[0].pitch;
  // High strings decay faster. Harmonics are plucked more softly.
  const pitch = note.path[0].pitch;
  const ring = character.ring * 2 ** ((52 - pitch) / 30) * (note.isHarmonic ? 0.8 : 1);
  const own = note.isHarmonic ? { ...character, place: 0.5, brightness: [700, 1500] as [number, number] } : character;
  const length = Math.ceil((note.end - note.start + 0.3 + ring * 0.5) * rate);
  // The string vibrates in two planes with slightly different frequencies.
  const upwards = swing(note, own, 1, ring * 0.7, length, seed);
  const sideways = swing(note, own, 1.0004, ring * 1.2, length, seed);
  const fade = 0.9 * rate;
  return upwards.map(
    (sample, at) => note.loud * (0.65 * sample + 0.35 * sideways[at]) * Math.min(1, (length - at) / fade),
  );
}

/** Adds the resonances of the instrument's body. */
function body(resonances: [frequency: number, q: number, gain: number][]) {
  return (sound: Float32Array): Float32Array => {
    const bands = resonances.map(([frequency, q, gain]) => ({ pass: filter('band', frequency, q), gain }));
    const floor = filter('high', 55);
    return sound.map((sample) => floor(bands.reduce((sum, { pass, gain }) => sum + gain * pass(sample), sample)));
  };
}

const guqinBody = body([[98, 4, 0.5], [185, 6, 0.9], [305, 7, 0.7], [520, 6, 0.5], [880, 5, 0.35]]);
const zhengBody = body([[210, 5, 0.5], [420, 6, 0.6], [760, 5, 0.4], [1350, 4, 0.4]]);

/** The guqin: seven silk strings, dark, with a long decay and many slides. */
export const guqin = (note: Note) => guqinBody(pluck(note, guqinString));

/** The zheng: twenty-one steel strings, clear and bright. */
export const zheng = (note: Note) => zhengBody(pluck(note, zhengString));
