/** Converts rendered light to a picture file: exposure, bloom, tone curve, colour grading, film grain. */
import sharp from 'sharp';

import { brightness, type Colour } from './colours';
import { Negative } from './negative';
import { noise2 } from './noise';
import { Random } from './random';
import { clamp, mix, smooth } from './vectors';

export interface Print {
  /** The exposure compensation, in stops. */
  stops?: number;
  /** The fraction of light that spreads from bright areas (bloom). */
  glow?: number;
  /** The contrast. Values above 1 result in darker shadows and brighter highlights. */
  contrast?: number;
  /** The saturation: 0 is grey, 1 is unchanged. */
  colour?: number;
  /** The strength of the white balance: 0 keeps the colour of the light, 1 removes it. */
  balance?: number;
  /** The colour temperature: warmer above 0, cooler below 0, up to about 1. */
  warmth?: number;
  /** Colour factors for shadows and highlights, around 1. */
  shadows?: Colour;
  lights?: Colour;
  /** How much the black level is raised, as on old prints: 0 to 0.1. */
  fade?: number;
  vignette?: number;
  grain?: number;
}

/**
 * Converts a negative to a JPEG. If the negative is smaller than the picture, it is enlarged before the grain is added.
 */
export async function develop(negative: Negative, print: Print, width = negative.width, height = negative.height): Promise<Buffer> {
  const light = enlarge(expose(negative, print), negative.width, negative.height, width, height);
  return onPaper(light, width, height, print.grain);
}

/** Adds grain and encodes the picture. The values of `light` are from 0 to 1. */
function onPaper(light: Float32Array, width: number, height: number, grain = 0.04): Promise<Buffer> {
  const pixels = Buffer.alloc(width * height * 3);
  const random = new Random(width + height);
  for (let y = 0, at = 0; y < height; y++) {
    for (let x = 0; x < width; x++, at += 3) {
      const level = clamp(brightness(light[at], light[at + 1], light[at + 2]));
      // The grain is strongest in the midtones and nearly the same in all three channels. It is coarse enough to
      // survive JPEG compression.
      const speck = (noise2(x * 0.47, y * 0.47) * 0.75 + random.spread() * 0.3) * grain * (0.35 + 2.6 * level * (1 - level));
      for (let c = 0; c < 3; c++) {
        const value = (light[at + c] + speck + random.spread() * grain * 0.08) * 255 + random.next() - 0.5;
        pixels[at + c] = clamp(Math.round(value), 0, 255);
      }
    }
  }
  return sharp(pixels, { raw: { width, height, channels: 3 } }).jpeg({ quality: 84, mozjpeg: true }).toBuffer();
}

/** Applies exposure, bloom and the tone curve. Returns 0 to 1 for each channel. */
function expose(negative: Negative, print: Print): Float32Array {
  const { width, height, light } = negative;
  const { stops = 0, glow = 0.06, balance = 0.35, vignette = 0.18 } = print;
  const metered = meter(negative);
  const exposure = metered.exposure * 2 ** stops;
  const white = metered.cast.map((share) => share ** -balance);
  const spilt = glow > 0 ? spill(negative, exposure) : light;
  const curve = filmCurve(print.contrast ?? 1);
  const corner = Math.hypot(width, height) / 2;
  const colour = [0, 0, 0];
  const out = new Float32Array(light.length);
  for (let y = 0, at = 0; y < height; y++) {
    for (let x = 0; x < width; x++, at += 3) {
      const away = Math.hypot(x - width / 2, y - height / 2) / corner;
      const dim = exposure * (1 - vignette * smooth(0.35, 1.1, away));
      for (let c = 0; c < 3; c++) colour[c] = mix(light[at + c], spilt[at + c], glow) * dim * white[c];
      tint(colour, print, curve);
      out.set(colour, at);
    }
  }
  return out;
}

function enlarge(light: Float32Array, width: number, height: number, newWidth: number, newHeight: number): Float32Array {
  if (width === newWidth && height === newHeight) return light;
  const wide = stretch(light, height, width, newWidth, 3, width * 3, newWidth * 3);
  return stretch(wide, newWidth, height, newHeight, newWidth * 3, 3, 3);
}

/**
 * Resamples rows or columns of pixels to a new length. `step` is the distance from pixel to pixel, `from` and `to` are
 * those from line to line.
 */
function stretch(light: Float32Array, lines: number, length: number, newLength: number, step: number, from: number, to: number): Float32Array {
  const out = new Float32Array(lines * newLength * 3);
  for (let i = 0; i < newLength; i++) {
    const place = ((i + 0.5) * length) / newLength - 0.5;
    const first = Math.floor(place);
    const t = place - first;
    const weights = [((2 - t) * t - 1) * t, (3 * t - 5) * t * t + 2, ((4 - 3 * t) * t + 1) * t, (t - 1) * t * t];
    const places = weights.map((_, k) => clamp(first - 1 + k, 0, length - 1) * step);
    for (let line = 0; line < lines; line++) {
      for (let c = 0; c < 3; c++) {
        const at = line * from + c;
        const sum = light[at + places[0]] * weights[0] + light[at + places[1]] * weights[1] + light[at + places[2]] * weights[2] + light[at + places[3]] * weights[3];
        out[line * to + i * step + c] = sum / 2;
      }
    }
  }
  return out;
}

/**
 * Returns the exposure that moves the midtones to the middle of the tone curve, and the average colour of the light.
 */
function meter({ light }: Negative) {
  const sums = [0, 0, 0];
  let level = 0;
  let count = 0;
  for (let i = 0; i < light.length; i += 3 * 7) {
    level += Math.log2(brightness(light[i], light[i + 1], light[i + 2]) + 1e-4);
    for (let c = 0; c < 3; c++) sums[c] += Math.log2(light[i + c] + 1e-4);
    count++;
  }
  const middle = 2 ** (level / count);
  return { exposure: 0.2 / middle, cast: sums.map((sum) => 2 ** (sum / count) / middle) };
}

/** A film-like tone curve from stops around the middle to a fraction of white, with a soft toe and a long shoulder. */
function filmCurve(contrast: number): Float32Array {
  const slope = 0.62 * contrast;
  return Float32Array.from({ length: 4096 }, (_, i) => {
    const steps = (i / 4095) * 18 - 11.5;
    const t = steps * slope;
    const value = t < 0 ? 0.46 * Math.exp((t / 0.46) * 0.42 - 0.028 * t * t) : 0.46 + 0.54 * (1 - Math.exp((-t / 0.54) * 0.42 - 0.01 * t * t));
    return clamp(value);
  });
}

function tint(colour: number[], { warmth = 0, colour: strength = 1, shadows, lights, fade = 0 }: Print, curve: Float32Array) {
  colour[0] *= 1 + 0.18 * warmth;
  colour[2] *= 1 - 0.22 * warmth;
  // Mixes the channels before the tone curve, so that very bright colours become paler, as on film.
  const [r, g, b] = colour;
  colour[0] = 0.86 * r + 0.1 * g + 0.04 * b;
  colour[1] = 0.05 * r + 0.89 * g + 0.06 * b;
  colour[2] = 0.04 * r + 0.1 * g + 0.86 * b;
  for (let c = 0; c < 3; c++) {
    const steps = Math.log2(Math.max(colour[c], 1e-6) / 0.18);
    const place = clamp((steps + 11.5) / 18) * 4094;
    const i = Math.floor(place);
    colour[c] = mix(curve[i], curve[i + 1], place - i);
  }
  const level = brightness(colour[0], colour[1], colour[2]);
  for (let c = 0; c < 3; c++) {
    let value = level + (colour[c] - level) * 1.22 * strength;
    if (shadows) value *= mix(shadows[c], 1, smooth(0, 0.6, level));
    if (lights) value *= mix(1, lights[c], smooth(0.3, 1, level));
    colour[c] = fade + value * (1 - fade);
  }
}

/** Bloom: blurs the light, mainly that of bright areas. */
function spill({ width, height, light }: Negative, exposure: number): Float32Array {
  const small = 4;
  const w = Math.ceil(width / small);
  const h = Math.ceil(height / small);
  const rough = new Float32Array(w * h * 3);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const to = (Math.floor(y / small) * w + Math.floor(x / small)) * 3;
      const from = (y * width + x) * 3;
      for (let c = 0; c < 3; c++) rough[to + c] += Math.min(light[from + c], 60 / exposure) / small ** 2;
    }
  }
  const sum = new Float32Array(rough.length);
  const radii = [0.006, 0.02, 0.06].map((share) => Math.max(1, Math.round(share * h)));
  for (const radius of radii) {
    const soft = soften(rough, w, h, radius);
    for (let i = 0; i < sum.length; i++) sum[i] += soft[i] / radii.length;
  }
  const out = new Float32Array(light.length);
  for (let y = 0; y < height; y++) {
    const fy = clamp((y + 0.5) / small - 0.5, 0, h - 1.001);
    const iy = Math.floor(fy);
    for (let x = 0; x < width; x++) {
      const fx = clamp((x + 0.5) / small - 0.5, 0, w - 1.001);
      const ix = Math.floor(fx);
      const at = (iy * w + ix) * 3;
      for (let c = 0; c < 3; c++) {
        const upper = mix(sum[at + c], sum[at + 3 + c], fx - ix);
        const lower = mix(sum[at + w * 3 + c], sum[at + w * 3 + 3 + c], fx - ix);
        out[(y * width + x) * 3 + c] = mix(upper, lower, fy - iy);
      }
    }
  }
  return out;
}

/** Blurs an image with three channels. */
function soften(light: Float32Array, width: number, height: number, radius: number): Float32Array {
  let from = light;
  for (let pass = 0; pass < 3; pass++) {
    for (const [count, length, step, stride] of [[height, width, 3, width * 3], [width, height, width * 3, 3]]) {
      const to = new Float32Array(from.length);
      for (let line = 0; line < count; line++) {
        for (let c = 0; c < 3; c++) {
          const start = line * stride + c;
          let sum = 0;
          for (let i = -radius; i <= radius; i++) sum += from[start + clamp(i, 0, length - 1) * step];
          for (let i = 0; i < length; i++) {
            to[start + i * step] = sum / (2 * radius + 1);
            sum += from[start + Math.min(i + radius + 1, length - 1) * step] - from[start + Math.max(i - radius, 0) * step];
          }
        }
      }
      from = to;
    }
  }
  return from;
}
