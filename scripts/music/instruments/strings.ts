/** A quiet group of bowed strings for the background. */
import type { Note } from '../notation';
import { drift, hertz, rate, rise } from '../signal';

const players = 5;
const tableSize = 4096;

/** One period of the waveform. Partials above the given number get weaker. */
function turnOf(tones: number): Float32Array {
  // The table holds exactly one period, so it can be read in a circle without a click at the seam.
  return Float32Array.from({ length: tableSize }, (_, index) => {
    let sample = 0;
    for (let tone = 1; tone <= 24; tone++) {
      // `tones` sets where the partials fade out. A pitch of 440 Hz gives 1100 / 440 = 2.5, so
      // partial 5 is multiplied by exp(-(2 ** 1.5)), about 0.06.
      sample += (Math.sin((2 * Math.PI * index * tone) / tableSize) / tone) * Math.exp(-((tone / tones) ** 1.5));
    }
    return sample;
  });
}

export function strings(note: Note): Float32Array {
  // Only the first pitch of the path is used, so a note continued with `>` gets longer but doesn't
  // slide.
  const { pitch } = note.path[0];
  const seed = Math.round(note.start * 1000) + pitch;
  const held = note.end - note.start;
  const length = Math.ceil((held + 1.8) * rate);
  const sound = new Float32Array(length);
  // High notes have fewer partials, so that the group sounds dark.
  const table = turnOf(Math.max(1.2, 1100 / hertz(pitch)));
  for (let player = 0; player < players; player++) {
    const wander = drift(0.9, seed + player * 31);
    let place = (player * tableSize) / players;
    let step = 0;
    for (let at = 0; at < length; at++) {
      if (at % 64 === 0) {
        const time = at / rate;
        // The fixed part detunes the five players by -0.1, -0.05, 0, 0.05 and 0.1 semitones.
        const off = 0.05 * (player - (players - 1) / 2) + 0.05 * wander(time);
        step = (tableSize * hertz(pitch + off)) / rate;
      }
      place = (place + step) % tableSize;
      const whole = Math.floor(place);
      const next = table[(whole + 1) % tableSize];
      sound[at] += table[whole] + (next - table[whole]) * (place - whole);
    }
  }
  // Short notes need a faster attack: one of 1 second rises within 0.5 seconds.
  const attack = Math.min(1.3, held * 0.5);
  return sound.map((sample, at) => {
    const time = at / rate;
    return 0.13 * note.loud * sample * rise(time, 0, attack) * (1 - rise(time, held - 0.2, held + 1.75));
  });
}
