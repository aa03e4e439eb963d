/** Bamboo flutes: a few steady partials and breath noise. */
import { type Note, pitchAt } from '../notation';
import { drift, filter, hertz, noise, rate, rise } from '../signal';

interface Character {
  /** The levels of the flute's partials, from the lowest. */
  tones: number[];
  breath: number;
  /** The attack time of a note, in seconds. */
  attack: number;
}

function blow(note: Note, { tones, breath, attack }: Character): Float32Array {
  const seed = Math.round(note.start * 1000);
  const held = note.end - note.start;
  // A flute plays one note at a time, so each note fades out before the next one starts.
  const release = 0.09;
  const length = Math.ceil(held * rate);
  const sound = new Float32Array(length);
  const air = noise(length, seed);
  const wanders = tones.map((_, tone) => drift(5, seed + tone));
  const unrest = drift(4, seed + 99);
  // The breath noise resonates in the tube, mostly at the pitch of the note.
  const tube = filter('band', hertz(note.path[0].pitch), 5);
  const second = filter('band', 2 * hertz(note.path[0].pitch), 6);
  const open = filter('band', 3200, 0.8);
  let phase = 0;
  let step = 0;
  let strength = 0;
  let levels: number[] = [];
  for (let at = 0; at < length; at++) {
    const time = at / rate;
    if (at % 16 === 0) {
      // Vibrato starts only after a while, on long notes.
      const vibrato = rise(time, 0.35, 1.1) * Math.sin(2 * Math.PI * (4.7 * time + 0.12 * unrest(time)));
      const scoop = -0.35 * (1 - rise(time, 0, attack * 1.2));
      const pitch = pitchAt(note, note.start + time, 0.055) + scoop + 0.13 * vibrato + 0.03 * unrest(time * 2);
      step = (2 * Math.PI * hertz(pitch)) / rate;
      const arc = 0.78 + 0.22 * Math.sin(Math.PI * Math.min(time / Math.max(held, 0.6), 1) ** 0.8);
      strength = note.loud * arc * (1 + 0.09 * vibrato) * rise(time, 0, attack) * (1 - rise(time, held - release, held));
      levels = tones.map((level, tone) => level * strength ** (1 + tone * 0.35) * (1 + 0.12 * wanders[tone](time)));
    }
    phase += step;
    let sample = 0;
    for (let tone = 0; tone < levels.length; tone++) sample += levels[tone] * Math.sin(phase * (tone + 1));
    const chiff = 1 + 2.2 * Math.exp(-time / 0.045);
    const wind = 1.6 * tube(air[at]) + 0.8 * second(air[at]) + 0.22 * open(air[at]);
    sound[at] = 0.35 * (sample + breath * strength * chiff * wind);
  }
  return sound;
}

/** The xiao, a long vertical flute: low and hollow. */
export const xiao = (note: Note) => blow(note, { tones: [1, 0.3, 0.2, 0.05, 0.03], breath: 0.11, attack: 0.11 });

/** The dizi, a short transverse flute with a buzzing membrane. */
export const dizi = (note: Note) =>
  blow(note, { tones: [0.8, 0.5, 0.3, 0.2, 0.11, 0.07, 0.04], breath: 0.07, attack: 0.05 });
