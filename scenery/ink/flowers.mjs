/** Flowers, leaves and fruit in close-up. Each function takes the sheet, a position, a size and its variants. */
import { clamp, mix } from './chance.mjs';
import { carmine, cinnabar, indigo, ink, leafGreen, malachite, rattan, white, wisteria } from './colours.mjs';
import { through } from './sheet.mjs';

/**
 * Steps from a point by a length in a direction given in radians. Sheet y grows downwards, so 0
 * points right, Math.PI / 2 down and -Math.PI / 2 up; the angles in these drawings follow this.
 */
const polar = (x, y, turn, long) => [x + Math.cos(turn) * long, y + Math.sin(turn) * long];

/** A leaf or petal in a single stroke: thin, thick, thin. `bow` bends it. */
export function leaf(sheet, x, y, turn, long, width, { bow = 0, ink: load = 1, dry = 0.05, full = 0.45, side = 0, fade = 0.9, rough = 0.12 } = {}) {
  const [ex, ey] = polar(x, y, turn, long);
  // The thickest point lies at full of the length and is pushed sideways by bow. With long = 100,
  // full = 0.45 and bow = 0.1 it is 45 along and 10 aside; a negative bow bends to the other side.
  const [mx, my] = polar(...polar(x, y, turn, long * full), turn + Math.PI / 2, bow * long);
  const [nx, ny] = polar(...polar(x, y, turn, long * 0.14), turn + Math.PI / 2, bow * long * 0.35);
  // The stroke gets no colour here. Callers draw one or more leaves and then call set themselves,
  // which lets the leaves of a group run together in one layer.
  sheet.stroke([[x, y, 0.12], [nx, ny, 0.5], [mx, my, 1], [ex, ey, 0.03]], { width, ink: load, dry, side, fade, rough });
}

/** A bamboo stem from bottom to top. Returns its joints. */
function bambooStem(sheet, from, to, width, { strength = 0.6, colour = ink, dry = 0.3, joints = 7 } = {}) {
  const { random } = sheet;
  // The middle point is shifted sideways by a random share of the stem's height, so the stem is
  // slightly bent. The points on this line are then counted to place the joints.
  const line = through([from, [mix(from[0], to[0], 0.5) + (to[1] - from[1]) * 0.025 * random.about(0, 1), mix(from[1], to[1], 0.5)], to], 4);
  const found = [];
  let start = 0;
  for (let joint = 0; joint < joints; joint++) {
    // The power of 0.9 makes the lower sections longer. With 100 points and 7 joints the ends fall
    // on 17, 32 and so on up to 87; the last would be 100, one past the final index, so it is cut
    // to 99.
    const end = Math.min(line.length - 1, Math.round(line.length * ((joint + 1) / joints) ** 0.9));
    // A section with too few points is left out without moving start, so the next one begins at
    // the same place and no hole appears. A very short stem can therefore end up with no joints at
    // all.
    if (end - start < 3) continue;
    const a = line[start];
    const b = line[end];
    const m = line[(start + end) >> 1];
    // Both ends of a section stop this far from the joint. The narrow slit between two sections is
    // where the joint mark is drawn afterwards.
    const gap = width * 0.13;
    const long = Math.hypot(b[0] - a[0], b[1] - a[1]);
    const [ux, uy] = [(b[0] - a[0]) / long, (b[1] - a[1]) / long];
    const thin = mix(1, 0.72, joint / joints);
    // The pressure is 1.12 at the ends and 0.9 in the middle, so a section swells at its joints.
    // The factor thin shrinks the sections towards the tip.
    sheet.stroke([[a[0] + ux * gap, a[1] + uy * gap, 1.12 * thin], [a[0] + ux * gap * 4, a[1] + uy * gap * 4, 0.94 * thin], [m[0], m[1], 0.9 * thin], [b[0] - ux * gap * 4, b[1] - uy * gap * 4, 0.96 * thin], [b[0] - ux * gap, b[1] - uy * gap, 1.12 * thin]], { width, ink: strength, dry, side: 0.32, rough: 0.05 });
    found.push([b[0], b[1], Math.atan2(uy, ux), thin]);
    start = end;
  }
  // The sections are coloured before the joint marks are laid, so the darker marks form a layer of
  // their own on top.
  sheet.set(colour);
  // The last entry is the tip of the stem, which is returned for the leaves but gets no joint
  // mark.
  for (const [x, y, way, thin] of found.slice(0, -1)) {
    // Slightly more than half the stem's width, so the mark sticks out on both sides. Its ends are
    // moved a little along the direction of growth, which bends it into a shallow bow.
    const half = width * 0.56 * thin;
    const [ax, ay] = polar(x, y, way - Math.PI / 2, half);
    const [bx, by] = polar(x, y, way + Math.PI / 2, half);
    sheet.stroke([[ax + Math.cos(way) * width * 0.1, ay + Math.sin(way) * width * 0.1, 1], [x, y, 0.7], [bx + Math.cos(way) * width * 0.1, by + Math.sin(way) * width * 0.1, 1.1]], { width: Math.max(1.6, width * 0.13), ink: Math.min(1, strength * 1.6), rough: 0.3 });
  }
  sheet.set(colour);
  return found;
}

/** A hanging group of three to five bamboo leaves, in the traditional arrangements "个" and "介". */
export function bambooLeaves(sheet, x, y, size, { count = 5, way = Math.PI / 2, strength = 0.95, colour = ink, spread = 1.1, wind = 0 } = {}) {
  const { random } = sheet;
  for (let number = 0; number < count; number++) {
    // Spreads the leaves evenly from -0.5 to 0.5 around way: five leaves get -0.5, -0.25, 0, 0.25
    // and 0.5. A single leaf would divide zero by zero, so it gets the middle.
    const part = count === 1 ? 0 : number / (count - 1) - 0.5;
    const turn = way + part * spread + random.about(0, 0.16) + wind;
    // The outer leaves are shorter: at part = 0.5 the factor is 0.825, while the middle leaf keeps
    // its full length.
    const long = size * random.between(0.72, 1.1) * (1 - Math.abs(part) * 0.35);
    leaf(sheet, x + random.about(0, size * 0.04), y + random.about(0, size * 0.04), turn, long, size * random.between(0.1, 0.15), { bow: random.about(0, 0.07), ink: strength * random.between(0.85, 1.05), dry: random.between(0, 0.35), full: 0.36 });
  }
  sheet.set(colour);
}

/** A whole bamboo: stem, twigs and leaves. Returns the positions of the groups of leaves. */
export function bamboo(sheet, from, to, width, { strength = 0.6, leafStrength = 0.95, leafSize = width * 5, density = 1, colour = ink, wind = 0, start = 0.35, way = Math.PI / 2, joints = 7 } = {}) {
  const { random } = sheet;
  const found = bambooStem(sheet, from, to, width, { strength, colour, joints });
  const sprays = [];
  found.forEach(([x, y, stemWay], at) => {
    // Keeps the lower part of the stem bare. With 7 joints and start = 0.35 the first three are
    // passed over, since 2 / 7 is still below it, and twigs begin at the fourth.
    if (at / found.length < start) return;
    for (const side of at % 2 ? [-1, 1] : [1, -1]) {
      // At density 1 a side gets its twig when the number is at most 0.87. From a density of about
      // 1.2 on, no side is passed over.
      if (random() > 0.72 * density + 0.15) continue;
      const turn = stemWay + side * random.between(0.5, 0.95);
      const long = leafSize * random.between(0.5, 1.25);
      const end = polar(x, y, turn, long);
      const bend = polar(...polar(x, y, turn, long * 0.5), -Math.PI / 2, long * 0.08);
      sheet.stroke([[x, y, 1], [...bend, 0.8], [...end, 0.6]], { width: Math.max(1.5, width * 0.1), ink: leafStrength * 0.85, dry: 0.2 });
      // The end and the middle of a twig both carry leaves later. They are collected first, so
      // that the twigs are coloured before the leaves are laid over them.
      sprays.push(end, bend);
    }
  });
  // The tip of the stem gets leaves too. The check is needed because a very short stem has no
  // joints, and slice leaves out the direction and thickness.
  if (found.length) sprays.push(found[found.length - 1].slice(0, 2));
  sheet.set(colour);
  for (const [x, y] of sprays) {
    // The number of groups is drawn once, when the loop starts, and then counted down. At density
    // 1 a place gets one or two groups.
    for (let number = random.whole(1, Math.round(2 * density)); number > 0; number--)
      bambooLeaves(sheet, x + random.about(0, leafSize * 0.16), y + random.about(0, leafSize * 0.12), leafSize, { count: random.whole(3, 5), strength: leafStrength * random.between(0.75, 1.05), colour, wind: wind + random.about(0, 0.22), way });
  }
  // These are pairs of x and y with no direction, unlike the seats of a plum branch, so they don't
  // suit a function that needs the third value.
  return sprays;
}

/** An orchid: long leaves that cross each other, thin stems and flowers with five petals. */
export function orchid(sheet, x, y, size, { leaves = 11, flowers = 4, colour = ink, strength = 0.92, lean = 0, petals = null, hanging = false, spread = 1 } = {}) {
  const { random } = sheet;
  for (let number = 0; number < leaves; number++) {
    const side = number % 2 ? 1 : -1;
    // Leaves alternate between the two sides of the main direction, which is up, or down for a
    // hanging plant. The later bends use the same side, so a leaf keeps curving the way it
    // started.
    const turn = (hanging ? Math.PI / 2 : -Math.PI / 2) + lean + side * random.between(0.05, 0.75) * spread;
    const long = size * random.between(0.45, 1.12);
    const [rx, ry] = [x + random.about(0, size * 0.045), y + random.about(0, size * 0.012)];
    const m = polar(rx, ry, turn, long * 0.45);
    const bend = side * random.between(0.16, 0.6);
    // Root, middle, bend and tip are chained: each point starts from the one before. The turn
    // grows from bend to at least twice bend, so the outer third droops most.
    const n = polar(...m, turn + bend, long * 0.32);
    const fall = bend * 2 + side * random.between(0, 0.35);
    const e = polar(...n, turn + fall, long * 0.32);
    const width = size * random.between(0.016, 0.028);
    // The pressure of the brush alternates: thick, thin, thick, thin.
    sheet.stroke([[rx, ry, 0.35], [...polar(rx, ry, turn, long * 0.16), 0.95], [...m, random.between(0.35, 0.6)], [...n, random.between(0.7, 1.05)], [...e, 0.02]], { width, ink: strength * random.between(0.55, 1.05), dry: random.between(0, 0.3), rough: 0.16, soft: 1.1 });
    // Colouring after every third leaf starts a new layer, so later leaves cross over earlier
    // ones. The leftovers are coloured after the loop: with 11 leaves, the last two.
    if (number % 3 === 2) sheet.set(colour);
  }
  sheet.set(colour);
  for (let number = 0; number < flowers; number++) {
    const turn = (hanging ? Math.PI / 2 : -Math.PI / 2) + lean + random.about(0, 0.7);
    const long = size * random.between(0.35, 0.72);
    const head = polar(x, y, turn, long);
    const neck = polar(...polar(x, y, turn, long * 0.5), turn + 1.57, long * random.about(0, 0.08));
    // The stem is coloured at once, because the flower may have petals of another colour and would
    // otherwise take the stem into its own layer.
    sheet.stroke([[x, y, 1], [...neck, 0.8], [...head, 0.7]], { width: size * 0.0075, ink: strength * 0.5 }).set(colour);
    orchidFlower(sheet, ...head, size * random.between(0.07, 0.1), { colour: petals ?? colour, strength: strength * 0.55, way: turn + random.about(0, 0.6) });
  }
}

/**
 * Draws petals around way and finishes with dots in ink whatever the petal colour is. The calling
 * orchid gives way as the direction of the stem, so the flower turns with it.
 */
function orchidFlower(sheet, x, y, size, { colour = ink, strength = 0.5, way = -Math.PI / 2 }) {
  const { random } = sheet;
  // The numbers are the angle from way, the length, the width and the bow of a petal. The long
  // pair reaches out to both sides, and the short one at 2.8 radians points almost back along the
  // stem.
  for (const [off, long, wide, bow] of [[0.1, 1, 0.3, 0.1], [-0.35, 0.95, 0.28, -0.12], [1.35, 1.25, 0.26, 0.2], [-1.5, 1.3, 0.26, -0.2], [2.8, 0.6, 0.3, 0]])
    leaf(sheet, x, y, way + off + random.about(0, 0.12), size * long * random.between(0.9, 1.1), size * wide, { bow, ink: strength * random.between(0.8, 1.15), side: 0.2 });
  sheet.set(colour);
  for (let dot = 0; dot < 3; dot++) sheet.stroke([[x + random.about(0, size * 0.1), y + random.about(0, size * 0.1)], polar(x, y, way + dot - 1, size * 0.22)], { width: size * 0.07, ink: 0.95 });
  sheet.set(ink);
}

/**
 * A plum branch: old wood with dry strokes, and young twigs that grow straight up. Returns the positions of the
 * flowers.
 */
export function plumBough(sheet, points, width, { strength = 0.9, colour = ink, twigs = 9, up = -Math.PI / 2, twigLong = 6, dry = 0.42, spread = 0.7 } = {}) {
  const { random } = sheet;
  // The points are shaken and their pressure changed once and then kept, so that knots and twigs
  // start from the outline that was really drawn.
  const rugged = through(points, width * 1.3).map(([x, y, p]) => [x + random.about(0, width * 0.2), y + random.about(0, width * 0.2), p * random.between(0.82, 1.12)]);
  sheet.stroke(rugged, { width, ink: strength, dry, rough: 0.35, side: 0.25, hairs: 1.6 }).set(colour);
  // Knots and moss on the old wood of the plum branch.
  for (let number = 0; number < rugged.length * 0.7; number++) {
    const [x, y, p] = rugged[random.whole(0, rugged.length - 1)];
    // Just inside the edge of the branch, on a random side. Multiplying by the pressure keeps the
    // knots on the wood where the branch is thin.
    const side = random.sign() * width * 0.45 * p;
    sheet.stroke([[x + side, y - width * 0.1], [x + side + random.about(0, width * 0.2), y + width * 0.1]], { width: width * random.between(0.12, 0.3), ink: strength, rough: 0.5 });
  }
  sheet.set(colour);
  const seats = [];
  for (let number = 0; number < twigs; number++) {
    // Twigs are spread in order along the branch and leave the first 18 percent free. The random
    // part is below one step, so a twig can't jump past the start of the next one's stretch.
    const at = Math.floor(rugged.length * mix(0.18, 1, (number + random() * 0.8) / twigs));
    const [x, y, p] = rugged[Math.min(rugged.length - 1, at)];
    let turn = up + random.about(0, spread);
    const long = width * twigLong * random.between(0.5, 1.2);
    const line = [[x, y, 1]];
    let [tx, ty] = [x, y];
    const parts = random.whole(2, 4);
    // Each piece starts where the last one ended and turns a little further. The joints go into
    // the line for the stroke and into seats for the flowers.
    for (let part = 1; part <= parts; part++) {
      turn += random.about(0, 0.3);
      [tx, ty] = polar(tx, ty, turn, long / parts);
      line.push([tx, ty, mix(0.9, 0.35, part / parts)]);
      seats.push([tx, ty, turn]);
      // Side twigs grow at inner joints but not at the tip. They leave two more seats, one at
      // their end and one close to the fork.
      if (part < parts && random.happens(0.6)) {
        const side = turn + random.sign() * random.between(0.5, 0.9);
        const end = polar(tx, ty, side, long * random.between(0.2, 0.5));
        sheet.stroke([[tx, ty, 0.7], [...end, 0.25]], { width: width * 0.2, ink: strength, dry: 0.15, rough: 0.3 });
        seats.push([...end, side], [...polar(tx, ty, side, long * 0.15), side]);
      }
    }
    sheet.stroke(line, { width: width * mix(0.24, 0.34, p), ink: strength, dry: 0.2, rough: 0.3 });
    // One seat more, halfway along the first piece. Its direction is the one the twig has at its
    // end.
    seats.push([mix(x, line[1][0], 0.5), mix(y, line[1][1], 0.5), turn]);
  }
  sheet.set(colour);
  return seats;
}

/** A flower with five petals, seen from a random side. "ring": the petals are outlined, otherwise they are filled. */
export function blossom(sheet, x, y, size, { colour = carmine, ring = false, strength = 0.85, petals = 5, tilt = null, stamens = ink, centre = rattan, heart = true } = {}) {
  const { random } = sheet;
  const turn = random() * 6.28;
  // With tilt = null the flatness is random, while a given number is kept, even 0. A value of 1 is
  // a flower seen from the front.
  const flat = tilt ?? random.between(0.55, 1);
  const axis = random() * 3.14;
  // Turns an angle and a distance into a point of the tilted flower: first squeezed by flat, then
  // rotated by axis. Petals and stamens both use it, so they share the same perspective.
  const spot = (way, far) => {
    const [px, py] = [Math.cos(way) * far, Math.sin(way) * far * flat];
    return [x + px * Math.cos(axis) - py * Math.sin(axis), y + px * Math.sin(axis) + py * Math.cos(axis)];
  };
  for (let number = 0; number < petals; number++) {
    const way = turn + (number / petals) * 6.283;
    // Neighbouring petals are meant to overlap. With five petals and no tilt their middles are
    // about 0.38 of size apart, while two radii add up to about 0.58.
    const r = size * 0.29 * random.between(0.88, 1.1);
    const middle = spot(way, size * 0.32);
    if (ring) {
      const round = Array.from({ length: 10 }, (_, at) => {
        // The outline covers 5.5 of 6.28 radians and starts 0.4 past the direction of the centre.
        // That leaves a gap of about 0.78 facing the heart of the flower, where the petal is
        // attached.
        const angle = way + Math.PI + 0.4 + (at / 9) * 5.5;
        const far = r * (0.95 + 0.1 * random());
        return [middle[0] + Math.cos(angle) * far, middle[1] + Math.sin(angle) * far * mix(flat, 1, 0.4), 0.55 + 0.6 * Math.sin((at / 9) * 3.1)];
      });
      // The white covers the petals drawn before, so a later petal lies in front of an earlier one
      // and their outlines don't show through.
      sheet.fill([round]).set(white, 0.8, { opaque: true });
      sheet.stroke(round, { width: Math.max(1.2, size * 0.045), ink: strength, rough: 0.2 }).set(ink);
    } else {
      const petal = [[...spot(way, size * 0.16), 0.5], [...middle, 1], [...spot(way, size * 0.42), 0.85]];
      // The paper colour covers the wood behind the petal.
      if (!sheet.covering) sheet.stroke(petal, { width: r * 1.94, rough: 0.05 }).set(white, 0.9, { opaque: true });
      // Slightly wider than the white stroke of 1.94 times r below it, so no white rim is left
      // around the petal.
      sheet.stroke(petal, { width: r * 2, ink: random.between(0.55, 1), fade: 1.35, side: random.about(0, 0.3), rough: 0.12, soft: 1.6 });
      // Each petal gets its own rim and colour before the next begins. Colouring them together
      // would lose the edges where they overlap.
      sheet.rim(size * 0.06, 0.5).set(colour, strength);
    }
  }
  if (!heart) return;
  // A stroke half a unit long serves as a dot whose size comes from the width. The same trick
  // makes the tips of the stamens.
  sheet.stroke([[x, y], [x + 0.5, y]], { width: size * 0.16, ink: 0.8 }).set(centre, 0.9, { opaque: !ring });
  // Nine steps of 0.7 radian make one turn of 6.3, so the stamens are spread all the way round.
  for (let number = 0; number < 9; number++) {
    const way = turn + number * 0.7 + random.about(0, 0.2);
    const end = spot(way, size * random.between(0.24, 0.4));
    sheet.stroke([[x, y, 0.6], [...end, 0.4]], { width: Math.max(0.9, size * 0.018), ink: 0.85 });
    sheet.stroke([[...end], [end[0] + 0.6, end[1]]], { width: Math.max(1.6, size * 0.055), ink: 0.95 });
  }
  sheet.set(stamens);
}

function bud(sheet, x, y, size, { colour = carmine, ring = false, way = -Math.PI / 2, strength = 0.9 } = {}) {
  const { random } = sheet;
  // The middle of the bud lies ahead of its seat in the direction way, so the base stays on the
  // twig and the small leaves can start there.
  const [bx, by] = polar(x, y, way, size * 0.24);
  if (ring) {
    const round = Array.from({ length: 9 }, (_, at) => [bx + Math.cos(at * 0.75) * size * 0.2, by + Math.sin(at * 0.75) * size * 0.22]);
    sheet.fill([round]).set(white, 0.8, { opaque: true });
    sheet.stroke(round, { width: Math.max(1.2, size * 0.045), ink: strength }).set(ink);
  } else sheet.stroke([[x, y, 0.6], [bx, by, 1], [...polar(bx, by, way, size * 0.08), 0.8]], { width: size * 0.4, ink: 0.95 }).set(colour, strength);
  // Three small leaves clasp the bud from its base. They are drawn after the bud has been coloured
  // and get ink from the last line.
  for (const side of [-0.7, 0, 0.7]) leaf(sheet, x, y, way + side + random.about(0, 0.1), size * 0.24, size * 0.09, { full: 0.3 });
  sheet.set(ink);
}

/** Draws flowers and buds at the positions that a branch function returned. */
export function bloom(sheet, seats, size, { share = 0.8, buds = 0.4, ...look } = {}) {
  const { random } = sheet;
  for (const [x, y, way] of seats) {
    // With the default values about 80 of 100 seats are used, of which about 32 carry buds and 48
    // open flowers.
    if (random() > share) continue;
    const big = size * random.between(0.75, 1.15);
    // Buds need the direction of the seat, so way is set after look. An open flower picks a random
    // turn and needs x and y alone.
    if (random.happens(buds)) bud(sheet, x, y, big, { ...look, way: way + random.about(0, 0.8) });
    else blossom(sheet, x + random.about(0, size * 0.2), y + random.about(0, size * 0.2), big, look);
  }
}

/** A chrysanthemum: rows of narrow petals around a centre. `wild` makes them hang and curl. */
export function chrysanthemum(sheet, x, y, size, { colour = rattan, outline = true, wild = 0.2, flat = 0.8, strength = 0.8, lineColour = ink } = {}) {
  const { random } = sheet;
  // Rows go from the outside in, because the opaque inner petals have to cover the roots of the
  // outer ones. The counts fall from 24 to 12.
  for (let row = 5; row >= 1; row--) {
    const count = 9 + row * 3;
    const start = random();
    for (let number = 0; number < count; number++) {
      const way = start + (number / count) * 6.283;
      // Without the random part the outer row reaches 0.66 of size and the inner one 0.2, so the
      // rows show behind each other like steps.
      const long = size * 0.115 * (row + 0.7) * random.between(0.85, 1.15);
      const from = polar(x, y, way, size * 0.05 * row);
      // The droop grows with the row: at wild = 0.2 the outer tips sink by 0.06 of size and the
      // innermost by 0.012.
      const to = [x + Math.cos(way) * long, y + Math.sin(way) * long * flat + wild * size * 0.06 * row];
      const curl = random.about(0, 0.3) * wild + 0.12;
      const middle = polar(mix(from[0], to[0], 0.6), mix(from[1], to[1], 0.6), way + 1.57, size * 0.08 * curl * random.sign());
      const wide = size * 0.062;
      sheet.stroke([[from[0], from[1] , 0.4], [...middle, 1], [...to, 0.7]], { width: wide, ink: random.between(0.7, 1) }).set(colour, strength, { opaque: true });
      if (!outline) continue;
      // Starting from 0, 0 the result is an offset and not a place: half a petal's width, at a
      // right angle to it. It is added for one edge and subtracted for the other.
      const [nx, ny] = polar(0, 0, way + 1.57, wide * 0.5);
      // Runs up one edge, round the tip and back down the other. It stays open at the root, which
      // the next row covers.
      sheet.stroke([[from[0] + nx * 0.4, from[1] + ny * 0.4, 0.6], [middle[0] + nx, middle[1] + ny, 1], [...polar(...to, way, wide * 0.35), 0.8], [middle[0] - nx, middle[1] - ny, 1], [from[0] - nx * 0.4, from[1] - ny * 0.4, 0.5]], { width: Math.max(1, size * 0.011), ink: 0.75, rough: 0.3 }).set(lineColour);
    }
  }
}

/** A lobed leaf in a few strokes, as of chrysanthemum, hibiscus, grape and gourd. */
export function lobed(sheet, x, y, size, way, { lobes = 5, colour = ink, strength = 0.65, veins = true, spread = 2.2, vein = ink, fat = 0.42 } = {}) {
  const { random } = sheet;
  for (let number = 0; number < lobes; number++) {
    // The same spacing as in a group of bamboo leaves, from -0.5 to 0.5, with the same guard
    // against dividing by zero for a single lobe.
    const part = lobes === 1 ? 0 : number / (lobes - 1) - 0.5;
    const turn = way + part * spread;
    const long = size * (1 - Math.abs(part) * 0.55) * random.between(0.9, 1.08);
    leaf(sheet, x, y, turn, long, size * fat, { ink: random.between(0.65, 1), full: 0.55, rough: 0.35, dry: 0.08, side: random.about(0, 0.3) });
  }
  // The lobes are coloured together, so that they flow into one leaf with a common rim instead of
  // showing as separate strokes.
  sheet.run(1.2).rim(size * 0.05, 0.4).mottle(0.1, 0.35, size * 0.25).set(colour, strength);
  if (!veins) return;
  for (let number = 0; number < lobes; number++) {
    const part = lobes === 1 ? 0 : number / (lobes - 1) - 0.5;
    const turn = way + part * spread;
    // The veins repeat the angles and the shortening of the lobes but leave out the random part.
    // At 0.85 they stay shorter than the shortest lobe, which is 0.9, so they end inside the leaf.
    const long = size * 0.85 * (1 - Math.abs(part) * 0.55);
    sheet.stroke([[x, y, 1], [...polar(x, y, turn + 0.05, long * 0.5), 0.8], [...polar(x, y, turn, long), 0.2]], { width: Math.max(1, size * 0.022), ink: 0.85 });
    for (const at of [0.4, 0.62]) for (const side of [-1, 1]) sheet.stroke([[...polar(x, y, turn, long * at), 0.7], [...polar(...polar(x, y, turn, long * at), turn + side * 0.7, long * 0.2), 0.2]], { width: Math.max(0.8, size * 0.014), ink: 0.7 });
  }
  sheet.set(vein);
}

/** A lotus leaf: a large wet wash with veins. `fold` from 0 (seen from above) to 1 (seen from the side). */
export function lotusLeaf(sheet, x, y, size, { fold = 0.4, turn = 0, colour = ink, strength = 0.62, veins = true, torn = 0.15 } = {}) {
  const { random } = sheet;
  const flat = mix(0.95, 0.38, fold);
  const wave = Array.from({ length: 9 }, () => random.about(0, 0.12));
  // Gives the point of the wavy rim at an angle. Washes and veins both ask for it, so they agree
  // on where the leaf ends.
  const edge = (angle) => {
    // Adding 9 before the remainder keeps a slightly negative angle valid: -0.5 gives about 8.28
    // and not a negative index.
    const place = ((angle / 6.283) * 9 + 9) % 9;
    const part = place % 1;
    // Blends between two neighbouring waves with a smooth step. The index wraps from 8 to 0, so
    // the rim closes without a jump.
    const far = size * (0.5 + mix(wave[place | 0], wave[((place | 0) + 1) % 9], part * part * (3 - 2 * part)) * 0.6);
    const [px, py] = [Math.cos(angle) * far, Math.sin(angle) * far * flat + Math.sin(angle * 3) * size * 0.02];
    return [x + px * Math.cos(turn) - py * Math.sin(turn), y + px * Math.sin(turn) + py * Math.cos(turn)];
  };
  // The more the leaf is folded, the higher its centre moves, by up to a tenth of size. All washes
  // and veins start here.
  const navel = [x + random.about(0, size * 0.04), y - size * 0.1 * fold];
  // Wide wet strokes from the centre of the lotus leaf outwards.
  for (let angle = 0; angle < 6.28; angle += 0.21) {
    const end = edge(angle);
    const load = random.between(0.4, 1);
    // Leaving out a wash makes a gap in the leaf. With torn = 0.15 this happens to about 6 in 100
    // strokes.
    if (random() < torn * 0.4) continue;
    sheet.stroke([[...navel, 0.25], [mix(navel[0], end[0], 0.5), mix(navel[1], end[1], 0.5), 0.75], [...end, 1]], { width: size * 0.17, ink: load * 0.9, fade: random.between(0.55, 1), dry: random.between(0, 0.4 * torn * 3), rough: 0.5 });
  }
  sheet.run(size * 0.012, size * 0.012, size * 0.16).rim(size * 0.05, 0.7).mottle(0.12, 0.5, size * 0.22).set(colour, strength);
  if (!veins) return;
  for (let angle = 0.1; angle < 6.3; angle += 0.45) {
    const end = edge(angle + random.about(0, 0.06));
    // A point at a share of the way from the centre to the rim, lifted a little so that the vein
    // arches. The veins end at 0.92, short of the rim.
    const at = (part) => [mix(navel[0], end[0], part), mix(navel[1], end[1], part) - size * 0.03 * Math.sin(part * 3)];
    sheet.stroke([[...navel, 1], [...at(0.5), 0.7], [...at(0.92), 0.2]], { width: size * 0.014, ink: 0.8, dry: 0.2 });
    for (const side of [-1, 1]) sheet.stroke([[...at(0.6), 0.6], [...polar(...at(0.85), angle + side * 1.5, size * 0.06), 0.15]], { width: size * 0.01, ink: 0.7, dry: 0.2 });
  }
  sheet.stroke([navel, [navel[0] + 1, navel[1]]], { width: size * 0.04, ink: 1 }).set(colour === ink ? ink : indigo, 0.95);
}

/** Pointed petals in a cup: lotus, also magnolia. `open` from 0 (bud) to 1. */
export function lotus(sheet, x, y, size, { open = 0.8, colour = carmine, strength = 0.5, line = true, pod = true, way = -Math.PI / 2 } = {}) {
  const { random } = sheet;
  // One complete petal: white ground, graded colour, veins and outline. It covers what was painted
  // before, so the order of the calls below decides which petal is in front.
  const petal = (turn, long, wide, dark) => {
    const outline = [];
    const side = (sign) => Array.from({ length: 9 }, (_, at) => {
      const part = at / 8;
      // Zero at the root, widest a little before the middle, and practically zero at the tip. The
      // sine stays positive in this range, which the power of 0.8 needs.
      const half = wide * Math.sin(Math.PI * part ** 0.82) ** 0.8 * (1 - 0.2 * part);
      return polar(...polar(x, y, turn, long * part), turn + 1.57, half * sign);
    });
    // Up one edge and back down the other. Without the reverse the outline would cross itself
    // between tip and root.
    outline.push(...side(1), ...side(-1).reverse());
    sheet.fill([outline]).set(white, 0.93, { opaque: true });
    // The colour grows steeply with the distance from the root: halfway along the factor is about
    // 0.3 at dark = 1, and at the tip the sum passes 1. The base stays pale.
    sheet.fill([outline]).each((value, px, py) => value * clamp(0.12 + 1.1 * (Math.hypot(px - x, py - y) / long) ** 2.6 * dark)).run(1.5).set(colour, strength * 1.6);
    for (let vein = -2; vein <= 2; vein++) sheet.stroke([[...polar(...polar(x, y, turn, long * 0.3), turn + 1.57, vein * wide * 0.2), 0.4], [...polar(...polar(x, y, turn, long * 0.65), turn + 1.57, vein * wide * 0.3), 0.8], [...polar(...polar(x, y, turn, long * 0.96), turn + 1.57, vein * wide * 0.06), 0.3]], { width: Math.max(0.8, size * 0.006), ink: 0.5 });
    sheet.set(colour, 0.9);
    // White petals get an ink outline, since they would vanish against the paper; others get a
    // fixed dark red. The random pressure makes the line uneven.
    if (line) sheet.stroke([...side(1), ...side(-1).reverse()].map(([px, py]) => [px, py, random.between(0.5, 1.1)]), { width: Math.max(1.2, size * 0.012), ink: 0.75, rough: 0.2 }).set(colour === white ? ink : [0.45, 0.1, 0.16]);
  };
  const wide = size * mix(0.13, 0.17, open);
  const back = mix(0.5, 1.25, open);
  // The back petals come first, from the outside in, so that the seed pod and then the front
  // petals can cover them.
  for (const part of [-1, 1, -0.6, 0.6, -0.2, 0.25]) petal(way + part * back + random.about(0, 0.06), size * random.between(0.56, 0.64) * (1 - 0.12 * Math.abs(part)), wide, 1);
  // The pod stands between the back and the front petals and is left out of a flower that is not
  // open enough. Between 0.5 and 0.6 there are five front petals but no pod.
  if (pod && open > 0.6) {
    const [px, py] = polar(x, y, way, size * 0.24);
    sheet.fill([[[px - size * 0.1, py - size * 0.02], [px - size * 0.06, py + size * 0.16], [px + size * 0.06, py + size * 0.16], [px + size * 0.1, py - size * 0.02], [px, py - size * 0.06]]]).set(malachite, 0.9, { opaque: true });
    for (let at = 0; at < 34; at++) {
      const turn = random.between(-3.1, 0);
      sheet.stroke([[...polar(px, py, turn, size * 0.09), 1], [...polar(px, py + size * 0.02, turn, size * random.between(0.14, 0.2)), 0.9]], { width: size * 0.012, ink: 1 });
    }
    sheet.set(rattan, 0.95, { opaque: true });
    for (const dx of [-0.05, 0, 0.05]) sheet.stroke([[px + dx * size, py - size * 0.025], [px + dx * size + 1, py - size * 0.025]], { width: size * 0.025, ink: 0.9 });
    sheet.set(ink);
  }
  // A bud gets three front petals, 1.2 times as long, and an open flower five. They are drawn last
  // and hide the lower part of the pod.
  for (const part of open > 0.5 ? [-1.5, 1.5, -0.85, 0.85, 0.05] : [-0.4, 0.4, 0]) petal(way + part * back + random.about(0, 0.06), size * random.between(0.4, 0.5) * (open > 0.5 ? 1 : 1.2), wide * 1.12, 0.9);
}

/** A prickly stem, bent by the wind. */
export function stem(sheet, points, width, { colour = ink, strength = 0.6, prickles = true, dry = 0.35 } = {}) {
  const { random } = sheet;
  sheet.stroke(points, { width, ink: strength, dry, side: 0.25, rough: 0.15 });
  // Prickles are laid before the colour is set, so they share the stem's layer. They start at its
  // edge, on a random side.
  if (prickles)
    for (const [x, y] of through(points, width * 1.6)) sheet.stroke([[x + random.sign() * width * 0.5, y], [x + random.about(0, width), y + 1]], { width: width * 0.16, ink: strength * 1.4 });
  sheet.set(colour);
}

/** A peony without outlines: layers of ruffled petals, dark inside and pale at the edges. */
export function peony(sheet, x, y, size, { colour = carmine, strength = 0.85, heart = true, flat = 0.82 } = {}) {
  const { random } = sheet;
  // Distance from the centre, number of petals and their size, all as shares of size except the
  // number. The outer row must come first, since later petals cover earlier ones.
  const rows = [[0.4, 11, 0.3], [0.3, 9, 0.28], [0.2, 7, 0.25], [0.1, 5, 0.21]];
  rows.forEach(([far, count, wide], row) => {
    const start = random() * 6;
    for (let number = 0; number < count; number++) {
      const way = start + (number / count) * 6.283 + random.about(0, 0.12);
      const px = x + Math.cos(way) * far * size;
      const py = y + Math.sin(way) * far * size * flat + row * size * 0.012;
      const r = size * wide * random.between(0.42, 0.6);
      const notch = random() * 6;
      const outline = Array.from({ length: 26 }, (_, at) => {
        const angle = (at / 26) * 6.283;
        const out = Math.cos(angle - way);
        // The ruffle applies on the half that faces away from the centre. The inner half stays a
        // plain curve, as the following rows cover most of it.
        const ruffle = 1 + (out > 0 ? 0.09 * Math.sin(angle * 9 + notch) + 0.06 * Math.sin(angle * 5 + notch * 2) : 0);
        return [px + Math.cos(angle) * r * ruffle, py + Math.sin(angle) * r * ruffle * mix(flat, 1, 0.5)];
      });
      sheet.fill([outline]).set(white, 0.85, { opaque: true });
      const load = random.between(0.75, 1.15);
      sheet.fill([outline]).each((value, qx, qy) => {
        // Position across the petal, about -1 at the inner edge and 1 at the outer. Before load is
        // applied the shade falls from 1.18 to 0.18, which separates a petal from the dark root of
        // the one behind it.
        const out = ((qx - px) * Math.cos(way) + (qy - py) * Math.sin(way)) / r;
        return value * load * clamp(0.68 - 0.5 * out, 0.14, 1.2);
      });
      sheet.run(1.4).rim(size * 0.02, 0.8).mottle(0.06, 0.2, size * 0.1).set(colour, strength);
    }
  });
  if (!heart) return;
  for (let number = 0; number < 30; number++) {
    const end = [x + random.about(0, size * 0.075), y + random.about(0, size * 0.055)];
    sheet.stroke([end, [end[0] + 1, end[1] + 1]], { width: size * 0.022, ink: 1 });
  }
  sheet.set(rattan, 1, { opaque: true });
}

/** A round fruit in one or two strokes, with a highlight. */
export function fruit(sheet, x, y, size, { colour = cinnabar, strength = 0.95, tall = 1, crown = 'leaf', turn = 0, shine = true } = {}) {
  const { random } = sheet;
  const outline = Array.from({ length: 40 }, (_, at) => {
    const angle = (at / 40) * 6.283;
    // Four shallow bulges of 3.5 percent and a little noise keep the fruit from being a perfect
    // circle.
    const far = size * 0.5 * (1 + 0.035 * Math.sin(angle * 4 + 0.8) + random.about(0, 0.006));
    const [px, py] = [Math.cos(angle) * far, Math.sin(angle) * far * tall];
    return [x + px * Math.cos(turn) - py * Math.sin(turn), y + px * Math.sin(turn) + py * Math.cos(turn)];
  });
  // The highlight sits at the upper left and is not rotated by turn, so the light falls from the
  // same side on fruits that lie differently.
  const [lx, ly] = [x - size * 0.16, y - size * 0.16 * tall];
  sheet.fill([outline]).run(1).set(white, 0.92, { opaque: true });
  // At the highlight the factor is 0.5 times 0.45, or about 0.23. The extra lightening ends 0.2 of
  // size away, and from there the colour keeps deepening with distance.
  sheet.fill([outline]).each((value, px, py) => value * clamp(0.5 + 0.75 * (Math.hypot(px - lx, py - ly) / size)) * mix(shine ? 0.45 : 1, 1, Math.min(1, Math.hypot(px - lx, (py - ly) * 1.4) / (size * 0.2))));
  sheet.run(size * 0.012 + 1, size * 0.012, size * 0.2).rim(size * 0.07, 0.6).mottle(0.1, 0.22, size * 0.35).set(colour, strength);
  const up = -Math.PI / 2 + turn;
  // The crown follows turn and tall, and lies slightly inside the edge so that its leaves overlap
  // the fruit. The dot variant uses the opposite end, and another value such as 'none' draws
  // neither.
  const top = polar(x, y, up, size * 0.43 * tall);
  if (crown === 'leaf') {
    for (const side of [-1.25, -0.45, 0.45, 1.25]) leaf(sheet, ...top, up + side * 1.15 + random.about(0, 0.12), size * 0.3, size * 0.17, { full: 0.5, ink: 0.9, dry: 0.15 });
    sheet.stroke([[...top, 1], [...polar(...top, up, size * 0.16), 1.2]], { width: size * 0.06, ink: 1 }).set(ink);
  } else if (crown === 'dot') {
    const low = polar(x, y, up + Math.PI, size * 0.36 * tall);
    for (let at = 0; at < 5; at++) sheet.stroke([[...low, 1], [...polar(...low, at * 1.26, size * 0.06), 0.4]], { width: size * 0.035, ink: 0.95 });
    sheet.set(ink);
  }
}

/** Blades of grass and reeds in the wind. */
export function reeds(sheet, x, y, size, { count = 9, colour = ink, strength = 0.75, wind = 0.5, heads = true, spread = 0.16 } = {}) {
  const { random } = sheet;
  for (let number = 0; number < count; number++) {
    const rx = x + random.about(0, size * spread);
    const tall = size * random.between(0.6, 1.1);
    const lean = wind * random.between(0.15, 0.6);
    const tip = [rx + tall * lean, y - tall];
    sheet.stroke([[rx, y, 1], [rx + tall * lean * 0.3, y - tall * 0.5, 0.8], [...tip, 0.4]], { width: size * 0.011, ink: strength * random.between(0.6, 1), dry: 0.2 });
    for (let at = 0; at < 3; at++) {
      const part = random.between(0.15, 0.75);
      // An estimate of where the bent stem is at this height. Halfway up it gives 0.35 of the
      // lean, close to the 0.3 of the stroke above, so leaves seem attached.
      const from = [rx + tall * lean * part * 0.7, y - tall * part];
      // Without wind the sign would be 0 and take away both the angle and the bow. Replacing 0 by
      // 1 lets the leaves point to the right then.
      leaf(sheet, ...from, -Math.PI / 2 + random.between(0.3, 1.2) * Math.sign(wind || 1), tall * random.between(0.25, 0.5), size * 0.022, { bow: 0.16 * Math.sign(wind || 1), ink: strength * random.between(0.5, 1), dry: 0.2 });
    }
    if (heads) for (let at = 0; at < 15; at++) {
      // The head covers the top 16 percent of the stem and follows its slope. In wind from the
      // other side, 2.2 radians more turn the bristles to the left.
      const from = [mix(tip[0], tip[0] - tall * lean * 0.16, at / 15), tip[1] + (at / 15) * tall * 0.16];
      leaf(sheet, ...from, random.between(-0.5, 0.9) + (wind < 0 ? 2.2 : 0), size * random.between(0.05, 0.11), size * 0.01, { ink: strength * 0.6, bow: 0.15, dry: 0.3 });
    }
  }
  sheet.set(colour);
}

/** A garden rock: broken outlines, light washes, and strokes along its faces. */
export function stone(sheet, x, y, size, { tall = 1.1, colour = ink, strength = 0.8, holes = 0, tint = null } = {}) {
  const { random } = sheet;
  const count = 15;
  const outline = Array.from({ length: count }, (_, at) => {
    // Angles from Math.PI to twice that have a negative sine, so the outline rises from the left
    // foot over the top to the right foot. Dividing by count - 1 puts a point on both ends.
    const angle = Math.PI + (at / (count - 1)) * Math.PI;
    const far = size * 0.5 * random.between(0.72, 1.12);
    return [x + Math.cos(angle) * far * 1.05, y + Math.sin(angle) * far * 2 * tall * 0.9];
  });
  const body = [...outline, [x + size * 0.5, y], [x - size * 0.5, y]];
  sheet.fill([body]).set(white, 0.9, { opaque: true });
  // Darker towards the right and the bottom: the sum runs from about 0.15 at the upper left to
  // 1.05 at the lower right.
  sheet.fill([body]).each((value, px, py) => value * clamp(0.15 + 0.55 * ((px - x) / size + 0.5) + 0.35 * ((py - y) / (size * tall) + 1)));
  sheet.run(size * 0.02, size * 0.04, size * 0.2).rim(size * 0.08, 0.5).mottle(0.15, 0.7, size * 0.24).set(tint ?? colour, 0.5);
  // A stroke spans up to four points and the next starts two or three points later, so neighbours
  // touch or overlap and the contour has breaks in weight rather than holes.
  for (let at = 0; at < count - 2; at += random.whole(2, 3)) {
    const part = outline.slice(at, at + 4).map(([px, py], index, all) => [px, py, index === 0 ? 0.5 : index === all.length - 1 ? 0.25 : random.between(0.7, 1.2)]);
    if (part.length > 1) sheet.stroke(part, { width: size * 0.045, ink: strength, dry: 0.5, rough: 0.5 });
  }
  for (let number = 0; number < 15; number++) {
    const [px, py] = random.one(outline);
    const part = random.between(0.15, 0.6);
    // Starts between the outline and the foot of the stone, so the strokes lie on its faces. The
    // angles of 1.1 to 2.1 radians point mostly downwards.
    const from = [mix(px, x, part), mix(py, y, part)];
    const turn = random.between(1.1, 2.1);
    sheet.stroke([[...from, 0.8], [...polar(...from, turn, size * 0.14), 1], [...polar(...from, turn + random.about(0, 0.5), size * random.between(0.2, 0.4)), 0.1]], { width: size * random.between(0.02, 0.07), ink: strength * random.between(0.3, 0.8), dry: 0.65, rough: 0.4 });
  }
  sheet.set(colour);
  for (let number = 0; number < holes; number++) {
    const [px, py] = [x + random.about(0, size * 0.22), y - size * tall * random.between(0.25, 0.8)];
    const r = size * random.between(0.05, 0.1);
    const round = Array.from({ length: 9 }, (_, at) => [px + Math.cos(at * 0.785) * r * random.between(0.7, 1.2), py + Math.sin(at * 0.785) * r * random.between(0.9, 1.5)]);
    sheet.fill([round]).set(white, 0.9, { opaque: true });
    sheet.stroke(round.map(([qx, qy]) => [qx, qy, random.between(0.4, 1.2)]), { width: size * 0.035, ink: strength, dry: 0.35, rough: 0.4 }).set(colour);
  }
  for (let number = 0; number < 22; number++) {
    const [px, py] = random.one(outline);
    // The map replaces the second point by one just right of the first, so the mark is a short dab
    // and not a line across the stone.
    sheet.stroke([[px + random.about(0, size * 0.07), py + random.between(-0.02, 0.09) * size], [px + random.about(0, size * 0.07), py + random.between(-0.02, 0.09) * size]].map((p, at, all) => (at ? [all[0][0] + size * 0.012, all[0][1]] : p)), { width: size * random.between(0.02, 0.05), ink: strength, rough: 0.3 });
  }
  sheet.set(colour);
}

/** A twig with leaves in pairs or alternating. Returns its joints. */
export function spray(sheet, points, width, { count = 9, size = 90, colour = leafGreen, strength = 0.9, wood = ink, fat = 0.34, droop = 0.35, veins = true, spread = 0.9, dry = 0.1 } = {}) {
  const { random } = sheet;
  const line = through(points, 6);
  sheet.stroke(points, { width, ink: 0.85, dry: 0.3, rough: 0.3 }).set(wood);
  const joints = [];
  for (let number = 0; number < count; number++) {
    // One index is held back at the end because the direction is taken from the following point.
    // Leaves start after the first 15 percent of the twig.
    const at = Math.min(line.length - 2, Math.floor(line.length * mix(0.15, 1, (number + 0.5 * random()) / count)));
    const [x, y] = line[at];
    const way = Math.atan2(line[at + 1][1] - y, line[at + 1][0] - x) + (number % 2 ? 1 : -1) * spread * random.between(0.6, 1.2);
    // The joint keeps the direction before the droop is applied, so a flower or bud placed on it
    // follows the twig and not the hanging leaf.
    joints.push([x, y, way]);
    // Pulls the leaf part of the way towards straight down. A direction of -1 with a share of 0.2
    // becomes about -0.49.
    const turn = mix(way, Math.PI / 2, droop * random());
    const long = size * random.between(0.7, 1.15);
    leaf(sheet, x, y, turn, long, long * fat, { ink: random.between(0.6, 1.05), dry, side: 0.25, bow: random.about(0, 0.08), full: 0.42, rough: 0.08 });
    sheet.rim(size * 0.04, 0.4).set(colour, strength * random.between(0.75, 1.1));
    if (!veins) continue;
    sheet.stroke([[x, y, 1], [...polar(x, y, turn, long * 0.9), 0.2]], { width: Math.max(1, size * 0.018), ink: 0.75 });
    for (const part of [0.3, 0.48, 0.64]) for (const side of [-1, 1]) sheet.stroke([[...polar(x, y, turn, long * part), 0.7], [...polar(...polar(x, y, turn, long * part), turn + side * 0.8, long * fat * 0.4), 0.2]], { width: Math.max(0.8, size * 0.011), ink: 0.55 });
    sheet.set(ink);
  }
  return joints;
}

/** A hanging cluster of wisteria with open flowers at the top and buds at the bottom. */
export function cluster(sheet, x, y, size, { colour = wisteria, sway = 0.1 } = {}) {
  const { random } = sheet;
  sheet.stroke([[x, y, 1], [x + sway * size, y + size, 0.3]], { width: size * 0.012, ink: 0.6 }).set(leafGreen);
  for (let number = 0; number < 62; number++) {
    // The power of 0.8 sets the flowers closer together towards the bottom, where they are also
    // smaller: flower 31 of 62 is already at 0.57 of the length.
    const part = (number / 62) ** 0.8;
    // Starts at half its width, reaches full width after 7 percent of the length and then narrows
    // to a point. The share stays below 1, so the power gets no negative number.
    const wide = size * 0.17 * (1 - part) ** 0.7 * Math.min(1, part * 7 + 0.5);
    const [px, py] = [x + sway * size * part + random.about(0, wide), y + size * part * 0.98];
    const big = size * mix(0.085, 0.03, part) * random.between(0.8, 1.2);
    const way = random.between(0.2, 2.9);
    sheet.stroke([[px, py, 0.5], [...polar(px, py, way, big * 0.6), 1]], { width: big, ink: random.between(0.35, 1), fade: 0.6 });
    if (number % 3 === 0) sheet.stroke([[px, py, 0.7], [...polar(px, py, way + 0.9, big * 0.5), 0.9]], { width: big * 0.7, ink: random.between(0.6, 1.2) });
    // Every sixth flower closes a layer, now and then in a darker shade, so the groups overlap
    // visibly. The last two flowers are coloured after the loop.
    if (number % 6 === 5) sheet.rim(size * 0.01, 0.5).set(random.happens(0.3) ? colour.map((value) => value * 0.8) : colour, 0.85);
  }
  sheet.set(colour, 0.85);
}

/** A bunch of grapes or cherries. */
export function bunch(sheet, x, y, size, { colour = [0.33, 0.2, 0.42], count = 22, berry = 0.17 } = {}) {
  const { random } = sheet;
  for (let number = 0; number < count; number++) {
    const part = number / count;
    // The bunch narrows from 0.3 of size at the top to under 0.09 at the bottom. Later berries
    // cover earlier ones, since a fruit begins with a white ground.
    const wide = size * 0.3 * (1 - part * 0.75);
    fruit(sheet, x + random.about(0, wide), y + size * part * 0.85 + random.about(0, size * 0.03), size * berry * random.between(0.85, 1.1), { colour: random.happens(0.25) ? colour.map((value) => Math.min(1, value * 1.5)) : colour, crown: 'none', strength: random.between(0.7, 1) });
  }
}

/** Willow twigs that hang into the picture from above. */
export function hangingTwigs(sheet, x, y, spread, long, { count = 8, wind = 0.15, colour = leafGreen, leafSize = 46, strength = 0.85, tender = false } = {}) {
  const { random } = sheet;
  for (let number = 0; number < count; number++) {
    const sx = x + (number / count - 0.5) * spread + random.about(0, spread * 0.05);
    const down = long * random.between(0.45, 1);
    // Wind moves the end much further than the upper part, so the twig swings out in a curve. The
    // 12 here and the width of 4 below are sheet units and do not scale with long.
    const points = [[sx, y, 1], [sx + wind * down * 0.2 + random.about(0, 12), y + down * 0.4, 0.8], [sx + wind * down, y + down, 0.3]];
    sheet.stroke(points, { width: 4, ink: 0.7, dry: 0.2 }).set(tender ? leafGreen : ink);
    for (const [at, [px, py]] of through(points, leafSize * 0.62).entries()) {
      // Leaves alternate around straight down. Subtracting the wind turns them to the right when
      // it is positive, the same way the twig swings.
      const way = Math.PI / 2 + (at % 2 ? 1 : -1) * random.between(0.25, 0.6) - wind * 0.6;
      leaf(sheet, px, py, way, leafSize * random.between(0.7, 1.15) * (tender ? 0.7 : 1), leafSize * 0.17, { ink: random.between(0.5, 1), bow: 0.06 });
    }
    sheet.set(colour, strength * random.between(0.7, 1.1));
  }
}

/** A morning glory, seen from the front. */
export function trumpet(sheet, x, y, size, { colour = azure, flat = 0.85 } = {}) {
  const { random } = sheet;
  const outline = Array.from({ length: 50 }, (_, at) => {
    const way = (at / 50) * 6.283;
    // The cosine of five times the angle gives the rim five shallow lobes. The star in the wash
    // uses the same factor, so its rays point to them.
    const far = size * 0.5 * (1 + 0.045 * Math.cos(way * 5));
    return [x + Math.cos(way) * far, y + Math.sin(way) * far * flat];
  });
  sheet.fill([outline]).set(white, 0.9, { opaque: true });
  sheet.fill([outline]).each((value, px, py) => {
    // Dividing by flat undoes the squeezing, so the rings follow the oval shape. The result is 0
    // in the middle and about 0.5 at the rim.
    const far = Math.hypot(px - x, (py - y) / flat) / size;
    const star = Math.cos(Math.atan2((py - y) / flat, px - x) * 5);
    // Up to a distance of 0.1 the throat stays white. At 0.5 the value is 1.04 before limiting,
    // but 0.79 along a ray, which leaves five paler stripes.
    return value * clamp((far - 0.1) * 2.6 - 0.25 * Math.max(0, star - 0.75) * 4, 0, 1) * (0.85 + 0.3 * random() * 0.3);
  });
  sheet.run(1.5).rim(size * 0.03, 0.6).mottle(0.06, 0.25, size * 0.2).set(colour, 0.95);
  sheet.stroke([[x, y], [x + 1, y]], { width: size * 0.07, ink: 0.9 }).set(rattan, 0.9);
}

/**
 * May stand below its use as a default value, because defaults are evaluated when the function is
 * called, after the module has finished loading.
 */
const azure = [0.25, 0.32, 0.66];
