/** Paints a whole landscape from a description: terrain, washes, strokes, woods, buildings, weather. */
import { clamp, ease, layered, mix } from './chance.mjs';
import { azurite, coolInk, gold, ink, malachite, ochre, white } from './colours.mjs';
import { boat, bridge, flock, house, pagoda, pavilion, person, tower } from './dwellings.mjs';
import { Land } from './land.mjs';
import { bare, grove, leafy, moss, pine, willow } from './trees.mjs';

/**
 * Painters are looked up by the `kind` of an entry in `objects`. `scene` calls each with the same
 * five arguments, so a new kind needs a function that accepts them.
 */
const things = { boat, bridge, house, pagoda, pavilion, person, tower };
const woods = {
  pine: (sheet, x, y, size, look) => pine(sheet, x, y, size, look),
  bare: (sheet, x, y, size, look) => bare(sheet, x, y, size, look),
  claws: (sheet, x, y, size, look) => bare(sheet, x, y, size, { claws: true, ...look }),
  willow: (sheet, x, y, size, look) => willow(sheet, x, y, size, look),
  // `grove` takes no `lean`, so only strength and colour are passed on. A strength of 0.9 arrives
  // as 0.63.
  grove: (sheet, x, y, size, look) => grove(sheet, x, y, size * 0.8, { strength: 0.7 * (look.strength ?? 1), colour: look.colour }),
  ...Object.fromEntries(['dots', 'level', 'hanging', 'red', 'yellow', 'green', 'blossom'].map((leaf) => [leaf, (sheet, x, y, size, look) => leafy(sheet, x, y, size, { leaf, ...look })])),
};

/** Finds an empty area of water or mist of a given size, between two heights of the sheet (0 top, 1 bottom). */
export function open(sheet, land, size, [from, to], [left, right] = [0.08, 0.92]) {
  const { random, width, height } = sheet;
  // `land.at` finds nothing in the sky, so a point there is not free. Ground less than 1 high
  // counts as water or mist.
  const free = (x, y) => {
    const found = land.at(x, y);
    return found && found.high < 1;
  };
  for (let number = 0; number < 4000; number++) {
    const x = width * random.between(left, right);
    const y = height * random.between(from, to);
    // The offsets are multiples of `size`, and negative y points up the sheet. At a size of 50 the
    // tested points reach 55 pixels to each side, 25 up and 10 down.
    const corners = [[-1.1, 0.15], [1.1, 0.15], [-1.1, -0.3], [1.1, -0.3], [0, 0], [0, -0.5], [-0.6, 0.2], [0.6, 0.2]];
    if (corners.every(([dx, dy]) => free(x + dx * size, y + dy * size))) return [x, y];
  }
  // After 4000 failed tries the caller gets null and has to cope: the ripples stop, and a boat is
  // left out with a warning.
  return null;
}

/** Finds a position for a house: nearly level ground that is completely visible. */
function ground(sheet, land, size, [from, to], [left, right]) {
  const { random, width, height } = sheet;
  let best = null;
  for (let number = 0; number < 1500; number++) {
    const x = width * random.between(left, right);
    const y = height * random.between(from, to);
    const base = land.at(x, y);
    if (!base || base.high < 4) continue;
    const clear = land.clear(x, base.d, base.high);
    if (clear < 0.35) continue;
    // Both ends of the house must stand on land too. One end over sky or water rejects the
    // position.
    const off = [-0.5, 0.5].map((side) => land.at(x + side * size, y));
    if (off.some((other) => !other || other.high < 2)) continue;
    // The score is relative to the size of the house. At size 100, sides that differ by 5 and 10
    // in height and by 20 and 30 in depth give (15 + 10) / 100 = 0.25; lower is better.
    const uneven = off.reduce((sum, other) => sum + Math.abs(other.high - base.high) + Math.abs(other.d - base.d) * 0.2, 0) / size;
    if (!best || uneven < best.uneven) best = { x, y, uneven, clear };
  }
  return best;
}

/** Lightens the rock behind a tree, so that the tree is visible. */
function reserve(sheet, land, x, y, tall) {
  sheet.stroke([[x, y - tall * 0.1, 0.4], [x, y - tall * 0.5, 1], [x, y - tall * 0.85, 0.8]], { width: tall * 0.66, ink: 0.34, rough: 0.4 });
  // White is laid only where the ground is higher than 1, so water and sky behind the tree keep
  // their tone. The film must hold nothing but this stroke, because `set` dries all of it in
  // white.
  sheet.run(tall * 0.09).each((value, px, py) => ((land.at(px, py)?.high ?? 0) > 1 ? value : 0)).set(white, 1, { opaque: true });
}

export function scene(sheet, plan) {
  const { random, width, height } = sheet;
  const {
    seed, peaks, foot = height * 1.06, tilt = 0.3, depth = 2600, rugged, ledges, spurs, fine, mist = {}, colour = ink,
    wash = {}, texture = [{}], contour = {}, trees = [], dots = 120, far = true, objects = [], tint, sky, snow, birds, fall, water = 0,
  } = plan;
  // The plan gives positions and sizes as fractions, so that it suits a sheet of any size: on a
  // sheet 1000 wide, an x of 0.3 becomes 300. Only `d` is a fraction of `depth`. A peak without
  // `deep` keeps it undefined.
  const land = new Land(sheet, { seed, foot, tilt, depth, rugged, ledges, spurs, fine, peaks: peaks.map((peak) => ({ ...peak, x: peak.x * width, height: peak.height * height, wide: peak.wide * width, deep: peak.deep && peak.deep * width, d: peak.d * depth })) });
  land.setMist(mist);
  const s = land.scale;

  if (sky) {
    // For night and snow scenes the sky is dark, so that white areas stay unpainted paper.
    const cloud = layered(seed + 5, 4);
    // This `water` is the darkness of near water relative to the sky. Within this block it hides
    // the `water` of the plan, which is the number of ripples.
    const [strength, from = 0, to = 1, tone = coolInk, water = 0.5] = sky;
    sheet.flood((x, y) => {
      const found = land.at(x, y);
      const part = strength * (0.85 + 0.3 * cloud(x / (900 * s), y / (500 * s))) * mix(1, ease(to, from, y / height), 0.65);
      if (!found) return part;
      // Distant water is as dark as the sky above it, near water is paler. Mist hides the foot of the mountains.
      const below = part * mix(water, 1, ease(depth * 0.35, depth * 0.97, found.d));
      // On rock the sky tone fills only the part that mist hides. A spot with a clearness of 0.7
      // gets 0.3 of it.
      return found.high < 1 ? below : below * (1 - land.clear(x, found.d, found.high));
    });
    // The moon is made by thinning the wet sky film, so it has to come before `set` and has no
    // effect in a plan without `sky`. Below, `off` is the distance from its centre in radii.
    if (plan.moon) {
      const [mx, my, r] = [plan.moon[0] * width, plan.moon[1] * height, plan.moon[2] * width];
      sheet.each((value, x, y) => {
        const off = Math.hypot(x - mx, y - my) / r;
        return value * (off < 1 ? ease(0.985, 1.01, off) : 0.55 + 0.45 * ease(1, 3.4, off));
      });
    }
    sheet.run(2 * s).mottle(0.06, 0.1, 90).set(tone);
  }
  if (fall) {
    // A waterfall stays unpainted; the rocks beside it define its shape.
    const [fx, top, bottom, wide] = fall;
    // The replacement below stays on `land`, so the washes, textures and contours that follow
    // leave the fall pale. It is installed after the sky, which would otherwise fill the fall with
    // its tone. The saved function is called without its object and must not depend on `this`.
    const clear = land.clear;
    const sway = layered(seed + 6, 2);
    land.clear = (x, d, high) => {
      const y = land.foot - d * land.tilt - high;
      // This is 0 at the top of the fall and 1 at its bottom. With a top of 0.3 and a bottom of
      // 0.7, half the sheet's height gives 0.5. Up to 1.3 the fall fades out below its foot.
      const part = (y / height - top) / (bottom - top);
      if (part < 0 || part > 1.3) return clear(x, d, high);
      const middle = fx * width + 26 * s * sway(part * 5, 1) * part;
      // The half width grows from 0.55 of `wide` at the top to 1.15 at the bottom, before the sway
      // varies it.
      const half = wide * width * (0.55 + part * 0.6) * (1 + 0.3 * sway(part * 14, 7));
      return clear(x, d, high) * Math.max(ease(1, 1.3, part), ease(half * 0.75, half * 1.15, Math.abs(x - middle)));
    };
  }
  if (tint === 'green') {
    // Blue and green mineral pigments above an ochre base.
    const patch = layered(seed + 8, 3);
    // This is the share of mineral pigment, which depends on height and `mass`. Ochre gives way
    // where it is large, and the two pigments divide it between them with opposite limits on the
    // same `patch` noise.
    const part = (found, x, y) => ease(0.1, 0.75, clamp(found.high / (170 * s)) * 0.55 + clamp(0.35 + found.mass * 0.8) * 0.5);
    land.wash({ colour: ochre, strength: 0.95, base: 0.55, slope: 0.25, only: (found, x, y) => 1 - 0.8 * part(found, x, y) });
    land.wash({ colour: malachite, strength: 1, base: 0.8, slope: 0.35, only: (found, x, y) => part(found, x, y) * ease(0.2, -0.2, patch(x / (330 * s), y / (330 * s))) });
    land.wash({ colour: azurite, strength: 0.95, base: 0.72, slope: 0.4, only: (found, x, y) => part(found, x, y) * ease(-0.2, 0.2, patch(x / (330 * s), y / (330 * s))) });
  } else if (tint) {
    // Each entry is a tone, a strength and an optional flag. With the flag the tone gathers on
    // high ground, without it on low ground.
    for (const [tone, strength, high = false] of tint) land.wash({ colour: tone, strength, base: 0.5, slope: 0.4, only: (found) => (high ? ease(0, 200 * s, found.high) : 1 - 0.7 * ease(0, 260 * s, found.high)) });
  }
  if (!snow) land.wash({ colour, ...wash });
  else land.wash({ colour: coolInk, strength: 0.5, base: 0, slope: 0.9, lit: 0.9, ...wash });
  for (const kind of texture) land.texture({ colour, ...kind });
  land.contour({ colour, ...contour });
  if (tint === 'green') land.contour({ colour: gold, width: 1.6, strength: 0.8, dry: 0.1 });

  if (far) {
    // Paints small trees on the ridges, which show the scale of the mountain.
    const ridge = land.places(far === true ? 130 : far, (spot) => spot.mass > 0.5 && spot.d > depth * 0.25 && spot.steep < 1.8, 150);
    for (const spot of ridge) {
      // Nearness sets the size of a grove: at a quarter of the depth it is 0.75, which gives
      // mix(9, 30, 0.75) = 24.75, times the scale.
      const near = 1 - spot.d / depth;
      grove(sheet, spot.x, spot.y + 2, mix(9, 30, near) * s, { strength: 0.85 * spot.clear, colour });
    }
  }
  // Transparent ink can only darken the sheet, so white dots of snow must be opaque to show.
  if (dots) moss(sheet, land.places(dots, (spot) => spot.bulge > 0.25 && spot.mass > 0.2), 4.6 * s, { strength: 0.8, colour: snow ? white : colour, opaque: Boolean(snow) });
  if (water) {
    // Paints ripples, which are denser towards the far shore.
    for (let number = 0; number < water; number++) {
      const spot = open(sheet, land, 34 * s, [0.35, 0.98]);
      if (!spot) break;
      const long = random.between(30, 110) * s;
      sheet.stroke([[spot[0] - long, spot[1], 0.3], [spot[0] - long * 0.3, spot[1] - 3 * s, 1], [spot[0] + long * 0.3, spot[1] + 2 * s, 1], [spot[0] + long, spot[1], 0.2]], { width: 1.4 * s, ink: 0.35 });
    }
    sheet.set(colour);
  }

  // Trees in the foreground are painted last.
  const standing = [];
  for (const { kinds, count, size, band = [0.3, 1], across = [0, 1], strength = 0.9, lean = 0, colour: own = colour } of trees) {
    const spots = land.places(count, (spot) => spot.y > band[0] * height && spot.y < band[1] * height && spot.x > across[0] * width && spot.x < across[1] * width && spot.steep < 1.5 && spot.mass > -0.2, 900);
    for (const spot of spots)
      standing.push({ y: spot.y, paint: () => {
        // This runs only when the queue is painted, so the random numbers are drawn in painting
        // order, not in the order of the plan.
        const tall = size * s * random.between(0.7, 1.2);
        reserve(sheet, land, spot.x, spot.y, tall);
        // Mist weakens a tree to no less than half. At a clearness of 0.4, a strength of 0.9
        // becomes 0.9 * 0.7 = 0.63.
        woods[random.one(kinds)](sheet, spot.x, spot.y + 3, tall, { strength: strength * mix(0.5, 1, spot.clear), lean: lean + random.about(0, 0.12), colour: own });
      } });
  }
  for (const { kind, size, band = [0.4, 0.95], across = [0.08, 0.92], at, ...look } of objects) {
    const big = size * s;
    const floats = kind === 'boat';
    // A position given by `at` is used as it is, without the tests for free water or level ground.
    const spot = at ? { x: at[0] * width, y: at[1] * height } : floats ? open(sheet, land, big, band, across) : ground(sheet, land, big, band, across);
    if (!spot) {
      console.warn(`  no place for ${kind}`);
      continue;
    }
    const [x, y] = Array.isArray(spot) ? spot : [spot.x, spot.y];
    // Objects on land sort as if they stood 4 pixels lower, so they cover a tree with the same
    // root. They are still painted at y.
    standing.push({ y: y + (floats ? 0 : 4), paint: () => things[kind](sheet, x, y, big, { colour, ...look }) });
  }
  // What stands lower on the sheet is nearer and must cover what is behind it, so trees and
  // objects share one order. Each painter has to dry its own film before the next begins.
  standing.sort((a, b) => a.y - b.y).forEach(({ paint }) => paint());
  if (birds) {
    const [bx, by, count, size = 11] = birds;
    // The birds form a slanted V whose highest point is a third of the way along. Of 9 birds,
    // number 3 leads, number 0 is about 39 scaled pixels lower and number 8 about 65.
    flock(sheet, Array.from({ length: count }, (_, at) => [(bx + at * 0.022 + random.about(0, 0.012)) * width, by * height + Math.abs(at - count / 3) * 13 * s + random.about(0, 7 * s)]), size * s);
  }
  return land;
}
