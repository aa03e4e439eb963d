/**
 * Mountains. The terrain is a height field of peaks, spurs and ledges, seen from above in a parallel projection, as in
 * Chinese scroll paintings. The brush strokes follow its slopes. The depth `d` runs from the front to the back.
 */
import { chance, clamp, ease, layered, mix } from './chance.mjs';
import { ink as plainInk } from './colours.mjs';

const cell = 2;

/** Adds smaller peaks to the sides of each mountain, with random variations. */
function kindred(peaks, seed) {
  const random = chance(seed + 4);
  const counts = { cone: 6, dome: 4, pillar: 4, ridge: 5, bank: 2 };
  // Each peak is asymmetric: one side is steeper, and its ridge is rotated.
  const own = (peak) => {
    const turn = random.about(0, 0.9);
    const free = peak.shape === 'bank' ? 0 : 1;
    return { ...peak, skew: 1 + free * random.sign() * random.between(0.12, 0.42), long: 1 - free * random.between(0, 0.38), cos: Math.cos(turn * free), sin: Math.sin(turn * free) };
  };
  const family = peaks.flatMap((peak) => {
    const { shape = 'cone', wide, deep = wide, kin = counts[shape] } = peak;
    const start = random() * 6.28;
    return [peak, ...Array.from({ length: kin }, (_, at) => {
      const turn = start + (at / kin) * 6.28 + random.about(0, 0.5);
      const off = random.between(0.42, 0.95);
      const size = random.between(0.34, 0.66);
      return { ...peak, x: peak.x + Math.cos(turn) * off * wide, d: peak.d + Math.sin(turn) * off * deep, height: peak.height * random.between(0.42, 0.95) * (1.12 - off * 0.5), wide: wide * size, deep: deep * size };
    })];
  });
  return family.map(own);
}

export class Land {
  /**
   * `foot` is the position of the terrain's front edge on the sheet, `tilt` the slope of the ground behind it. A peak
   * has x, d, height, wide and `shape`: cone, dome, pillar, ridge or bank.
   */
  constructor(sheet, { seed, peaks, foot = sheet.height, tilt = 0.35, depth = 2400, rugged = 1, ledges = 0.4, spurs = 1, fine = 1 }) {
    Object.assign(this, { sheet, seed, foot, tilt, depth });
    const scale = Math.max(sheet.width, sheet.height) / 2000;
    this.scale = scale;
    this.across = Math.ceil(sheet.width / cell) + 2;
    this.back = Math.ceil(depth / cell) + 1;
    const warp = layered(seed + 1, 3);
    const spur = layered(seed + 2, 3);
    const rock = layered(seed + 3, 5);
    const shapes = { cone: [1, 1.15], dome: [2.1, 1.1], pillar: [3.4, 0.8], ridge: [1.25, 1.3], bank: [2, 0.6] };
    const all = kindred(peaks, seed);
    const ground = new Float32Array(this.across * this.back);
    for (let row = 0; row < this.back; row++) {
      const d = row * cell;
      for (let column = 0; column < this.across; column++) {
        const x = column * cell;
        let high = 0;
        let main = 0;
        const wx = x + 60 * scale * warp(x / (260 * scale), d / (260 * scale));
        const wd = d + 60 * scale * warp(x / (260 * scale) + 70, d / (260 * scale));
        for (const peak of all) {
          const offX = (wx - peak.x) / (peak.wide * (wx > peak.x ? peak.skew : 2 - peak.skew));
          const offD = (wd - peak.d) / (peak.deep ?? peak.wide);
          const dx = offX * peak.cos - offD * peak.sin;
          const dd = (offX * peak.sin + offD * peak.cos) * peak.long;
          let r = dx * dx + dd * dd;
          if (r > 2.2) continue;
          r = Math.sqrt(r);
          // Adds spurs that run down from the top of the mountain and branch.
          const turn = r > 0.001 ? 1 / r : 0;
          const rib = spur(dx * turn * 1.9 + peak.x * 0.013, dd * turn * 1.9 + peak.d * 0.017 + r * 0.5);
          r *= 1 - spurs * 0.5 * rib * ease(0, 0.5, r);
          if (r >= 1) continue;
          const [power, fall] = shapes[peak.shape ?? 'cone'];
          const found = peak.height * (1 - r ** power) ** fall;
          if (found > high) {
            main = peak.height;
            high = found;
          }
        }
        if (high > 0) {
          const rough = rock(x / (150 * scale), d / (150 * scale));
          const amount = Math.min(1, high / (80 * scale)) * Math.min(main, 700 * scale);
          high += rugged * amount * (0.2 * (0.5 - Math.abs(rough) * 1.6) + 0.05 * fine * rock(x / (34 * scale) + 9, d / (34 * scale)));
          if (ledges) {
            const step = (58 + 30 * warp(x / (400 * scale), 3)) * scale;
            const place = high / step + 0.6 * rough;
            const part = place - Math.floor(place);
            high += ledges * step * (part * part * part * part - part) * Math.min(1, high / (120 * scale));
          }
        }
        ground[row * this.across + column] = Math.max(0, high);
      }
    }
    this.ground = ground;
    this.smooth = this.mean(ground, 9 * scale);
    this.broad = this.mean(ground, 34 * scale);
    this.look();
  }

  mean(source, radius) {
    const reach = Math.max(1, Math.round(radius / cell));
    const { across, back } = this;
    const first = new Float32Array(source.length);
    const last = new Float32Array(source.length);
    for (let row = 0; row < back; row++) {
      let sum = 0;
      for (let at = -reach; at <= reach; at++) sum += source[row * across + clamp(at, 0, across - 1)];
      for (let at = 0; at < across; at++) {
        first[row * across + at] = sum / (2 * reach + 1);
        sum += source[row * across + Math.min(across - 1, at + reach + 1)] - source[row * across + Math.max(0, at - reach)];
      }
    }
    for (let at = 0; at < across; at++) {
      let sum = 0;
      for (let row = -reach; row <= reach; row++) sum += first[clamp(row, 0, back - 1) * across + at];
      for (let row = 0; row < back; row++) {
        last[row * across + at] = sum / (2 * reach + 1);
        sum += first[Math.min(back - 1, row + reach + 1) * across + at] - first[Math.max(0, row - reach) * across + at];
      }
    }
    return last;
  }

  read(map, x, d) {
    const px = clamp(x / cell, 0, this.across - 2);
    const py = clamp(d / cell, 0, this.back - 2);
    const ix = px | 0;
    const iy = py | 0;
    const at = iy * this.across + ix;
    const fx = px - ix;
    const fy = py - iy;
    return (map[at] * (1 - fx) + map[at + 1] * fx) * (1 - fy) + (map[at + this.across] * (1 - fx) + map[at + this.across + 1] * fx) * fy;
  }

  height(x, d) {
    return this.read(this.ground, x, d);
  }

  /** Returns the y coordinate on the sheet for a point of the terrain. */
  level(x, d) {
    return this.foot - d * this.tilt - this.height(x, d);
  }

  /** Determines which point of the terrain is visible at each pixel, column by column from front to back. */
  look() {
    const { width, height } = this.sheet;
    this.seen = new Float32Array(width * height).fill(-1);
    this.crests = [];
    for (let x = 0; x < width; x++) {
      let lowest = height;
      let hidden = false;
      let before = this.foot;
      let hiddenSince = 0;
      const found = [];
      for (let d = 0; d < this.depth; d += cell) {
        const level = this.level(x, d);
        if (level < lowest) {
          const top = Math.max(0, Math.ceil(level));
          const start = hidden ? lowest : Math.max(before, lowest);
          for (let y = Math.min(height, Math.ceil(lowest)) - 1; y >= top; y--) {
            const part = hidden ? 1 : clamp((start - y) / (start - level + 0.01));
            this.seen[y * width + x] = d - cell * (1 - part);
          }
          if (hidden && d - hiddenSince > 10) found.push({ y: lowest, d: hiddenSince, gap: d - hiddenSince });
          lowest = level;
          hidden = false;
        } else if (!hidden) {
          hidden = true;
          hiddenSince = d;
        }
        before = level;
      }
      if (lowest < height) found.push({ y: lowest, d: hidden ? hiddenSince : this.depth, gap: 9999 });
      this.crests.push(found);
    }
  }

  /** Returns the visible surface at a pixel: its depth, height and curvature (positive where it bulges out). */
  at(x, y) {
    if (x < 0 || y < 0 || x >= this.sheet.width || y >= this.sheet.height) return null;
    const d = this.seen[(y | 0) * this.sheet.width + (x | 0)];
    if (d < 0) return null;
    const high = this.height(x, d);
    return { d, high, bulge: (high - this.read(this.smooth, x, d)) / (9 * this.scale), mass: (high - this.read(this.broad, x, d)) / (34 * this.scale) };
  }

  /** Sets the density of the mist, which is low and increases with distance. `clear` returns 0 to 1. */
  setMist({ low = 60, thick = 180, far = 0.45, drift = 1, from = 0 } = {}) {
    const cloud = layered(this.seed + 11, 3);
    const s = this.scale;
    this.clear = (x, d, high) => {
      const behind = ease(from, this.depth * 0.5 + from, d);
      const bank = (low + 150 * drift * cloud(x / (420 * s), d / (500 * s))) * s * behind;
      const rise = behind < 0.02 ? 1 : ease(bank, bank + thick * s * (0.3 + behind), high);
      return rise * mix(1, far, ease(this.depth * 0.1, this.depth, d));
    };
    return this;
  }

  /** Broad pale washes: dark in the folds, light at the tops of the rocks. */
  wash({ colour = plainInk, strength = 0.5, lit = 0.3, slope = 0.5, base = 0.12, only } = {}) {
    const { sheet } = this;
    const tone = layered(this.seed + 21, 4);
    const s = this.scale;
    sheet.flood((x, y) => {
      const found = this.at(x, y);
      if (!found || found.high < 1) return 0;
      const clear = this.clear(x, found.d, found.high);
      if (clear <= 0.004) return 0;
      const side = this.height(x + 5, found.d) - this.height(x - 5, found.d);
      const shade = base + slope * clamp(-found.mass * 0.5 + 0.14) + lit * clamp(-found.bulge * 0.5 + 0.1) + 0.07 * clamp(side * 0.12, -1, 1);
      const value = clear * strength * clamp(shade * (1 + 0.7 * tone(x / (130 * s), y / (130 * s))));
      return only ? value * only(found, x, y) : value;
    });
    sheet.run(2 * s).set(colour);
    return this;
  }

  /** The outlines where one mountain stands in front of another, with varying pressure. */
  contour({ width = 3, strength = 0.85, colour = plainInk, dry = 0.25, least = 24 } = {}) {
    const { sheet, crests } = this;
    const press = layered(this.seed + 31, 3);
    const s = this.scale;
    let open = [];
    const done = (line) => {
      if (line.points.length < 6) return;
      for (let start = 0; start < line.points.length - 3; ) {
        const long = 26 + Math.floor(60 * sheet.random());
        const part = line.points.slice(start, start + long + 3).filter((_, at, all) => at % 4 === 0 || at === all.length - 1);
        start += long;
        if (part.length < 2) break;
        const clear = part.map(([x, , d, high]) => this.clear(x, d, high));
        const most = Math.max(...clear);
        if (most < 0.08) continue;
        const points = part.map(([x, y], at) => [x, y + sheet.random.about(0, 0.5 * s), (0.45 + 0.8 * clamp(0.5 + press(x / (50 * s), y / (50 * s)))) * (at === part.length - 1 ? 0.4 : 1) * clamp(clear[at] * 1.6 - 0.1)]);
        sheet.stroke(points, { width: width * s * mix(0.5, 1, most), ink: strength * most ** 0.7, dry, rough: 0.5 });
      }
    };
    crests.forEach((found, x) => {
      const next = [];
      for (const { y, d, gap } of found) {
        if (gap < least * s || y > this.sheet.height - 3 || this.height(x, d) < 2) continue;
        const line = open.find((other) => !other.taken && Math.abs(other.y - y) < 16 * s && Math.abs(other.d - d) < 70 * s) ?? { points: [] };
        line.taken = true;
        line.points.push([x, y, d, this.height(x, d)]);
        next.push(Object.assign(line, { y, d }));
      }
      for (const line of open) if (!next.includes(line)) done(line);
      for (const line of next) line.taken = false;
      open = next;
    });
    open.forEach(done);
    sheet.set(colour);
    return this;
  }

  /**
   * Texture strokes (皴法). "hemp": long soft lines down the slopes. "axe": short broad dry strokes. "rain": small dense
   * marks. "dots": horizontal wet dots for rainy hills. "lotus": lines that branch like the veins of a leaf.
   */
  texture({ kind = 'hemp', count = 9000, strength = 0.55, colour = plainInk, width = 1, dry = 0.45, dark = 1 } = {}) {
    const { sheet } = this;
    const { random } = sheet;
    const s = this.scale;
    const ways = {
      hemp: { long: [30, 95], wide: 2.1, level: false },
      axe: { long: [12, 34], wide: 8, level: false },
      rain: { long: [5, 14], wide: 3, level: false },
      dots: { long: [5, 13], wide: 6.5, level: true },
      lotus: { long: [60, 170], wide: 2, level: false },
    };
    const way = ways[kind];
    for (let number = 0; number < count * 1.6; number++) {
      const x = random() * sheet.width;
      const y = random() * sheet.height;
      const found = this.at(x, y);
      if (!found || found.high < 3) continue;
      const clear = this.clear(x, found.d, found.high);
      const fold = clamp(0.42 - dark * (found.bulge * 0.55 + found.mass * 0.35));
      if (random() > 0.25 + fold * 1.3 || clear < 0.06) continue;
      const long = random.between(...way.long) * s;
      const points = [];
      if (way.level) {
        points.push([x - long / 2, y, 0.8], [x + long / 2, y + random.about(0, 1), 1]);
      } else {
        let [px, pd] = [x, found.d];
        let gone = 0;
        let [lx, ly] = [x, y];
        points.push([x, y, 0.5]);
        const step = 5 * s;
        for (let at = 0; at < 40 && gone < long; at++) {
          const gx = this.read(this.smooth, px + 4, pd) - this.read(this.smooth, px - 4, pd);
          const gd = this.read(this.smooth, px, pd + 4) - this.read(this.smooth, px, pd - 4);
          const steep = Math.hypot(gx, gd);
          if (steep < 0.4) break;
          // On a cliff, a small change in depth is a large distance on the sheet, so the steps are shorter.
          const stride = step / (1 + steep / 8);
          px -= (gx / steep) * stride;
          pd -= (gd / steep) * stride;
          const ny = this.level(px, pd);
          const there = this.at(px, ny + 1);
          if (!there || Math.abs(there.d - pd) > 26 * s || there.high < 2) break;
          gone += Math.hypot(px - lx, ny - ly);
          [lx, ly] = [px, ny];
          points.push([px, ny, gone < long * 0.6 ? 1 : 0.6]);
        }
        if (points.length < 2) continue;
        points[points.length - 1][2] = 0.2;
      }
      const value = strength * clear * random.between(0.45, 1) * (0.45 + 0.9 * fold);
      sheet.stroke(points, { width: way.wide * width * s * random.between(0.6, 1.3), ink: value, dry: dry * random.between(0.5, 1.4), rough: 0.35 });
      if (number % 400 === 0) sheet.set(colour);
    }
    sheet.set(colour);
    return this;
  }

  /** Finds positions for trees, moss and houses, the farthest first. `fits(found)` filters the visible points. */
  places(count, fits, tries = 40) {
    const { random, width, height } = this.sheet;
    const found = [];
    for (let number = 0; number < count * tries && found.length < count; number++) {
      const x = random() * width;
      const y = random() * height;
      const place = this.at(x, y);
      if (!place || place.high < 4) continue;
      const spot = { ...place, x, y, clear: this.clear(x, place.d, place.high), steep: Math.hypot(this.height(x + 4, place.d) - this.height(x - 4, place.d), this.height(x, place.d + 4) - this.height(x, place.d - 4)) / 8 };
      if (spot.clear > 0.12 && fits(spot)) found.push(spot);
    }
    return found.sort((a, b) => b.d - a.d);
  }
}

/**
 * Rocks for flower and bird paintings: the same terrain at close range and without mist. Peaks as in `Land`, in
 * fractions of the width.
 */
export function rocks(sheet, peaks, { foot = sheet.height * 1.02, tilt = 0.3, colour = plainInk, strength = 0.8, kind = 'axe', tint = null, count = 2600, seed = sheet.seed } = {}) {
  const { width } = sheet;
  const land = new Land(sheet, { seed, foot, tilt, depth: width * 0.9, rugged: 1.3, ledges: 0.7, peaks: peaks.map(({ x, d = 0.3, height, wide, shape = 'pillar', ...more }) => ({ x: x * width, d: d * width, height: height * width, wide: wide * width, shape, kin: 3, ...more })) });
  land.setMist({ low: 0, thick: 30, far: 1 });
  if (tint) land.wash({ colour: tint, strength: 0.8, base: 0.65, slope: 0.4 });
  land.wash({ colour, strength: strength * 0.8, base: 0.16 });
  land.texture({ kind, colour, count, strength: strength * 0.8, width: 1.5 });
  land.contour({ colour, width: 5.5, strength, dry: 0.4 });
  return land;
}
