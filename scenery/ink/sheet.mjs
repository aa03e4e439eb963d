/**
 * A sheet of paper as an array of pixels, and the brush that paints on it. Strokes are first collected in a wet film
 * (`film`), in which overlapping strokes join instead of darkening each other. `set` then dries the film in a colour.
 */
import { chance, clamp, layered, mix, noise } from './chance.mjs';

const tile = 512;

/** The grain of paper, and the streaks that the hairs of a brush leave along a stroke. Both repeat every 512 pixels. */
const textures = (() => {
  const random = chance(5);
  const grain = new Float32Array(tile * tile);
  const streaks = new Float32Array(tile * tile);
  const around = (array, radiusX, radiusY) => {
    const other = new Float32Array(array.length);
    for (const [from, to, stepX, stepY, radius] of [[array, other, 1, 0, radiusX], [other, array, 0, 1, radiusY]]) {
      for (let y = 0; y < tile; y++)
        for (let x = 0; x < tile; x++) {
          let sum = 0;
          for (let by = -radius; by <= radius; by++)
            sum += from[(((y + by * stepY + tile) % tile) * tile) + ((x + by * stepX + tile) % tile)];
          to[y * tile + x] = sum / (2 * radius + 1);
        }
    }
  };
  const spread = (array) => {
    const sorted = Float32Array.from(array).sort();
    const low = sorted[Math.floor(sorted.length * 0.02)];
    const high = sorted[Math.floor(sorted.length * 0.98)];
    for (let index = 0; index < array.length; index++) array[index] = clamp((array[index] - low) / (high - low));
  };
  const fine = grain.map(() => random());
  around(fine, 1, 1);
  const coarse = grain.map(() => random());
  around(coarse, 3, 2);
  spread(fine);
  spread(coarse);
  for (let index = 0; index < grain.length; index++) grain[index] = fine[index] * 0.55 + coarse[index] * 0.45;
  spread(grain);
  for (let index = 0; index < streaks.length; index++) streaks[index] = random();
  around(streaks, 34, 0);
  spread(streaks);
  return { grain, streaks };
})();

/** Returns a smooth curve through points of the form [x, y, pressure], in steps of length `step`. */
export function through(points, step) {
  const found = [];
  const at = (index) => points[clamp(index, 0, points.length - 1)];
  for (let index = 0; index < points.length - 1; index++) {
    const [a, b, c, d] = [at(index - 1), at(index), at(index + 1), at(index + 2)];
    const count = Math.max(1, Math.ceil(Math.hypot(c[0] - b[0], c[1] - b[1]) / step));
    for (let number = 0; number < count; number++) {
      const t = number / count;
      const curve = (axis) =>
        0.5 *
        (2 * b[axis] +
          (c[axis] - a[axis]) * t +
          (2 * a[axis] - 5 * b[axis] + 4 * c[axis] - d[axis]) * t * t +
          (3 * b[axis] - a[axis] - 3 * c[axis] + d[axis]) * t * t * t);
      found.push([curve(0), curve(1), mix(b[2] ?? 1, c[2] ?? 1, t)]);
    }
  }
  const last = points[points.length - 1];
  found.push([last[0], last[1], last[2] ?? 1]);
  return found;
}

export class Sheet {
  constructor(width, height, seed = 1) {
    this.width = width;
    this.height = height;
    this.random = chance(seed);
    this.seed = seed;
    /** The fraction of light that each pixel reflects, by colour. */
    this.light = new Float32Array(width * height * 3).fill(1);
    this.film = new Float32Array(width * height);
    /** On dark paper every colour is opaque. */
    this.covering = false;
    this.wobble = noise(seed + 3);
    this.dry();
  }

  dry() {
    this.left = this.width;
    this.top = this.height;
    this.right = 0;
    this.bottom = 0;
  }

  /** Clips a box to the sheet and adds it to the wet area. */
  wet(left, top, right, bottom) {
    const box = [
      Math.max(0, Math.floor(left)), Math.max(0, Math.floor(top)),
      Math.min(this.width, Math.ceil(right)), Math.min(this.height, Math.ceil(bottom)),
    ];
    if (box[0] < box[2] && box[1] < box[3]) {
      this.left = Math.min(this.left, box[0]);
      this.top = Math.min(this.top, box[1]);
      this.right = Math.max(this.right, box[2]);
      this.bottom = Math.max(this.bottom, box[3]);
    }
    return box;
  }

  /**
   * Paints one stroke. `width` is the brush's width at full pressure; `dry` from 0 (soaked) to 1 (hardly visible);
   * `fade` is the fraction of ink that is left at the end of the stroke; `side` puts more ink on one side; `rough`
   * frays the edge; `soft` blurs it.
   */
  stroke(points, { width, ink = 1, dry = 0, fade = 1, side = 0, rough = 0.1, soft = 1, hairs = 1 }) {
    const { film, width: across } = this;
    const { grain, streaks } = textures;
    const line = through(points, Math.max(1.5, width * 0.16));
    const chanceRow = Math.floor(this.random() * tile);
    const chanceStart = this.random() * 1000;
    let long = 0;
    for (let index = 1; index < line.length; index++) long += Math.hypot(line[index][0] - line[index - 1][0], line[index][1] - line[index - 1][1]);
    let gone = 0;
    const half = (index) => {
      const [, , pressure] = line[index];
      const fray = rough ? 1 + rough * this.wobble(chanceStart + (gone / Math.max(width, 4)) * 1.7, chanceRow * 0.37) : 1;
      return Math.max(0.12, (pressure * width * fray) / 2);
    };
    let halfA = half(0);
    for (let index = 1; index < line.length; index++) {
      const [ax, ay] = line[index - 1];
      const [bx, by] = line[index];
      const dx = bx - ax;
      const dy = by - ay;
      const length = Math.hypot(dx, dy) || 0.001;
      const before = gone;
      gone += length;
      const halfB = half(index);
      const reach = Math.max(halfA, halfB) + soft;
      const [left, top, right, bottom] = this.wet(Math.min(ax, bx) - reach, Math.min(ay, by) - reach, Math.max(ax, bx) + reach + 1, Math.max(ay, by) + reach + 1);
      const ux = dx / length;
      const uy = dy / length;
      for (let y = top; y < bottom; y++) {
        for (let x = left; x < right; x++) {
          const px = x + 0.5 - ax;
          const py = y + 0.5 - ay;
          const along = clamp(px * ux + py * uy, 0, length);
          const offX = px - ux * along;
          const offY = py - uy * along;
          const off = Math.sqrt(offX * offX + offY * offY);
          const edge = mix(halfA, halfB, along / length);
          if (off > edge + soft) continue;
          let value = Math.min(1, (edge + soft * 0.5 - off) / soft);
          if (value <= 0) continue;
          // A line thinner than a pixel is drawn fainter instead.
          if (edge < 0.5) value *= edge * 2;
          const signed = ((px * uy - py * ux) / (edge + 0.01));
          const spent = (before + along) / long;
          if (dry > 0) {
            const row = (chanceRow + Math.round(signed * 9 * hairs + 40 * hairs)) & (tile - 1);
            const column = Math.floor(chanceStart + (before + along) * 0.8) & (tile - 1);
            const hair = streaks[row * tile + column] * 0.62 + grain[(y & (tile - 1)) * tile + (x & (tile - 1))] * 0.38;
            const need = dry * (0.45 + 0.55 * spent) + 0.12 * signed * signed * dry;
            value *= clamp((hair - need) * 7 + 0.5);
          }
          value *= ink * mix(1, fade, spent) * (1 + side * clamp(signed, -1, 1));
          const at = y * across + x;
          if (value > film[at]) film[at] = value;
        }
      }
      halfA = halfB;
    }
    return this;
  }

  /** Fills outlines, which are lists of points, such as those of characters and leaves. */
  fill(outlines, ink = 1) {
    const { film, width } = this;
    let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
    for (const outline of outlines)
      for (const [x, y] of outline) {
        left = Math.min(left, x);
        right = Math.max(right, x);
        top = Math.min(top, y);
        bottom = Math.max(bottom, y);
      }
    const box = this.wet(left - 1, top - 1, right + 1, bottom + 1);
    const lines = 4;
    const row = new Float32Array(width + 2);
    for (let y = box[1]; y < box[3]; y++) {
      row.fill(0, Math.max(0, box[0] - 1), box[2] + 2);
      for (let part = 0; part < lines; part++) {
        const level = y + (part + 0.5) / lines;
        const crossings = [];
        for (const outline of outlines) {
          let [px, py] = outline[outline.length - 1];
          for (const [x, y2] of outline) {
            if (py <= level !== y2 <= level) crossings.push([px + ((level - py) / (y2 - py)) * (x - px), y2 > py ? 1 : -1]);
            px = x;
            py = y2;
          }
        }
        crossings.sort((a, b) => a[0] - b[0]);
        let winding = 0;
        for (let index = 0; index < crossings.length - 1; index++) {
          winding += crossings[index][1];
          if (winding === 0) continue;
          const from = clamp(crossings[index][0], box[0], box[2]);
          const to = clamp(crossings[index + 1][0], box[0], box[2]);
          if (to <= from) continue;
          const first = Math.floor(from);
          const last = Math.floor(to);
          if (first === last) row[first] += to - from;
          else {
            row[first] += first + 1 - from;
            for (let x = first + 1; x < last; x++) row[x] += 1;
            row[last] += to - last;
          }
        }
      }
      for (let x = box[0]; x < box[2]; x++) {
        const value = Math.min(1, row[x] / lines) * ink;
        if (value > film[y * width + x]) film[y * width + x] = value;
      }
    }
    return this;
  }

  /** Changes every pixel of the wet film. */
  each(change) {
    const { film, width } = this;
    for (let y = this.top; y < this.bottom; y++)
      for (let x = this.left, at = y * width + x; x < this.right; x++, at++) if (film[at] > 0) film[at] = change(film[at], x, y);
    return this;
  }

  /** Lets the wet film run: its edges are blurred by `radius` and displaced by `stray`. */
  run(radius, stray = 0, scale = 40) {
    const { film, width } = this;
    const reach = Math.ceil(radius * 2 + stray);
    const [left, top, right, bottom] = this.wet(this.left - reach, this.top - reach, this.right + reach, this.bottom + reach);
    const w = right - left;
    const h = bottom - top;
    if (w <= 0 || h <= 0) return this;
    let from = new Float32Array(w * h);
    if (stray > 0) {
      const flow = layered(this.seed + Math.floor(this.random() * 999), 3);
      for (let y = 0; y < h; y++)
        for (let x = 0; x < w; x++) {
          const sx = clamp(Math.round(x + left + stray * 2 * flow(x / scale, y / scale)), left, right - 1);
          const sy = clamp(Math.round(y + top + stray * 2 * flow(x / scale + 50, y / scale + 9)), top, bottom - 1);
          from[y * w + x] = film[sy * width + sx];
        }
    } else for (let y = 0; y < h; y++) from.set(film.subarray((y + top) * width + left, (y + top) * width + right), y * w);
    blur(from, w, h, radius);
    for (let y = 0; y < h; y++) film.set(from.subarray(y * w, (y + 1) * w), (y + top) * width + left);
    return this;
  }

  /** Darkens the edges of a wash within about `radius`, where ink accumulates. */
  rim(radius, strength) {
    const { film, width } = this;
    const w = this.right - this.left;
    const h = this.bottom - this.top;
    if (w <= 0 || h <= 0) return this;
    const mean = new Float32Array(w * h);
    for (let y = 0; y < h; y++) mean.set(film.subarray((y + this.top) * width + this.left, (y + this.top) * width + this.right), y * w);
    blur(mean, w, h, radius);
    for (let y = 0; y < h; y++)
      for (let x = 0; x < w; x++) {
        const at = (y + this.top) * width + x + this.left;
        film[at] = Math.max(0, film[at] + (film[at] - mean[y * w + x]) * strength * (film[at] > 0.02 ? 1 : 0));
      }
    return this;
  }

  /** Adds the texture of the paper's grain, and larger random variations. */
  mottle(grainy = 0.15, cloudy = 0.2, scale = 60) {
    const cloud = layered(this.seed + Math.floor(this.random() * 999), 4);
    const { grain } = textures;
    return this.each((value, x, y) =>
      Math.max(0, value * (1 + grainy * (grain[(y & 511) * tile + (x & 511)] - 0.5) * 2 + cloudy * 1.6 * cloud(x / scale, y / scale))));
  }

  /**
   * Removes the wet film without painting it. Returns what it covered, as a mask for areas that must stay unpainted.
   */
  lift() {
    const copy = this.film.slice();
    this.film.fill(0);
    this.dry();
    return copy;
  }

  /** Lets the film dry on the sheet. Ink is transparent, an opaque colour covers what is below. */
  set(colour, strength = 1, { opaque = this.covering } = {}) {
    const { film, light, width } = this;
    const [r, g, b] = colour.map((part) => Math.log(Math.max(0.004, part)));
    for (let y = this.top; y < this.bottom; y++) {
      for (let x = this.left, at = y * width + x; x < this.right; x++, at++) {
        const value = film[at] * strength;
        film[at] = 0;
        if (value <= 0.001) continue;
        const index = at * 3;
        if (opaque) {
          const part = Math.min(1, value);
          light[index] = mix(light[index], colour[0], part);
          light[index + 1] = mix(light[index + 1], colour[1], part);
          light[index + 2] = mix(light[index + 2], colour[2], part);
        } else {
          light[index] *= Math.exp(r * value);
          light[index + 1] *= Math.exp(g * value);
          light[index + 2] *= Math.exp(b * value);
        }
      }
    }
    this.dry();
    return this;
  }

  /** Covers the whole sheet with a film whose strength is `value(x, y)`, for mist and sky. This is slow. */
  flood(value, step = 1) {
    const { film, width, height } = this;
    this.wet(0, 0, width, height);
    for (let y = 0; y < height; y += step)
      for (let x = 0; x < width; x += step) {
        const found = Math.max(0, value(x, y));
        for (let by = 0; by < step && y + by < height; by++)
          for (let bx = 0; bx < step && x + bx < width; bx++) {
            const at = (y + by) * width + x + bx;
            if (found > film[at]) film[at] = found;
          }
      }
    return this;
  }
}

/** Three box blurs approximate a Gaussian blur. */
function blur(array, width, height, radius) {
  const reach = Math.round(radius);
  if (reach < 1) return;
  const line = new Float32Array(Math.max(width, height));
  const pass = (start, step, count) => {
    let sum = 0;
    const at = (index) => array[start + clamp(index, 0, count - 1) * step];
    for (let index = -reach; index <= reach; index++) sum += at(index);
    for (let index = 0; index < count; index++) {
      line[index] = sum / (2 * reach + 1);
      sum += at(index + reach + 1) - at(index - reach);
    }
    for (let index = 0; index < count; index++) array[start + index * step] = line[index];
  };
  for (let time = 0; time < 2; time++) {
    for (let y = 0; y < height; y++) pass(y * width, 1, width);
    for (let x = 0; x < width; x++) pass(x, width, height);
  }
}

export const grainAt = (x, y) => textures.grain[(y & 511) * tile + (x & 511)];
