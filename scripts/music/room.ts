/** The reverb of the room in which the music is played. */
import { filter, noise, rate } from './signal';

/** An in-place fast Fourier transform. The length must be a power of two. */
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
    for (let index = 0; index < half; index++) {
      cosines[index] = Math.cos((2 * Math.PI * index) / size);
      sines[index] = -Math.sin((2 * Math.PI * index) / size);
    }
    for (let start = 0; start < length; start += size) {
      for (let index = 0; index < half; index++) {
        const [one, other] = [start + index, start + index + half];
        const re = real[other] * cosines[index] - imaginary[other] * sines[index];
        const im = real[other] * sines[index] + imaginary[other] * cosines[index];
        real[other] = real[one] - re;
        imaginary[other] = imaginary[one] - im;
        real[one] += re;
        imaginary[one] += im;
      }
    }
  }
}

/** Convolves the sound with the impulse response of the room. */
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
      // The result is conjugated, so that the same transform computes the inverse.
      imaginary[at] = -(real[at] * echoImaginary[at] + imaginary[at] * echoReal[at]);
      real[at] = re;
    }
    transform(real, imaginary);
    for (let at = 0; at < block && start + at < result.length; at++) result[start + at] += real[at] / block;
  }
  return result;
}

/** The frequency bands of the reverb with their decay times: stone and wood absorb high frequencies faster. */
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
      // The reflections arrive with a delay, because the walls are some metres away.
      const arrival = Math.min(1, Math.max(0, at / rate - 0.018) / 0.03);
      echo[at] += roof(floor(grains[at])) * Math.exp(loss * at) * arrival;
    }
  }
  const strength = Math.sqrt(echo.reduce((sum, sample) => sum + sample * sample, 0));
  return echo.map((sample) => sample / strength);
}

/** Returns the reverb of a hall with this decay time in seconds, for the left or the right channel. */
export const reverberate = (sound: Float32Array, seconds: number, side: 0 | 1) =>
  convolve(sound, echoOf(seconds, 1 + side));
