/** Sounds of rain, streams, waves and wind, made of filtered noise and of short tones for drops. */
import { chance, drift, filter, noise, rate, rise } from './signal';

export type Channels = [left: Float32Array, right: Float32Array];

/** Fades in at the beginning and out at the end, so that the sound can loop. */
const edge = 2.5;
const bounds = (time: number, seconds: number) => rise(time, 0, edge) * (1 - rise(time, seconds - edge, seconds - 0.05));

/** Filtered noise, different in both channels, whose level follows `swell`. */
function air(seconds: number, seed: number, [low, high]: [number, number], swell: (time: number) => number): Channels {
  const side = (offset: number) => {
    const [floor, roof, roof2] = [filter('high', low), filter('low', high), filter('low', high * 1.4)];
    const sound = noise(Math.ceil(seconds * rate), seed + offset);
    let level = 0;
    return sound.map((sample, at) => {
      if (at % 64 === 0) level = swell(at / rate) * bounds(at / rate, seconds);
      return level * roof2(roof(floor(sample)));
    });
  };
  return [side(0), side(1)];
}

/** Drops and bubbles: short tones that rise slightly. */
function bubbles(
  [left, right]: Channels,
  { count, seed, pitches, level }: { count: number; seed: number; pitches: [number, number]; level: number },
) {
  const random = chance(seed);
  const seconds = left.length / rate;
  const [lowest, highest] = pitches;
  for (let number = 0; number < count * seconds; number++) {
    const time = random() * seconds;
    const frequency = lowest * (highest / lowest) ** (random() ** 1.3);
    const ring = (0.5 + random()) * (18 / frequency + 0.004);
    const climb = random() * 0.25;
    const size = level * random() ** 3 * (lowest / frequency) ** 0.4 * bounds(time, seconds);
    const side = 0.15 + 0.7 * random();
    const start = Math.floor(time * rate);
    const length = Math.min(Math.ceil(ring * 6 * rate), left.length - start);
    for (let at = 0, phase = 0; at < length; at++) {
      const passed = at / rate;
      phase += (2 * Math.PI * frequency * (1 + (climb * passed) / ring / 4)) / rate;
      const sample = size * Math.min(1, passed / 0.0008) * Math.exp(-passed / ring) * Math.sin(phase);
      left[start + at] += sample * (1 - side);
      right[start + at] += sample * side;
    }
  }
}

/** Rain on leaves and on a pool. */
export function rain(seconds: number, seed = 1): Channels {
  const gust = drift(0.15, seed);
  const sound = air(seconds, seed, [500, 5200], (time) => 0.05 * (1 + 0.25 * gust(time)));
  bubbles(sound, { count: 70, seed: seed + 5, pitches: [900, 5200], level: 0.09 });
  bubbles(sound, { count: 1.1, seed: seed + 6, pitches: [650, 1500], level: 0.16 });
  return sound;
}

/** A stream between stones. */
export function stream(seconds: number, seed = 1): Channels {
  const flow = drift(0.4, seed);
  const sound = air(seconds, seed, [180, 1500], (time) => 0.03 * (1 + 0.3 * flow(time)));
  bubbles(sound, { count: 150, seed: seed + 5, pitches: [320, 2400], level: 0.1 });
  return sound;
}

/** Waves on a flat beach, one about every nine seconds. */
export function waves(seconds: number, seed = 1): Channels {
  const unrest = drift(0.11, seed);
  const wave = (time: number) => {
    const part = ((time + 1.2 * unrest(time)) / 8.6 + 0.75) % 1;
    return rise(part, 0, 0.38) * (1 - rise(part, 0.4, 1)) ** 1.4;
  };
  const deep = air(seconds, seed, [70, 480], (time) => 0.09 * (0.35 + wave(time)));
  const foam = air(seconds, seed + 7, [900, 4200], (time) => 0.075 * wave(time + 8.1) ** 1.7);
  return deep.map((side, channel) => side.map((sample, at) => sample + foam[channel][at])) as Channels;
}

/** Wind in trees. */
export function wind(seconds: number, seed = 1): Channels {
  const gust = drift(0.22, seed);
  return air(seconds, seed, [220, 1100], (time) => 0.055 * (0.45 + 0.4 * gust(time)));
}
