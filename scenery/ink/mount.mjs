/**
 * Finishes a painting: cuts it as a fan, or mounts it on patterned silk. Pixels are red, green and blue from 0 to 1.
 */
import { clamp, ease, mix, noise } from './chance.mjs';

const album = [0.925, 0.9, 0.845];

/**
 * A folding fan: an arc of pleated paper on an album page whose height is 0.49 of its width. All values are fractions
 * of the width.
 */
const fan = { x: 0.5, y: 0.515, outer: 0.492, inner: 0.2, half: 1.33 };

/**
 * Converts coordinates on the fan to those on the sheet: `along` from -1 (left) to 1, `up` from 0 (inner edge) to 1.
 */
export function onFan(width, along, up) {
  const turn = along * fan.half;
  const far = mix(fan.inner, fan.outer, up) * width;
  return [fan.x * width + Math.sin(turn) * far, fan.y * width - Math.cos(turn) * far, turn];
}

const cuts = {
  fan(x, y, width) {
    const dx = x - fan.x * width;
    const dy = fan.y * width - y;
    const far = Math.hypot(dx, dy) / width;
    const turn = Math.atan2(dx, dy);
    const inside = Math.min((fan.outer - far) * width, (far - fan.inner) * width, (fan.half - Math.abs(turn)) * far * width);
    const fold = ((turn + fan.half) / (fan.half * 2)) * 28;
    const part = fold - Math.floor(fold);
    const shade = (Math.floor(fold) % 2 ? 0.975 : 1.01) - 0.1 * ease(0.07, 0, Math.min(part, 1 - part));
    return [inside, shade];
  },
  round(x, y, width, height) {
    const far = Math.hypot(x - width / 2, y - height / 2);
    const inside = Math.min(width, height) * 0.485 - far;
    return [inside, 1];
  },
  leaf(x, y, width, height) {
    // A square with indented corners, as on old album pages.
    const side = Math.min(width, height) * 0.47;
    const dx = Math.abs(x - width / 2);
    const dy = Math.abs(y - height / 2);
    const corner = Math.hypot(Math.max(0, dx - side * 0.62), Math.max(0, dy - side * 0.62));
    return [Math.min(side * 0.38 - corner, side - dx, side - dy), 1];
  },
};

export function cut(pixels, width, height, shape) {
  const grain = noise(31);
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const [inside, shade] = cuts[shape](x, y, width, height);
      const at = (y * width + x) * 3;
      const part = clamp(inside + 0.5);
      const rim = inside > 0 && inside < 7 ? (inside > 3 ? 0.82 : 0.68) : 1;
      const shadow = 1 - 0.16 * ease(-26, 0, inside);
      const tone = 1 + 0.012 * grain(x / 3, y / 3);
      for (let axis = 0; axis < 3; axis++) pixels[at + axis] = mix(album[axis] * shadow * tone, pixels[at + axis] * shade * (rim < 1 ? mix(1, rim, 0.6) : 1), part);
    }
  return { pixels, width, height };
}

const silks = {
  blue: [[0.42, 0.5, 0.53], [0.47, 0.55, 0.58]],
  sand: [[0.72, 0.65, 0.52], [0.77, 0.7, 0.57]],
  green: [[0.47, 0.53, 0.45], [0.52, 0.58, 0.5]],
  plum: [[0.45, 0.3, 0.3], [0.5, 0.35, 0.34]],
  pale: [[0.87, 0.84, 0.77], [0.9, 0.875, 0.81]],
  ink: [[0.2, 0.21, 0.22], [0.24, 0.25, 0.26]],
};

/** Mounts a picture on silk. `edges` are the widths of the silk at the top, right, bottom and left, in pixels. */
export function mount({ pixels, width, height }, name, [top, right, bottom, left]) {
  const [ground, figure] = silks[name];
  const wide = width + left + right;
  const tall = height + top + bottom;
  const found = new Float32Array(wide * tall * 3);
  const weave = noise(77);
  const unit = 74;
  for (let y = 0; y < tall; y++)
    for (let x = 0; x < wide; x++) {
      const at = (y * wide + x) * 3;
      const px = x - left;
      const py = y - top;
      if (px >= 0 && py >= 0 && px < width && py < height) {
        for (let axis = 0; axis < 3; axis++) found[at + axis] = pixels[(py * width + px) * 3 + axis];
        continue;
      }
      const off = Math.max(-px, px - width + 1, -py, py - height + 1);
      if (off <= 5) {
        for (let axis = 0; axis < 3; axis++) found[at + axis] = off <= 3 ? album[axis] : ground[axis] * 0.72;
        continue;
      }
      // The silk's pattern of rosettes between diamonds.
      const row = Math.floor(y / unit);
      const cx = ((x + (row % 2) * unit * 0.5) % unit) / unit - 0.5;
      const cy = (y % unit) / unit - 0.5;
      const far = Math.hypot(cx, cy);
      const petal = far < 0.25 + 0.09 * Math.cos(Math.atan2(cy, cx) * 8) && far > 0.12;
      const diamond = Math.abs(Math.abs(cx) + Math.abs(cy) - 0.47) < 0.02;
      const tone = 1 + 0.03 * weave(x / 1.7, y / 40) + 0.03 * weave(x / 40, y / 1.7);
      const colour = petal || diamond || far < 0.06 ? figure : ground;
      for (let axis = 0; axis < 3; axis++) found[at + axis] = colour[axis] * tone;
    }
  return { pixels: found, width: wide, height: tall };
}
