/** Mixes the instruments to a piece, with their positions in the stereo field and the reverb of the room. */
import type { Note } from './notation';
import { reverberate } from './room';
import { rate } from './signal';
import type { Channels } from './water';

interface Seat {
  /** The stereo position of the instrument, from -1 (left) to 1 (right). */
  side?: number;
  level?: number;
  /** The level of the reverb for the instrument, which makes it sound further away. */
  far?: number;
}

export class Stage {
  private near: Channels;
  private room: Channels;
  private water?: Channels;

  /** `echo`: the decay time of the reverb, in seconds. */
  constructor(
    readonly seconds: number,
    private echo = 2.4,
  ) {
    const silence = () => new Float32Array(Math.ceil(seconds * rate));
    this.near = [silence(), silence()];
    this.room = [silence(), silence()];
  }

  play(instrument: (note: Note) => Float32Array, notes: Note[], { side = 0, level = 1, far = 0.3 }: Seat = {}) {
    const angle = ((side + 1) * Math.PI) / 4;
    const sides = [Math.cos(angle), Math.sin(angle)].map((part) => part * Math.SQRT2 * level);
    for (const note of notes) {
      const sound = instrument(note);
      const start = Math.round(note.start * rate);
      const end = Math.min(sound.length, this.near[0].length - start);
      for (let at = 0; at < end; at++) {
        for (const channel of [0, 1]) {
          const sample = sound[at] * sides[channel];
          this.near[channel][start + at] += sample;
          this.room[channel][start + at] += sample * far;
        }
      }
    }
    return this;
  }

  /** Adds sounds of nature, which have no reverb. */
  surround(sound: Channels, level = 1) {
    this.water = sound.map((side) => side.map((sample) => sample * level)) as Channels;
    return this;
  }

  /** Returns the finished piece. It ends in silence, so that it can loop. */
  finish(): Channels {
    const last = 1.2 * rate;
    const sides = [0, 1] as const;
    return sides.map((side) => {
      const echo = reverberate(this.room[side], this.echo, side);
      return this.near[side].map((sample, at) => {
        const end = Math.min(1, (this.near[side].length - 1 - at) / last);
        return (sample + echo[at]) * end * end + (this.water?.[side][at] ?? 0);
      });
    }) as Channels;
  }
}
