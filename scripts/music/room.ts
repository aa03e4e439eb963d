/** The room in which the music is played. */
import { filter, noise, rate } from './signal';

/** The fast Fourier transform in place; the length is a power of two. */
function transform(real: Float64Array, imaginary: Float64Array) {
  const { length } = real;
  for (let at = 1, mirror = 0; at < length; at++) {
    let bit = length >> 1;
    for (; mirror & bit; bit >>= 1) mirror ^= bit;
    mirror ^= bit;
    if (at < mirror) {
      [real[at], real[mirror]] = [real[mirror], real[at]];
      [imaginary[at], imaginary[mirror]] = [imaginary[mirror], imaginary[at]];
    }
  }
  for (let size = 2; size <= length; size *= 2) {
    const half = size / 2;
    const cosines = new Float64Array(half);
    const sines = new Float64Array(half);
    for (let place = 0; place < half; place++) {
      cosines[place] = Math.cos((2 * Math.PI * place) / size);
      sines[place] = -Math.sin((2 * Math.PI * place) / size);
    }
    for (let start = 0; start < length; start += size) {
      for (let place = 0; place < half; place++) {
        const [one, other] = [start + place, start + place + half];
        const re = real[other] * cosines[place] - imaginary[other] * sines[place];
        const im = real[other] * sines[place] + imaginary[other] * cosines[place];
        real[other] = real[one] - re;
        imaginary[other] = imaginary[one] - im;
        real[one] += re;
        imaginary[one] += im;
      }
    }
  }
}

/** The sound with every sample answered by the whole echo. */
function convolve(sound: Float32Array, echo: Float32Array): Float32Array {
  const block = 2 ** Math.ceil(Math.log2(echo.length * 2));
  const step = block - echo.length;
  const result = new Float32Array(sound.length + echo.length);
  const [echoReal, echoImaginary] = [new Float64Array(block), new Float64Array(block)];
  echoReal.set(echo);
  transform(echoReal, echoImaginary);
  for (let start = 0; start < sound.length; start += step) {
    const [real, imaginary] = [new Float64Array(block), new Float64Array(block)];
    real.set(sound.subarray(start, start + step));
    transform(real, imaginary);
    for (let at = 0; at < block; at++) {
      const re = real[at] * echoReal[at] - imaginary[at] * echoImaginary[at];
      // Conjugated, so that the same transform leads back.
      imaginary[at] = -(real[at] * echoImaginary[at] + imaginary[at] * echoReal[at]);
      real[at] = re;
    }
    transform(real, imaginary);
    for (let at = 0; at < block && start + at < result.length; at++) result[start + at] += real[at] / block;
  }
  return result;
}

/** Bands of the echo, with the seconds in which each dies away: stone and wood swallow the high ones first. */
const bands = [
  { from: 110, to: 420, share: 0.8 },
  { from: 420, to: 1600, share: 1 },
  { from: 1600, to: 5000, share: 0.6 },
];

function echoOf(seconds: number, seed: number): Float32Array {
  const echo = new Float32Array(Math.ceil(seconds * 1.1 * rate));
  for (const [number, { from, to, share }] of bands.entries()) {
    const [floor, roof] = [filter('high', from), filter('low', to)];
    const grains = noise(echo.length, seed * 10 + number);
    const loss = -6.9 / (seconds * share * rate);
    for (let at = 0; at < echo.length; at++) {
      // The walls are some metres away.
      const arrival = Math.min(1, Math.max(0, at / rate - 0.018) / 0.03);
      echo[at] += roof(floor(grains[at])) * Math.exp(loss * at) * arrival;
    }
  }
  const strength = Math.sqrt(echo.reduce((sum, sample) => sum + sample * sample, 0));
  return echo.map((sample) => sample / strength);
}

/** The echo of a hall that needs so many seconds to fall silent; `side` tells left from right. */
export const reverberate = (sound: Float32Array, seconds: number, side: 0 | 1) =>
  convolve(sound, echoOf(seconds, 1 + side));
