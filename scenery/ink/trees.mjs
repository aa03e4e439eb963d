/** Trees for landscapes, from a dot on a distant ridge to a pine in the foreground. (`x`, `y`) is the root. */
import { clamp, mix } from './chance.mjs';
import { cinnabar, grass, indigo, ink, ochre, rouge } from './colours.mjs';

/** Recursively grows branches. Returns their tips, where leaves are added. */
function grow(sheet, from, turn, long, width, { forks = 3, bend = 0.35, spread = 0.6, lift = 0, dry = 0.3, strength = 0.9, level = 0 }) {
  const { random } = sheet;
  // `from` must hold just x and y, because a third value would take the place of the full pressure
  // added here.
  const points = [[...from, 1]];
  let [x, y] = from;
  let way = turn;
  const parts = level === 0 ? 5 : 3;
  for (let part = 1; part <= parts; part++) {
    // The deviations add up from piece to piece, so the branch curves instead of trembling around
    // a straight line.
    way += random.about(0, bend) + lift * Math.cos(way) * 0.2;
    x += (Math.cos(way) * long) / parts;
    y += (Math.sin(way) * long) / parts;
    // The pressure falls to 0.58 at the end, close to the 0.46 to 0.6 of the width with which the
    // next branches start, so the joints look continuous.
    points.push([x, y, mix(1, 0.58, part / parts)]);
  }
  // A thick trunk gets only 0.55 of the ink. The film keeps the darkest value at each pixel, so
  // its sides and cracks can show only if the body is paler.
  sheet.stroke(points, { width, ink: strength * (level === 0 && width > 7 ? 0.55 : 1), dry: dry + 0.1 * (level === 0), rough: 0.35, side: 0.3 });
  if (level === 0 && width > 7) {
    // An old trunk with dark sides, knots and cracks.
    const edge = (side) => points.map(([px, py, p]) => [px + (side * width * 0.42 * p), py, 0.5 + random()]);
    // The side strokes run at 0.42 of the width from the middle, just inside the trunk's edge at
    // 0.5.
    for (const side of [-1, 1]) sheet.stroke(edge(side), { width: width * 0.17, ink: strength, dry: 0.35, rough: 0.6 });
    for (let number = 0; number < 9; number++) {
      // The last point is excluded, because each crack lies between a point and the next one.
      const index = random.whole(0, points.length - 2);
      const cx = mix(points[index][0], points[index + 1][0], 0.5) + random.about(0, width * 0.2);
      const cy = mix(points[index][1], points[index + 1][1], random());
      sheet.stroke([[cx, cy, 0.5], [cx + random.about(0, width * 0.1), cy + width * 0.6, 1], [cx, cy + width * 1.2, 0.2]], { width: width * 0.12, ink: strength * 0.8, dry: 0.3 });
    }
  }
  // The direction is returned with the tip, so that `bare` can continue the branch with twigs.
  // Nothing is dried here: the caller must call `set`.
  if (forks === 0) return [[x, y, way]];
  const tips = [];
  // With 3 or 4 branches from the trunk and 2 or 3 from each later one, 3 forks end in 12 to 36
  // tips. Each further fork at least doubles the strokes.
  const count = level === 0 ? random.whole(3, 4) : random.whole(2, 3);
  for (let number = 0; number < count; number++) {
    // The first branch continues from the end. The others leave from the upper part: a trunk has 6
    // points, so they start at point 3 or later.
    const index = number === 0 ? points.length - 1 : random.whole(Math.ceil(points.length * 0.45), points.length - 1);
    // The first branch goes almost straight on, and the others turn alternately to either side.
    const side = number === 0 ? random.about(0, 0.3) : (number % 2 ? 1 : -1) * random.between(0.5, 1) * spread;
    tips.push(...grow(sheet, points[index].slice(0, 2), way + side, long * random.between(0.5, 0.72), width * random.between(0.46, 0.6), { forks: forks - 1, bend, spread, lift, dry, strength, level: level + 1 }));
  }
  return tips;
}

/** Leaves as loose dots around the tips of the branches. */
function leaves(sheet, tips, size, { count = 26, dot = 0.035, colour = ink, strength = 0.7, flat = 0.5, reach = 0.12, angle = null, opaque = false }) {
  const { random } = sheet;
  for (const [x, y] of tips) {
    // One tone for each tip makes whole clumps lighter or darker, which separates them from their
    // neighbours.
    const tone = random.between(0.45, 1) * strength;
    for (let number = 0; number < count; number++) {
      const turn = random() * 6.28;
      // The square root spreads the dots evenly over the area. Without it they would crowd around
      // the tip.
      const off = Math.sqrt(random()) * reach * size;
      const dx = x + Math.cos(turn) * off * 1.25;
      const dy = y + Math.sin(turn) * off * 0.75;
      const long = dot * size * random.between(0.6, 1.3);
      // An angle of 0 is valid and means horizontal strokes, so only null or undefined selects a
      // random direction.
      const way = angle ?? random() * 3.14;
      sheet.stroke([[dx, dy, 0.6], [dx + Math.cos(way) * long, dy + Math.sin(way) * long * flat, 1]], { width: long * 0.62, ink: tone * random.between(0.7, 1.1), rough: 0.2, soft: 0.9 });
    }
  }
  // This dries the whole film in the colour of the leaves, so the branches must have been dried
  // before.
  sheet.set(colour, 1, { opaque });
}

/** A pine: horizontal branches with fans or circles of needles. */
export function pine(sheet, x, y, size, { lean = 0, colour = ink, strength = 0.9, tint = true, reach: far = 1 } = {}) {
  const { random } = sheet;
  const width = size * 0.055;
  const trunk = [];
  let way = -Math.PI / 2 + lean;
  let [px, py] = [x, y];
  for (let part = 0; part <= 8; part++) {
    trunk.push([px, py, mix(1, 0.32, part / 8)]);
    // Each step takes back 35% of the deviation from the leaning axis. A trunk that is 0.2 off is
    // corrected by 0.07, so it winds without falling over.
    way += random.about(0, 0.34) + (-Math.PI / 2 + lean - way) * 0.35;
    px += (Math.cos(way) * size) / 8.5;
    py += (Math.sin(way) * size) / 8.5;
  }
  const needles = [];
  // The first three points of the trunk carry no boughs, which leaves its foot bare.
  for (let part = 3; part <= 8; part++) {
    for (const side of random.happens(0.55) ? [-1, 1] : [random.sign()]) {
      const [bx, by, thick] = trunk[part];
      // Boughs shorten from a factor of 1.15 at the lowest to 0.35 at the top. `far` lengthens
      // only the side to which the tree leans; an upright tree counts as leaning right.
      const long = size * random.between(0.16, 0.4) * (part === 8 ? 0.35 : mix(1.15, 0.6, (part - 3) / 5)) * (side === Math.sign(lean || 1) ? far : 1);
      const bough = [[bx, by, 1], [bx + side * long * 0.45, by - long * random.between(-0.05, 0.22), 0.7], [bx + side * long, by + long * random.about(0.02, 0.16), 0.35]];
      sheet.stroke(bough, { width: width * thick * 0.62, ink: strength, dry: 0.3, rough: 0.4 });
      // Clusters stand about one needle length apart. For a bough of 0.35 of the size the step is
      // 0.2, which gives clusters at 0.3, 0.5, 0.7 and 0.9. The limits keep the step usable on
      // very long or short boughs.
      for (let at = 0.3; at <= 1.05; at += clamp((size * 0.07) / long, 0.12, 0.5)) {
        const cx = bx + side * long * at + random.about(0, size * 0.012);
        const cy = mix(by, bough[2][1], at) - Math.min(long * 0.1, size * 0.014) * Math.sin(at * 3) - random.between(0, 0.035) * size;
        needles.push([cx, cy]);
      }
    }
  }
  // The top of the trunk always gets a cluster, so the pine does not end in a bare point.
  needles.push(trunk.at(-1).slice(0, 2));
  if (size > 60) {
    // Paints the bark of the pine: two dark sides with scales between them.
    sheet.stroke(trunk, { width, ink: strength * 0.36, dry: 0.15, rough: 0.3 }).set(colour);
    for (const side of [-1, 1]) sheet.stroke(trunk.map(([tx, ty, p]) => [tx + side * width * 0.46 * p, ty, 1 - 0.4 * random()]), { width: Math.max(1, width * 0.15), ink: strength, dry: 0.35, rough: 0.6 });
    for (let number = 0; number < size / 7; number++) {
      // The scales stay on the lower part of the trunk, below the points where the crown is
      // densest.
      const at = random.whole(0, 5);
      const part = random();
      const [tx, ty] = [mix(trunk[at][0], trunk[at + 1][0], part), mix(trunk[at][1], trunk[at + 1][1], part)];
      const r = width * 0.16;
      const ox = random.about(0, width * 0.24 * trunk[at][2]);
      sheet.stroke([[tx + ox - r, ty, 1], [tx + ox, ty + r, 1], [tx + ox + r, ty - r * 0.3, 0.6]], { width: Math.max(0.8, width * 0.08), ink: strength * 0.7 });
    }
  } else sheet.stroke(trunk, { width, ink: strength, dry: 0.2, rough: 0.3 });
  if (size > 200) {
    // Paints roots that grip the rock.
    for (const [side, down] of [[-1.5, 0.35], [-0.7, 0.8], [0.3, 0.9], [1.1, 0.6], [1.9, 0.25]]) sheet.stroke([[x + side * width * 0.2, y - width * 0.5, 1], [x + side * width * 0.6, y + width * down * 0.4, 0.7], [x + side * width, y + width * down, 0.1]], { width: width * 0.42, ink: strength * 0.9, dry: 0.4, rough: 0.5 });
  }
  // Trunk and boughs have to dry first, or `run` would blur them with the tint and they would take
  // its colour.
  sheet.set(colour);
  const reach = size * 0.07;
  if (tint && size > 60) {
    for (const [cx, cy] of needles) sheet.stroke([[cx - reach * 0.8, cy - reach * 0.25], [cx + reach * 0.8, cy - reach * 0.25]], { width: reach * 0.7, ink: 0.22 });
    // Only ink-coloured pines get indigo; another colour tints its own needles. The tint stays
    // faint, at about 0.22 * 0.5 = 0.11.
    sheet.run(reach * 0.16).mottle(0.1, 0.4, 20).set(colour === ink ? indigo : colour, 0.5);
  }
  for (const [cx, cy] of needles) {
    const tone = strength * random.between(0.55, 1);
    // The count must be at least 2, because the angle below divides by one less.
    const count = size > 60 ? 17 : 7;
    for (let number = 0; number < count; number++) {
      // The needles fan out over the top, from about 7 degrees below the horizontal on the right
      // to about 7 below it on the left.
      const turn = -Math.PI * (number / (count - 1)) * 1.08 + 0.12 + random.about(0, 0.06);
      const long = reach * random.between(0.8, 1.12);
      sheet.stroke([[cx, cy, 1], [cx + Math.cos(turn) * long, cy + Math.sin(turn) * long * 0.82, 0.25]], { width: Math.max(0.7, size * 0.0052), ink: tone });
    }
  }
  sheet.set(colour);
}

/**
 * These are options for `leaves`, with `dot` and `reach` as fractions of the tree's size: at size
 * 200, a dot of 0.02 is about 4 pixels long. Kinds without a colour take that of the tree.
 */
const foliage = {
  /** Foliage of small scattered dots. */
  dots: { count: 46, dot: 0.02, reach: 0.115 },
  /** Foliage of horizontal dots. */
  level: { count: 26, dot: 0.04, reach: 0.13, angle: 0, flat: 0 },
  /** Foliage of hanging strokes. */
  hanging: { count: 28, dot: 0.045, reach: 0.12, angle: Math.PI / 2, flat: 1 },
  red: { count: 42, dot: 0.022, reach: 0.13, colour: cinnabar, strength: 0.9 },
  blossom: { count: 60, dot: 0.024, reach: 0.15, colour: rouge, strength: 1 },
  yellow: { count: 42, dot: 0.022, reach: 0.13, colour: ochre, strength: 1 },
  green: { count: 42, dot: 0.022, reach: 0.13, colour: grass, strength: 1 },
};

/**
 * `leaf` must be a key of `foliage`; another value throws when its strength is read. Trees up to
 * size 70 fork once less, as finer branches would merge.
 */
export function leafy(sheet, x, y, size, { leaf = 'dots', lean = 0, colour = ink, strength = 0.9, forks = size > 70 ? 3 : 2 } = {}) {
  const tips = grow(sheet, [x, y], -Math.PI / 2 + lean, size * 0.44, size * 0.045, { forks, spread: 0.75, strength });
  sheet.set(colour);
  // The strength comes after the spread, so that it scales the value of the kind instead of being
  // replaced by it. Red leaves at 0.9 get 0.81, and dots, which have none of their own, get 0.675.
  leaves(sheet, tips, size, { colour, ...foliage[leaf], strength: (foliage[leaf].strength ?? 0.75) * strength });
  if (leaf !== 'dots') leaves(sheet, tips, size, { ...foliage.dots, count: 6, strength: strength * 0.6, colour });
}

/** Bare trees in winter. Their branches bend up ("deer horns") or down ("crab claws"). */
export function bare(sheet, x, y, size, { lean = 0, colour = ink, strength = 0.9, claws = false, forks = 4 } = {}) {
  const tips = grow(sheet, [x, y], -Math.PI / 2 + lean, size * 0.42, size * 0.045, { forks, spread: 0.8, bend: 0.5, strength });
  for (const [tx, ty, way] of tips)
    for (let number = 0; number < 3; number++) {
      const turn = way + sheet.random.about(0, 0.6);
      const long = size * 0.06;
      // This bends the end of a twig, and positive values point down. At size 200 a twig is 12
      // pixels long, so claws drop by 5.4 pixels and horns rise by 2.7.
      const bow = claws ? 1 : -0.5;
      sheet.stroke([[tx, ty, 1], [tx + Math.cos(turn) * long * 0.6, ty + Math.sin(turn) * long * 0.6, 0.7], [tx + Math.cos(turn) * long, ty + Math.sin(turn) * long + long * 0.45 * bow, 0.2]], { width: Math.max(0.8, size * 0.007), ink: strength });
    }
  sheet.set(colour);
}

export function willow(sheet, x, y, size, { lean = 0, colour = ink, leaf = grass, strength = 0.85, wind = 0.2 } = {}) {
  const { random } = sheet;
  const tips = grow(sheet, [x, y], -Math.PI / 2 + lean, size * 0.46, size * 0.055, { forks: 2, spread: 0.7, bend: 0.45, strength });
  sheet.set(colour);
  // Each strand first rises a little from its tip and then falls. `wind` moves its end sideways in
  // proportion to its length: 20 pixels for a strand of 100 at 0.2.
  const strands = tips.flatMap(([tx, ty]) => Array.from({ length: 7 }, () => {
    const long = size * random.between(0.2, 0.52);
    const side = random.about(0, 0.13) * size;
    return [[tx, ty, 1], [tx + side * 0.7, ty - size * 0.03, 1], [tx + side + wind * long * 0.3, ty + long * 0.45, 0.7], [tx + side + wind * long, ty + long, 0.3]];
  }));
  for (const strand of strands) sheet.stroke(strand, { width: Math.max(0.8, size * 0.0045), ink: strength * 0.6 });
  // The strands dry before the leaves are painted, so that each keeps its own colour.
  sheet.set(colour);
  for (const strand of strands)
    for (let at = 0.1; at < 1; at += 0.055) {
      // The four points of a strand form three pieces. Halfway, at 0.5, this is 1.5, which means
      // the middle of the second piece.
      const part = at * 3;
      const index = Math.min(2, part | 0);
      const px = mix(strand[index][0], strand[index + 1][0], part - index);
      const py = mix(strand[index][1], strand[index + 1][1], part - index);
      const long = size * 0.022;
      sheet.stroke([[px, py, 0.6], [px + random.sign() * long * 0.5 + wind * long, py + long, 0.3]], { width: size * 0.0075, ink: random.between(0.35, 0.9) });
    }
  sheet.set(leaf, 0.85);
}

/** Distant woods: a dozen wet strokes. */
export function grove(sheet, x, y, size, { colour = ink, strength = 0.6, trunks = true } = {}) {
  const { random } = sheet;
  for (let number = 0; number < 7; number++) {
    const tx = x + random.about(0, size * 0.8);
    const tall = size * random.between(0.5, 1);
    // Below this size a trunk would be too thin to matter, so a distant wood consists of dabs
    // alone.
    if (trunks && size > 14) sheet.stroke([[tx, y, 1], [tx + random.about(0, size * 0.05), y - tall * 0.7, 0.5]], { width: Math.max(0.8, size * 0.035), ink: strength });
    for (let dab = 0; dab < 6; dab++) {
      const dx = tx + random.about(0, size * 0.15);
      // The dabs begin at 0.4 of the tree's height, which leaves the foot of the trunk visible.
      const dy = y - tall * random.between(0.4, 1.05);
      const long = size * random.between(0.07, 0.17);
      sheet.stroke([[dx - long / 2, dy], [dx + long / 2, dy]], { width: size * random.between(0.06, 0.13), ink: strength * random.between(0.35, 1), rough: 0.4, soft: 1.4 });
    }
  }
  // All trees of the wood dry together, so overlapping dabs join into one mass instead of
  // darkening each other.
  sheet.set(colour);
}

/** Moss on rocks: black dots, which are painted last for contrast. */
export function moss(sheet, places, size, { colour = ink, strength = 0.85, opaque = false } = {}) {
  const { random } = sheet;
  // Places without `clear` count as fully visible. Otherwise mist weakens the dots in proportion.
  for (const { x, y, clear = 1 } of places)
    for (let number = random.whole(2, 6); number > 0; number--) {
      // The dots scatter more widely across than up and down, so each group lies flat on the rock.
      const dx = x + random.about(0, size * 2.4);
      const dy = y + random.about(0, size * 0.9);
      sheet.stroke([[dx - size * 0.25, dy], [dx + size * 0.25, dy]], { width: size * random.between(0.5, 1.05), ink: strength * clear * random.between(0.6, 1), rough: 0.3 });
    }
  sheet.set(colour, 1, { opaque });
}
