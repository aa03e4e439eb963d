/**
 * Birds, fish and insects. Each is drawn in its own coordinate system: u points forwards, v upwards, and one unit is
 * `size` long.
 */
import { clamp, ease, mix } from './chance.mjs';
import { cinnabar, indigo, ink, rattan, white } from './colours.mjs';
import { through } from './sheet.mjs';

/**
 * Places an animal at (`x`, `y`) and returns the helpers that draw in its coordinates. `turn` is
 * in radians and raises the front; `flip` mirrors the animal, so that it faces left. The strokes
 * carry no colour of their own: the `sheet.set` that follows them in each drawing gives it, so the
 * order of strokes and `set` calls decides what covers what.
 */
function body(sheet, x, y, size, { turn = 0, flip = false } = {}) {
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  const side = flip ? -1 : 1;
  // Turns first, then mirrors, scales and moves. v is subtracted because pixel rows count
  // downwards. With `turn` 0, a size of 50 and the origin at (100, 200), [0.5, 0.2] becomes (125,
  // 190), or (75, 190) with `flip`. The third value, the pressure of the brush, passes through and
  // is 1 if absent.
  const at = ([u, v, p = 1]) => [x + side * (u * cos - v * sin) * size, y - (u * sin + v * cos) * size, p];
  /** Converts pixel coordinates to those of the animal. */
  const back = (px, py) => {
    // The inverse of `at`, so the steps run backwards: the mirroring is undone before the
    // rotation. Change both together, because the masks passed to `each` use this to find out
    // where on the animal a pixel lies.
    const dx = ((px - x) / size) * side;
    const dy = -(py - y) / size;
    return [dx * cos + dy * sin, dy * cos - dx * sin];
  };
  const round = (points) => through([points.at(-1), ...points, points[0], points[1]].map(at), size * 0.03).slice(2);
  return {
    at, back, round,
    // Widths are fractions of `size`, but at least 0.9 pixels, so that fine lines stay visible on
    // small animals: 0.012 at a size of 60 would be 0.72. `more` comes last and can therefore
    // replace the roughness.
    line: (points, width, load = 0.9, more = {}) => sheet.stroke(points.map(at), { width: Math.max(0.9, width * size), ink: load, rough: 0.2, ...more }),
    closed(points) {
      const ring = [...points, points[0], points[1], points[2]].map(at);
      const line = through(ring, size * 0.03);
      // The first and last points only determine the direction of the curve.
      const first = line.findIndex(([px, py]) => Math.hypot(px - ring[1][0], py - ring[1][1]) < size * 0.012);
      // Cuts off what comes before the second point. If no point of the curve is near enough to
      // it, `findIndex` gives -1 and the whole curve is kept.
      return line.slice(Math.max(0, first));
    },
    dot(u, v, r, load = 1) {
      const [px, py] = at([u, v]);
      sheet.stroke([[px, py], [px + 0.3, py]], { width: Math.max(1.2, r * 2 * size), ink: load, rough: 0 });
    },
  };
}

/**
 * The looks of each kind of bird. Lengths such as `tail` and `bill` are in units of the bird's
 * size, and `big` scales its head. The flags switch single steps in `bird`: `cap` limits the head
 * colour to the crown, and `long` gives 3 tail feathers in place of 5. A name that isn't listed
 * makes `bird` throw when it reads `coat.big`.
 */
const plumage = {
  sparrow: { back: [0.5, 0.34, 0.22], head: [0.48, 0.25, 0.15], belly: [0.93, 0.88, 0.8], wing: [0.3, 0.2, 0.14], tail: 0.5, cheek: true },
  oriole: { back: rattan, head: rattan, belly: rattan, wing: ink, tail: 0.55, mask: true, beak: cinnabar },
  kingfisher: { back: [0.1, 0.42, 0.62], head: [0.1, 0.4, 0.58], belly: [0.85, 0.5, 0.25], wing: [0.08, 0.34, 0.5], tail: 0.16, bill: 0.42, cheek: true, big: 1.2 },
  magpie: { back: ink, head: ink, belly: white, wing: [0.13, 0.19, 0.3], tail: 1.15, bib: true },
  redstart: { back: [0.35, 0.36, 0.38], head: [0.7, 0.71, 0.71], belly: [0.82, 0.42, 0.2], wing: [0.2, 0.17, 0.16], tail: 0.55, mask: true },
  bluebird: { back: [0.2, 0.4, 0.62], head: [0.18, 0.34, 0.55], belly: [0.9, 0.9, 0.88], wing: [0.15, 0.28, 0.46], tail: 1.3, beak: cinnabar, long: true },
  whiteEye: { back: [0.5, 0.56, 0.2], head: [0.52, 0.58, 0.22], belly: [0.93, 0.92, 0.8], wing: [0.35, 0.4, 0.2], tail: 0.42, ring: true },
  bulbul: { back: [0.5, 0.5, 0.36], head: ink, belly: [0.92, 0.9, 0.84], wing: [0.36, 0.37, 0.26], tail: 0.62, cap: true },
};

/** A small bird on a twig. `back` turns its head over its shoulder. */
export function bird(sheet, x, y, size, kind, { turn = 0.5, flip = false, back = false, legs = true } = {}) {
  const { random } = sheet;
  const coat = plumage[kind];
  // The origin of the body lies 0.36 of the size above `y`, so that `y` is the height of the twig
  // on which the feet stand.
  const b = body(sheet, x, y - size * 0.36, size, { turn, flip });
  const grow = coat.big ?? 1;
  // Multiplies the horizontal offsets on the head, so that beak, eye and markings point backwards
  // when the bird looks over its shoulder.
  const side = back ? -1 : 1;
  const hx = back ? 0.33 : 0.42;
  const hy = 0.27;

  // The tail is painted first, because the wings cover it.
  const feathers = coat.long ? 3 : 5;
  for (let number = 0; number < feathers; number++) {
    const spread = (number - (feathers - 1) / 2) * 0.045;
    // The outer feathers are shorter: with 5 feathers the spread runs from -0.09 to 0.09, so a
    // sparrow's tail is 0.5 long in the middle and 0.43 at the sides.
    const long = coat.tail * (1 - Math.abs(spread) * 1.5);
    b.line([[-0.4, -0.02 + spread * 0.3, 0.5], [-0.45 - long * 0.5, -0.06 + spread - long * 0.06, 1], [-0.45 - long, -0.1 + spread * 1.8 - long * 0.16, 0.75]], 0.075, 0.92, { dry: 0.12 });
    sheet.set(coat.wing, 0.95, { opaque: true });
    b.line([[-0.42, -0.02 + spread * 0.3, 0.5], [-0.45 - long, -0.1 + spread * 1.8 - long * 0.16, 0.7]], 0.012, 0.7);
    sheet.set(ink);
  }
  if (legs) {
    for (const leg of [-0.02, 0.11]) {
      const foot = b.at([leg, -0.2]);
      // The foot is computed in pixels and not with `b.at`, because it has to rest at `y` however
      // far the body is turned. That is why `flip` is applied by hand here.
      const down = [foot[0] + (flip ? -1 : 1) * size * 0.05, y];
      sheet.stroke([[foot[0], foot[1], 1.3], [mix(foot[0], down[0], 0.5) - 2, mix(foot[1], down[1], 0.6), 0.8], [...down, 1]], { width: size * 0.028, ink: 0.9 });
      for (const toe of [-0.09, 0.05, 0.11]) sheet.stroke([[...down, 1], [down[0] + toe * size, down[1] + size * 0.025, 0.8], [down[0] + toe * size * 1.1, down[1] + size * 0.06, 0.3]], { width: size * 0.024, ink: 0.9 });
    }
    sheet.set([0.4, 0.25, 0.2]);
  }
  const trunk = b.closed([[0.5, 0.12], [0.42, 0.36], [0.2, 0.32], [-0.05, 0.24], [-0.36, 0.07], [-0.52, -0.05], [-0.38, -0.15], [-0.08, -0.27], [0.26, -0.18], [0.45, -0.03]]);
  const r = 0.175 * grow;
  const head = b.closed(Array.from({ length: 9 }, (_, number) => [hx + Math.cos(number * 0.698) * r * 1.1, hy + Math.sin(number * 0.698) * r * 0.96]));
  // The whole bird is first painted opaque in the colour of its belly. The later layers cover
  // parts of it, so what they leave free remains belly, and the twig doesn't show through.
  sheet.fill([trunk]).fill([head]).run(size * 0.008).set(coat.belly, 0.96, { opaque: true });
  // The share of the back's colour: 0 on the belly, 1 on the back. The border rises towards the
  // head: its middle is at v = 0.025 where u is 0, and at v = 0.137 where u is 0.4.
  const upper = (u, v) => ease(-0.08, 0.13, v - u * 0.28);
  const skull = (u, v) => ease(1.25, 0.85, Math.hypot(u - hx, v - hy) / r);
  sheet.fill([trunk]).each((value, px, py) => value * upper(...b.back(px, py))).run(size * 0.012).mottle(0.2, 0.4, size * 0.12).set(coat.back, 0.92, { opaque: true });
  if (coat.bib) sheet.fill([b.closed([[0.52, 0.12], [0.44, 0.36], [0.15, 0.28], [0.14, 0.04], [0.3, -0.08], [0.45, -0.02]])]).run(size * 0.014).set(ink, 0.95);
  sheet.fill([head]).each((value, px, py) => value * (coat.cap ? ease(0, 0.06, b.back(px, py)[1] - hy - 0.01) : 1)).run(size * 0.01).mottle(0.2, 0.3, size * 0.1).set(coat.head, 0.93, { opaque: true });
  // Paints the plumage: fine lines along the body, some lighter and some darker than the layer below.
  const tones = [0.62, 0.85, 1.3].map((value) => [value, []]);
  for (let number = 0; number < 620; number++) {
    const onHead = number % 4 === 0;
    const turnTo = random() * 6.28;
    const far = Math.sqrt(random());
    const u = onHead ? hx + Math.cos(turnTo) * far * r : random.between(-0.46, 0.44);
    // Together with `top`, this roughly follows the outline of the trunk, so that the hairs stay
    // within it. In the middle, at u = 0, they may lie between -0.25 and 0.23; near the tail, at u
    // = -0.46, between -0.17 and 0.01.
    const bottom = -0.25 + 0.25 * Math.max(0, Math.abs(u + 0.02) - 0.12);
    const top = 0.3 - Math.max(0, 0.15 - u) * 0.48;
    const v = onHead ? hy + Math.sin(turnTo) * far * r : mix(bottom, top, random());
    const dark = onHead ? !coat.cap || v > hy + 0.03 : upper(u, v) > 0.5 || (coat.bib && u > 0.2);
    random.one(tones)[1].push([u, v, onHead ? side : 1, dark ? (onHead && skull(u, v) ? coat.head : coat.bib && u > 0.2 ? ink : coat.back) : coat.belly]);
  }
  // One `set` colours all strokes drawn before it, so the hairs are grouped by shade and colour.
  // The groups compare the colour arrays by identity: an oriole's back, head and belly are the
  // same array and form one group.
  for (const [shade, hairs] of tones)
    for (const tint of new Set(hairs.map(([, , , own]) => own))) {
      for (const [u, v, way, own] of hairs) if (own === tint) b.line([[u, v, 0.9], [u - way * 0.035, v - 0.014, 0.8], [u - way * 0.07, v - 0.035, 0.1]], 0.015, random.between(0.3, 0.75));
      // The lightest shade also adds 0.05, because a factor alone hardly lightens black: ink's
      // 0.085 becomes 0.16, not 0.11.
      sheet.set(tint.map((value) => Math.min(1, value * shade + (shade > 1 ? 0.05 : 0))), 0.8, { opaque: true });
    }
  const bill = coat.bill ?? 0.13;
  const bx = hx + side * r;
  b.line([[bx - side * 0.03, hy + 0.02, 1], [bx + side * bill * 0.6, hy + 0.005, 0.7], [bx + side * bill, hy - 0.02, 0.06]], 0.085 * (coat.bill ? 0.9 : 0.8), 1);
  sheet.set(coat.beak ?? [0.16, 0.15, 0.15], 1, { opaque: true });
  b.line([[bx - side * 0.02, hy, 1], [bx + side * bill * 0.9, hy - 0.015, 0.3]], 0.012, 1);
  sheet.set(ink);
  if (coat.cheek) {
    b.line([[hx + side * 0.06, hy - 0.08, 0.6], [hx - side * 0.06, hy - 0.07, 1]], 0.075, 0.9);
    sheet.run(size * 0.01).set(white, 0.85, { opaque: true });
    if (kind === 'sparrow') {
      b.line([[hx, hy - 0.075, 0.7], [hx - side * 0.035, hy - 0.07, 1]], 0.04, 0.85);
      sheet.run(size * 0.005).set(ink);
    }
  }
  if (coat.mask) {
    b.line([[bx - side * 0.02, hy + 0.04, 0.7], [hx, hy + 0.045, 1.1], [hx - side * 0.16, hy + 0.05, 0.3]], 0.07, 0.95);
    sheet.set(ink);
  }
  if (coat.crest) for (let number = 0; number < 6; number++) b.line([[bx - side * 0.04, hy + 0.05, 0.8], [bx + side * (0.06 - number * 0.022), hy + 0.12 + number * 0.012, 0.2]], 0.025, 1);
  sheet.set(ink);
  const [ex, ey] = [hx + side * 0.065, hy + 0.045];
  // The eye is built from the outside in: ring or iris, pupil, glint. Each part is opaque and
  // smaller than the one before, so the order matters, and all of them have to follow the mask,
  // which would hide them.
  b.dot(ex, ey, coat.ring ? 0.042 : 0.027);
  sheet.set(coat.ring ? white : [0.72, 0.62, 0.45], 0.9, { opaque: true });
  b.dot(ex, ey, 0.021);
  sheet.set([0.05, 0.05, 0.05], 1, { opaque: true });
  b.dot(ex + 0.006, ey + 0.008, 0.005);
  sheet.set(white, 1, { opaque: true });

  // Paints the wing over the side of the bird: quills, then the small feathers that cover their roots.
  const wing = b.closed([[0.26, 0.13], [0.1, 0.2], [-0.2, 0.13], [-0.5, -0.01], [-0.66, -0.1], [-0.45, -0.1], [-0.12, -0.11], [0.16, -0.03]]);
  sheet.fill([wing]).run(size * 0.004).mottle(0.15, 0.45, size * 0.1).set(coat.wing, 0.93, { opaque: true });
  // The pale edges of the feathers. Other kinds lighten the colour of their wing, and the added
  // 0.2 makes this visible on black too: 0.085 becomes 0.34.
  const edge = kind === 'sparrow' || kind === 'redstart' ? [0.9, 0.8, 0.64] : coat.wing.map((value) => Math.min(1, value * 1.6 + 0.2));
  for (let quill = 0; quill < 7; quill++) b.line([[0.02 - quill * 0.045, 0.1 - quill * 0.03, 0.6], [-0.28 - quill * 0.02, 0.07 - quill * 0.026, 1], [-0.64 + quill * 0.035, -0.08 - quill * 0.006, 0.3]], 0.013, 0.85);
  for (let row = 0; row < 3; row++)
    for (let scale = 0; scale < 5; scale++) {
      const [u, v] = [0.17 - row * 0.085 - scale * 0.012 + (row % 2) * 0.01, 0.13 - row * 0.01 - scale * 0.04 - (row % 2) * 0.02];
      b.line([[u, v + 0.014, 0.3], [u - 0.032, v, 1], [u, v - 0.014, 0.3]], 0.009, 0.6);
    }
  sheet.set(edge, 0.6, { opaque: true });
  b.line([[0.24, 0.1, 0.7], [0.05, -0.08, 1], [-0.3, -0.115, 1], [-0.66, -0.1, 0.4]], 0.014, 0.6);
  sheet.set(ink);
}

/** A swallow in flight: four black strokes and a red throat. */
export function swallow(sheet, x, y, size, { turn = 0.3, flip = false } = {}) {
  const b = body(sheet, x, y, size, { turn, flip });
  b.line([[-0.3, 0, 0.3], [0, 0.01, 1], [0.3, 0.02, 0.8], [0.42, 0.02, 0.3]], 0.19, 0.95);
  b.line([[0.16, 0.04, 0.7], [0, 0.34, 1], [-0.3, 0.62, 0.5], [-0.62, 0.82, 0.05]], 0.15, 0.95, { dry: 0.15 });
  b.line([[0.16, -0.02, 0.7], [0.08, -0.26, 1], [-0.16, -0.5, 0.5], [-0.44, -0.7, 0.05]], 0.13, 0.9, { dry: 0.15 });
  for (const side of [-1, 1]) b.line([[-0.24, 0, 0.9], [-0.5, 0.05 * side, 0.7], [-0.95, 0.2 * side, 0.1]], 0.06, 0.95);
  // Body, wings and tail fork share one layer of ink and merge into a single silhouette. The belly
  // and the throat are opaque and have to follow it.
  sheet.set(ink);
  b.line([[0.02, -0.05, 0.4], [0.2, -0.06, 1], [0.34, -0.03, 0.4]], 0.08, 1);
  sheet.set(white, 0.95, { opaque: true });
  b.line([[0.29, -0.02, 0.7], [0.38, -0.01, 0.6]], 0.06, 1);
  sheet.set(cinnabar, 0.95, { opaque: true });
}

/** A crane in flight or standing. It stays white on any background. */
export function flyingCrane(sheet, x, y, size, { turn = 0, flip = false, beat = 0.6 } = {}) {
  const b = body(sheet, x, y, size, { turn, flip });
  b.line([[-0.3, -0.01, 1], [-0.62, -0.04, 0.8], [-0.95, -0.03, 0.5]], 0.022, 1);
  b.line([[-0.3, -0.03, 1], [-0.6, -0.07, 0.8], [-0.9, -0.08, 0.5]], 0.02, 1);
  sheet.set([0.16, 0.15, 0.15], 1, { opaque: true });
  // Paints one wing. The sign of `lift` sends it up or down, and its amount sets the reach. A
  // `depth` below 1 greys the white, which sets the far wing apart from the near one.
  const wing = (lift, depth) => {
    const shoulder = [0.12, 0.02];
    const tip = [-0.12 + 0.1 * lift, 0.92 * lift];
    const quills = 17;
    // Goes from the tip to the shoulder, so that each quill covers the edge of the one further
    // out.
    for (let quill = quills; quill >= 0; quill--) {
      const part = quill / quills;
      const root = [mix(shoulder[0], tip[0] + 0.1, part) + 0.12 * Math.sin(part * 3), mix(shoulder[1], tip[1] * 0.8, part)];
      // The direction of the quill in radians: almost straight back at the shoulder, and at the
      // tip about 112° for a raised wing or 248° for a lowered one. The power of 1.6 leaves most
      // of the change to the outer quills.
      const way = mix(Math.PI * 1.02, Math.PI * (lift > 0 ? 0.62 : 1.38), part ** 1.6);
      const long = mix(0.3, 0.36, Math.sin(part * 3));
      const end = [root[0] + Math.cos(way) * long, root[1] + Math.sin(way) * long];
      b.line([[...root, 0.8], [mix(root[0], end[0], 0.5), mix(root[1], end[1], 0.5), 1], [...end, 0.45]], 0.075, 1);
      // Only the inner quills of a crane are black.
      sheet.set(part < 0.5 ? [0.12, 0.12, 0.13] : white.map((value) => value * depth), 1, { opaque: true });
      // The shaft contrasts with its quill: white on the black quills, 0 to 8, and ink on the
      // white ones, 9 to 17.
      b.line([[...root, 0.5], [...end, 0.4]], 0.008, 0.55);
      sheet.set(part < 0.5 ? white : ink, 0.6, { opaque: part < 0.5 });
    }
    for (let row = 0; row < 3; row++)
      for (let number = 0; number < 14; number++) {
        const part = number / 13;
        const root = [mix(shoulder[0] + 0.02, tip[0] + 0.12, part) + 0.14 * Math.sin(part * 3) - row * 0.045, mix(shoulder[1], tip[1] * 0.82, part)];
        b.line([[root[0] + 0.03, root[1], 0.7], [root[0] - 0.06, root[1] + 0.01 * lift, 1]], 0.085 - row * 0.012, 1);
      }
    sheet.set(white.map((value) => value * depth), 1, { opaque: true });
  };
  // The far wing is painted before the body and the near wing after it. With a `beat` of 0.6 their
  // lifts are -0.48 and 0.6, so one is lowered while the other is raised.
  wing(-beat * 0.8, 0.92);
  const trunk = b.closed([[0.36, 0.05], [0.1, 0.11], [-0.2, 0.07], [-0.42, -0.02], [-0.2, -0.08], [0.15, -0.08]]);
  sheet.fill([trunk]).set(white, 1, { opaque: true });
  b.line([[0.28, 0, 1.7], [0.48, 0.02, 1], [0.7, 0.07, 0.75], [0.84, 0.08, 0.85]], 0.06, 1);
  sheet.set(white, 1, { opaque: true });
  b.line([[0.36, -0.015, 0.6], [0.56, 0.02, 1], [0.74, 0.055, 0.8]], 0.035, 1);
  sheet.set([0.14, 0.14, 0.15], 0.95, { opaque: true });
  b.line([[0.85, 0.08, 1], [1.0, 0.075, 0.2]], 0.03, 1);
  sheet.set([0.4, 0.38, 0.3], 1, { opaque: true });
  b.dot(0.83, 0.095, 0.018);
  sheet.set(cinnabar, 1, { opaque: true });
  wing(beat, 1);
}

/**
 * A crane that stands at the height `y`: the origin is 0.58 of the size above it, and the feet
 * reach down by about as much. There is no `turn`, so the legs stay upright. `bow` isn't an angle
 * but a switch between a raised and a lowered neck, and `colour` replaces the white of body, neck
 * and head.
 */
export function standingCrane(sheet, x, y, size, { flip = false, bow = 0, colour = white } = {}) {
  const b = body(sheet, x, y - size * 0.58, size, { flip });
  for (const [hip, knee, foot] of [[-0.02, 0.02, -0.03], [0.06, 0.1, 0.07]]) {
    b.line([[hip, -0.1, 1.5], [knee, -0.33, 0.9], [foot, -0.57, 0.8]], 0.018, 1);
    for (const toe of [-0.07, 0.03, 0.09]) b.line([[foot, -0.57, 0.9], [foot + toe, -0.585, 0.3]], 0.014, 1);
  }
  sheet.set([0.16, 0.16, 0.16]);
  // The plumes over the crane's tail are black, everything else is white.
  for (let plume = 0; plume < 9; plume++) {
    b.line([[-0.1, 0.1 - plume * 0.012, 0.6], [-0.26, 0.07 - plume * 0.016, 1], [-0.4 + plume * 0.008, -0.04 - plume * 0.017, 0.15]], 0.05, 0.95, { dry: 0.15 });
  }
  sheet.set(ink);
  const trunk = b.closed([[0.22, 0.06], [0.16, 0.15], [-0.02, 0.15], [-0.2, 0.07], [-0.3, -0.02], [-0.2, -0.08], [0, -0.13], [0.15, -0.07]]);
  // The third values taper the neck from the shoulders to the head. The last point is the place of
  // the head, from which bill, crown and eye are measured, so both postures share the code below.
  const neck = bow ? [[0.12, 0.04, 2.4], [0.24, 0.11, 1.5], [0.37, 0.1, 0.95], [0.45, -0.03, 0.75], [0.47, -0.17, 0.7]] : [[0.1, 0.03, 2.6], [0.2, 0.14, 1.6], [0.23, 0.28, 0.95], [0.2, 0.4, 0.75], [0.27, 0.5, 0.75]];
  // A light wash of ink around the body makes the white visible.
  sheet.fill([trunk]);
  b.line(neck, 0.07, 1);
  sheet.run(size * 0.03).set([0.55, 0.56, 0.56], 0.3);
  sheet.fill([trunk]);
  b.line(neck, 0.062, 1);
  sheet.run(size * 0.003).set(colour, 1, { opaque: true });
  sheet.fill([trunk]).each((value, px, py) => value * 0.5 * ease(0.08, -0.13, b.back(px, py)[1])).mottle(0.1, 0.3, size * 0.1).set([0.55, 0.57, 0.6], 0.6);
  b.line(neck.slice(2).map(([u, v, p]) => [u + (bow ? -0.004 : 0.004), v - 0.006, p * 0.72]), 0.055, 0.95, { dry: 0.1 });
  sheet.run(size * 0.003).set([0.13, 0.13, 0.14], 0.9, { opaque: true });
  const head = neck.at(-1);
  b.dot(head[0] + 0.01, head[1], 0.032);
  sheet.set(colour, 1, { opaque: true });
  b.line(bow ? [[head[0] + 0.01, head[1] - 0.02, 1], [head[0] + 0.05, head[1] - 0.17, 0.15]] : [[head[0] + 0.03, head[1], 1], [head[0] + 0.2, head[1] + 0.015, 0.15]], 0.028, 1);
  sheet.set([0.3, 0.29, 0.24], 1, { opaque: true });
  b.line([[head[0] - 0.015, head[1] + 0.026, 0.7], [head[0] + 0.02, head[1] + 0.027, 0.8]], 0.028, 1);
  sheet.set(cinnabar, 1, { opaque: true });
  b.dot(head[0] + 0.016, head[1] + 0.005, 0.007);
  sheet.set(ink);
  b.line([[0.2, 0.1, 0.4], [0.02, 0.155, 1], [-0.16, 0.09, 0.8], [-0.3, -0.02, 0.4]], 0.007, 0.6);
  b.line([[0.2, -0.02, 0.4], [0.02, -0.13, 1], [-0.2, -0.08, 0.5]], 0.007, 0.6);
  for (let quill = 0; quill < 9; quill++) b.line([[0.1 - quill * 0.025, 0.1 - quill * 0.01, 0.3], [-0.04 - quill * 0.02, 0.07 - quill * 0.015, 1], [-0.22 - quill * 0.006, 0.03 - quill * 0.013, 0.2]], 0.006, 0.45);
  sheet.set(ink);
}

/** A fish seen from above or the side; `bend` is the swing of its tail. */
export function fish(sheet, x, y, size, { turn = 0, bend = 0.3, colour = ink, strength = 0.75, fat = 0.2, scales = true, fancy = false, patches = null, flip = false } = {}) {
  const { random } = sheet;
  const b = body(sheet, x, y, size, { turn, flip });
  // The middle line, with `part` from 0 at the nose (u = 0.5) to 1 at the tail (u = -0.5, or -0.22
  // for a fancy fish). Multiplying the swing by `part` keeps the nose still while the tail moves.
  const spine = (part) => [0.5 - part * (fancy ? 0.72 : 1), bend * 0.42 * Math.sin(part * 2.6 + 0.2) * part];
  // Half the width at `part`. The clamp matters, because a negative base with a fractional power
  // gives NaN. The term with 0.16 keeps the body from closing at the tail: with `fat` 0.2, the
  // half width there is 0.016.
  const half = (part) => fat * 0.5 * (Math.sin(Math.PI * clamp(part) ** 0.66) ** 0.62 + 0.16 * part);
  // Returns the point at `part` along the fish and `off` across it, where -1 and 1 are the two
  // outlines. The direction of the spine comes from a second point 0.01 further on, so the cross
  // lines stay at right angles to it when the fish bends.
  const point = (part, off) => {
    const [u, v] = spine(part);
    const [nu, nv] = spine(part + 0.01);
    const way = Math.atan2(nv - v, nu - u) + Math.PI / 2;
    return [u + Math.cos(way) * off * half(part), v + Math.sin(way) * off * half(part)];
  };
  // Each fin and the tail is one wet stroke.
  const tail = spine(0.97);
  const way = Math.atan2(tail[1] - spine(0.85)[1], tail[0] - spine(0.85)[0]);
  const lobes = fancy ? [-0.75, -0.3, 0.15, 0.6] : [-0.34, 0.34];
  for (const lobe of lobes)
    for (let ray = -3; ray <= 3; ray++) {
      const long = (fancy ? 0.52 : 0.27) * random.between(0.85, 1.05);
      const turnTo = way + lobe + ray * 0.07;
      b.line([[...tail, 0.25], [tail[0] + Math.cos(turnTo) * long * 0.5, tail[1] + Math.sin(turnTo) * long * 0.5 + bend * 0.02, 1], [tail[0] + Math.cos(turnTo + bend * 0.5) * long, tail[1] + Math.sin(turnTo + bend * 0.5) * long, 0.4]], 0.05, 0.62, { dry: 0.3, fade: 0.5 });
    }
  for (const [part, side, long] of [[0.27, 1, 0.2], [0.27, -1, 0.2], [0.6, 1, 0.1], [0.6, -1, 0.1]])
    for (let ray = 0; ray < 5; ray++) {
      const root = point(part + ray * 0.012, side * 0.9);
      const angle = Math.PI + side * (-0.95 + ray * 0.13);
      b.line([[...root, 0.4], [root[0] + Math.cos(angle) * long, root[1] + Math.sin(angle) * long, 0.9]], 0.035, 0.55, { dry: 0.3, fade: 0.6 });
    }
  // Fins and tail are coloured before the body is painted, whose opaque white then hides their
  // roots.
  sheet.run(1).set(colour, strength);
  const outline = [...Array.from({ length: 26 }, (_, at) => point(at / 25, 1)), ...Array.from({ length: 26 }, (_, at) => point(1 - at / 25, -1))].map(b.at);
  sheet.fill([outline]).set(white, 0.75, { opaque: true });
  // Runs the geometry backwards: u gives the position along the fish, and the distance of v from
  // the spine the position across it. The 0.001 avoids a division by zero at the nose, where the
  // width is 0. Without patches, the factor falls from 0.95 at the spine to 0.4 at the edge.
  sheet.fill([outline]).each((value, px, py) => {
    const [u, v] = b.back(px, py);
    const part = clamp((0.5 - u) / (fancy ? 0.72 : 1));
    const off = Math.abs(v - spine(part)[1]) / (half(part) + 0.001);
    // Overlapping waves form the patches. The number given as `patches` shifts them, so that fish
    // can differ in their pattern; null or 0 colours the fish without patches.
    const patch = patches ? ease(-0.05, 0.12, Math.sin(u * 9 + patches) + Math.cos(v * 24 + u * 6 + patches * 2) * 0.6) : 1;
    return value * (0.95 - 0.55 * off * off) * patch;
  });
  sheet.run(1.3).rim(size * 0.012, 0.5).mottle(0.12, 0.25, size * 0.15).set(colour, strength * 1.15);
  if (scales && size > 90) {
    for (let row = 0; row < 17; row++)
      for (let off = -2; off <= 2; off++) {
        const part = 0.26 + row * 0.04;
        // Odd rows are shifted by half a scale. Their last position is (2 + 0.5) × 0.36 = 0.9,
        // which is too close to the edge and is skipped.
        const cross = (off + (row % 2) * 0.5) * 0.36;
        if (Math.abs(cross) > 0.85) continue;
        const [a, c, d] = [point(part - 0.006, cross - 0.15), point(part + 0.02, cross), point(part - 0.006, cross + 0.15)];
        b.line([[...a, 0.3], [...c, 1], [...d, 0.3]], 0.006, 0.5);
      }
    sheet.set(ink, 0.7);
  }
  for (const side of [-1, 1]) b.line([[...point(0.2, side), 0.5], [...point(0.235, side * 0.4), 1], [...point(0.23, 0), 0.4]], 0.01, 0.7);
  b.line([...Array.from({ length: 7 }, (_, at) => [...point(at / 6, 1), 0.7 + 0.4 * random()])], 0.008, 0.6);
  sheet.set(ink);
  for (const side of [-1, 1]) {
    const eye = point(0.1, side * 0.78);
    b.dot(eye[0], eye[1], 0.017);
    sheet.set(white, 1, { opaque: true });
    b.dot(eye[0], eye[1], 0.011);
    sheet.set(ink);
  }
}

/** A very small fish: one stroke and two eyes. */
export function fry(sheet, x, y, size, { turn = 0, bend = 0, strength = 0.75, colour = ink } = {}) {
  const b = body(sheet, x, y, size, { turn });
  b.line([[0.5, 0, 0.6], [0.25, 0, 1], [-0.1, bend * 0.1, 0.55], [-0.5, bend * 0.3, 0.12]], 0.17, strength);
  for (const side of [-1, 1]) b.line([[-0.42, bend * 0.25, 0.3], [-0.72, bend * 0.42 + side * 0.13, 0.7]], 0.055, strength * 0.6);
  sheet.set(colour);
}

/**
 * A tadpole: a thick stroke for the head and a tapering one for the tail, whose points swing to
 * alternate sides. With a `bend` of 0.4 they lie at 0.12, -0.064 and 0.12.
 */
export function tadpole(sheet, x, y, size, { turn = 0, bend = 0.4 } = {}) {
  const b = body(sheet, x, y, size, { turn });
  b.line([[0.32, 0, 0.8], [0.16, 0, 1], [0, 0, 0.5]], 0.32, 0.95);
  b.line([[0.05, 0, 1], [-0.25, bend * 0.3, 0.7], [-0.5, -bend * 0.16, 0.5], [-0.8, bend * 0.3, 0.1]], 0.07, 0.85);
  sheet.set(ink);
}

/** A shrimp: a few strokes of pale ink for the body, and long feelers. */
export function shrimp(sheet, x, y, size, { turn = 0, flip = false, strength = 0.5 } = {}) {
  const { random } = sheet;
  const b = body(sheet, x, y, size, { turn, flip });
  // The shell of the head, with a drop of dark ink that spreads while it is wet.
  b.line([[0.46, 0.035, 0.1], [0.3, 0.04, 0.65], [0.12, 0.02, 1], [0.0, 0.0, 0.85]], 0.19, strength * 0.85, { side: 0.2 });
  sheet.run(1.5).rim(size * 0.02, 0.8).set(ink, 0.85);
  b.line([[0.3, 0.05, 0.2], [0.18, 0.04, 1], [0.06, 0.02, 0.3]], 0.06, 0.95);
  sheet.run(2).set(ink);
  // The position and direction of the next ring. They start at the back of the head's shell,
  // pointing backwards, and each pass of the loop moves them on; the tail fan then starts where
  // they end.
  let [u, v, way] = [-0.03, -0.005, Math.PI + 0.05];
  for (let ring = 0; ring < 6; ring++) {
    const wide = mix(0.17, 0.075, ring / 5);
    const [nu, nv] = [-Math.sin(way), Math.cos(way)];
    b.line([[u + nu * wide * 0.5, v + nv * wide * 0.5, 0.55], [u + Math.cos(way) * 0.03, v + Math.sin(way) * 0.03, 1], [u - nu * wide * 0.55, v - nv * wide * 0.55, 0.5]], 0.082, strength * random.between(0.8, 1.1), { side: -0.3 });
    sheet.rim(size * 0.015, 0.9).set(ink, 0.9);
    // The shrimp's swimming legs.
    b.line([[u + nu * wide * 0.5, v + nv * wide * 0.5, 1], [u + nu * (wide * 0.5 + 0.06) + 0.02, v + nv * (wide * 0.5 + 0.075), 0.4]], 0.017, strength);
    // The bend grows from ring to ring, from 0.17 to 0.345 radians, which makes 1.545 in all. The
    // abdomen therefore curls down by almost a right angle.
    way += 0.17 + ring * 0.035;
    u += Math.cos(way) * 0.078;
    v += Math.sin(way) * 0.078;
  }
  for (const side of [-0.45, 0, 0.45]) b.line([[u, v, 0.5], [u + Math.cos(way + side) * 0.13, v + Math.sin(way + side) * 0.13, 1]], 0.045, strength * 0.9);
  sheet.set(ink);
  for (const side of [-1, 1]) {
    b.line([[0.3, 0.06 + side * 0.05, 0.6], [0.36, 0.05 + side * 0.1, 1.2]], 0.022, 1);
    // The shrimp's pincers: long thin arms with an elbow.
    const elbow = [0.42 + random.about(0, 0.03), side * random.between(0.1, 0.2)];
    const hand = [elbow[0] + random.between(0.22, 0.32), elbow[1] + side * random.between(-0.02, 0.1)];
    b.line([[0.16, side * 0.06, 0.6], [...elbow, 0.9]], 0.02, 0.8);
    b.line([[...elbow, 0.9], [...hand, 1.2]], 0.022, 0.85);
    b.line([[...hand, 1], [hand[0] + 0.13, hand[1] + 0.02, 0.3]], 0.018, 0.85);
    b.line([[...hand, 1], [hand[0] + 0.12, hand[1] - 0.025, 0.3]], 0.016, 0.85);
    for (let feeler = 0; feeler < 2; feeler++) {
      const swing = side * random.between(0.15, 0.75);
      b.line([[0.38, side * 0.02, 1], [0.7, swing * 0.45, 0.8], [0.85 - feeler * 0.3, swing, 0.7], [0.35 - feeler * 0.4, swing * 1.35, 0.3]], 0.007, 0.75);
    }
    for (let leg = 0; leg < 3; leg++) b.line([[0.12 - leg * 0.04, 0.07, 0.8], [0.18 - leg * 0.05, 0.17, 0.6], [0.13 - leg * 0.06, 0.235, 0.2]], 0.012, 0.6);
  }
  sheet.set(ink);
}

/** A crab, drawn with a dozen strokes. */
export function crab(sheet, x, y, size, { turn = 0, strength = 0.75, colour = ink } = {}) {
  const { random } = sheet;
  const b = body(sheet, x, y, size, { turn });
  for (const [off, wide] of [[-0.13, 0.62], [0, 0.78], [0.13, 0.66]]) b.line([[-0.3 * wide, off - 0.02, 0.7], [0, off + 0.03, 1], [0.3 * wide, off - 0.02, 0.7]], 0.165, strength * random.between(0.85, 1.1), { dry: 0.15, rough: 0.25 });
  // The shell gets its colour before the legs are drawn, so that they remain separate strokes on
  // top of it.
  sheet.rim(size * 0.03, 0.6).mottle(0.1, 0.35, size * 0.15).set(colour);
  for (const side of [-1, 1]) {
    for (let leg = 0; leg < 4; leg++) {
      const root = [side * 0.26, 0.1 - leg * 0.085];
      // The legs spread from 0.6 radians, upwards, to -0.75, downwards. The angle is measured
      // outwards from the shell on both sides, since `side` mirrors u alone.
      const way = mix(0.6, -0.75, leg / 3) + random.about(0, 0.12);
      const knee = [root[0] + side * Math.cos(way) * 0.22, root[1] + Math.sin(way) * 0.22 + 0.03];
      const down = way - 0.75;
      const shin = [knee[0] + side * Math.cos(down) * 0.17, knee[1] + Math.sin(down) * 0.17];
      b.line([[...root, 0.7], [mix(root[0], knee[0], 0.5), mix(root[1], knee[1], 0.5), 1.1], [...knee, 0.6]], 0.055, strength);
      b.line([[...knee, 0.6], [...shin, 1]], 0.042, strength * 0.95);
      b.line([[...shin, 0.9], [shin[0] + side * Math.cos(down - 0.35) * 0.13, shin[1] + Math.sin(down - 0.35) * 0.13, 0.08]], 0.034, strength);
    }
    const arm = [side * 0.34, 0.33];
    b.line([[side * 0.2, 0.16, 0.8], [...arm, 1]], 0.06, strength);
    b.line([[...arm, 0.7], [side * 0.25, 0.45, 1.2], [side * 0.12, 0.5, 0.5]], 0.11, strength * 1.1);
    b.line([[side * 0.26, 0.42, 0.9], [side * 0.11, 0.44, 0.15]], 0.045, strength);
    b.line([[side * 0.07, 0.19, 0.8], [side * 0.08, 0.25, 1]], 0.024, 1);
  }
  sheet.set(colour);
}

/**
 * A dragonfly with spread wings. The wings are painted first, so that the opaque body covers their
 * roots. `colour` is that of the body; the wings stay indigo and the markings ink.
 */
export function dragonfly(sheet, x, y, size, { turn = 0, flip = false, colour = cinnabar } = {}) {
  const b = body(sheet, x, y, size, { turn, flip });
  // Root on the body, angle from the forward direction in radians, and length. The angles come in
  // pairs of opposite sign, which mirrors the left and right wings.
  for (const [root, way, long] of [[0.19, 1.25, 0.52], [0.19, -1.25, 0.52], [0.1, 1.75, 0.47], [0.1, -1.75, 0.47]]) {
    const tip = [root + Math.cos(way) * long, Math.sin(way) * long];
    b.line([[root, 0, 0.25], [mix(root, tip[0], 0.65), tip[1] * 0.65, 1], [...tip, 0.35]], 0.105, 0.32);
    sheet.rim(size * 0.02, 1).set(indigo, 0.5);
    b.line([[root, 0, 1], [...tip, 0.6]], 0.008, 0.8);
    for (let vein = 0; vein < 6; vein++) {
      const part = 0.3 + vein * 0.11;
      const [u, v] = [mix(root, tip[0], part), tip[1] * part];
      b.line([[u - 0.035, v, 0.4], [u + 0.035, v + 0.01, 0.4]], 0.005, 0.5);
    }
    b.line([[mix(root, tip[0], 0.88), tip[1] * 0.88, 1], [mix(root, tip[0], 0.94), tip[1] * 0.94, 1]], 0.02, 0.9);
    sheet.set(ink, 0.85);
  }
  b.line([[0.3, 0, 0.8], [0.16, 0, 1.3], [0.04, 0, 0.9]], 0.085, 0.95);
  for (let ring = 0; ring < 8; ring++) b.line([[0.03 - ring * 0.072, 0, 1], [-0.025 - ring * 0.072, 0, 0.85]], 0.042, 0.9);
  sheet.set(colour, 1, { opaque: true });
  for (let ring = 0; ring < 8; ring++) b.line([[-0.03 - ring * 0.072, 0.022, 1], [-0.03 - ring * 0.072, -0.022, 1]], 0.01, 0.9);
  b.dot(0.335, 0.035, 0.033);
  b.dot(0.335, -0.035, 0.033);
  for (const leg of [0.22, 0.17, 0.13]) for (const side of [-1, 1]) b.line([[leg, side * 0.03, 1], [leg + 0.06, side * 0.1, 0.6]], 0.01, 0.8);
  sheet.set(ink);
}

/**
 * A butterfly with open wings. `fold` narrows the wings on one side, as if they were seen at an
 * angle. `colour` is the ground colour of the wings and `second` that of their hem.
 */
export function butterfly(sheet, x, y, size, { turn = 0.6, colour = rattan, second = ink, fold = 0.75, flip = false } = {}) {
  const b = body(sheet, x, y, size, { turn, flip });
  for (const side of [-1, 1]) {
    const narrow = side === 1 ? 1 : fold;
    const upper = b.closed([[0.06, side * 0.02], [0.32, side * 0.3 * narrow], [0.42, side * 0.55 * narrow], [0.22, side * 0.6 * narrow], [0, side * 0.42 * narrow], [-0.02, side * 0.08]]);
    const lower = b.closed([[-0.02, side * 0.03], [0.02, side * 0.36 * narrow], [-0.2, side * 0.46 * narrow], [-0.36, side * 0.32 * narrow], [-0.5, side * 0.24 * narrow], [-0.26, side * 0.12], [-0.12, side * 0.03]]);
    for (const wing of [lower, upper]) {
      sheet.fill([wing]).set(white, 0.85, { opaque: true });
      sheet.fill([wing]).each((value, px, py) => value * (0.55 + 0.5 * (1 - Math.min(1, Math.hypot(...b.back(px, py)) * 1.5)))).set(colour, 0.95);
      // The dark edge of the butterfly's wing with its light spots.
      sheet.fill([wing]).each((value, px, py) => {
        const [u, v] = b.back(px, py);
        // Undoes the narrowing, so that the hem keeps its place on the folded side.
        const far = Math.hypot(u, v / narrow);
        const hem = ease(0.4, 0.5, far + (wing === lower ? 0.1 : 0));
        // In the band from 0.49 to 0.56, a wave with 16 periods around the full circle makes the
        // spots, in which 15% of the dark colour remains.
        const spot = Math.sin(Math.atan2(v, u) * 16) > 0.55 && far > 0.49 && far < 0.56 ? 0.15 : 1;
        return value * hem * spot;
      }).set(second, 0.95);
    }
    for (let vein = 0; vein < 6; vein++) {
      const way = side * mix(0.75, 2.5, vein / 5);
      b.line([[0, side * 0.02, 0.9], [Math.cos(way) * 0.42, Math.sin(way) * 0.42 * narrow, 0.4]], 0.009, 0.8);
    }
    sheet.set(ink);
    b.line([[0.2, side * 0.015, 0.7], [0.34, side * 0.05, 0.6], [0.45, side * 0.13, 0.6]], 0.009, 0.95);
    b.dot(0.45, side * 0.13, 0.013);
  }
  b.line([[0.2, 0, 0.9], [0.07, 0, 1.25], [-0.25, 0, 0.4]], 0.065, 1);
  sheet.set(ink);
}

/**
 * A bee. The yellow abdomen has to be coloured first, because the dark bands lie on it; they share
 * a layer of ink with chest and head. The wings follow last with a thin load, so that the body
 * shows through them.
 */
export function bee(sheet, x, y, size, { turn = 0 } = {}) {
  const b = body(sheet, x, y, size, { turn });
  b.line([[0.1, 0, 0.9], [-0.35, 0, 0.5]], 0.3, 0.9);
  sheet.set(rattan, 1, { opaque: true });
  for (let ring = 0; ring < 4; ring++) b.line([[-0.02 - ring * 0.1, 0.1, 1], [-0.02 - ring * 0.1, -0.1, 1]], 0.05, 0.95);
  b.dot(0.22, 0, 0.13);
  b.dot(0.38, 0, 0.08);
  sheet.set(ink);
  for (const side of [-1, 1]) for (const way of [1.9, 2.3]) b.line([[0.15, side * 0.06, 0.3], [0.15 + Math.cos(way) * 0.4, side * Math.sin(way) * 0.5, 1]], 0.16, 0.22);
  sheet.rim(size * 0.03, 1).set(ink);
}

/**
 * A cicada. The default `turn` of 1.57 is a quarter turn, which points the head up. The body is
 * painted first, and the pale wings, folded back along it, are laid over it.
 */
export function cicada(sheet, x, y, size, { turn = 1.57 } = {}) {
  const b = body(sheet, x, y, size, { turn });
  b.line([[0.3, 0, 0.85], [0.1, 0, 1.1], [-0.3, 0, 0.5]], 0.27, 0.85);
  sheet.set([0.25, 0.19, 0.14]);
  for (const side of [-1, 1]) {
    b.line([[0.17, side * 0.1, 0.4], [-0.2, side * 0.19, 1], [-0.72, side * 0.13, 0.2]], 0.23, 0.28);
    sheet.rim(size * 0.03, 1).set([0.45, 0.38, 0.28], 0.9);
    for (let vein = 0; vein < 5; vein++) b.line([[0.14, side * 0.1, 0.9], [-0.25, side * (0.1 + vein * 0.045), 0.7], [-0.66 + vein * 0.04, side * (0.08 + vein * 0.028), 0.4]], 0.009, 0.85);
    b.dot(0.36, side * 0.13, 0.045);
    for (const leg of [0.25, 0.12, 0]) b.line([[leg, side * 0.12, 1], [leg + 0.12, side * 0.26, 0.8], [leg + 0.22, side * 0.23, 0.4]], 0.018, 0.9);
  }
  b.line([[0.34, -0.12, 1], [0.34, 0.12, 1]], 0.06, 0.95);
  sheet.set(ink);
}

/** A chick: two wet strokes, a beak and two feet. */
export function chick(sheet, x, y, size, { flip = false, turn = 0, colour = ink, strength = 0.75 } = {}) {
  const { random } = sheet;
  // The origin is 0.42 of the size above `y`, and the legs end at v = -0.42, so the chick stands
  // at `y` if `turn` is 0.
  const b = body(sheet, x, y - size * 0.42, size, { flip, turn });
  b.line([[0.16, -0.02, 0.85], [-0.08, -0.03, 1.1], [-0.28, 0.03, 0.5]], 0.5, strength * 0.85, { rough: 0.25, soft: 3 });
  b.line([[0.26, 0.24, 0.9], [0.2, 0.25, 1]], 0.31, strength, { rough: 0.2, soft: 3 });
  // Body and head are coloured together, so that the two wet strokes run into each other.
  sheet.run(size * 0.015, size * 0.025, size * 0.09).mottle(0.2, 0.5, size * 0.18).set(colour);
  b.line([[0.02, 0.05, 0.5], [-0.15, 0.02, 1], [-0.3, 0.08, 0.2]], 0.13, 0.8, { dry: 0.3 });
  for (let hair = 0; hair < 40; hair++) {
    const way = random() * 6.28;
    const [u, v] = [-0.04 + Math.cos(way) * 0.25, -0.03 + Math.sin(way) * 0.2];
    b.line([[u, v, 0.8], [u + Math.cos(way) * 0.05 - 0.02, v + Math.sin(way) * 0.04, 0.2]], 0.012, 0.5);
  }
  b.dot(0.28, 0.28, 0.028, 1);
  b.line([[0.37, 0.25, 1], [0.48, 0.22, 0.2]], 0.06, 0.95);
  sheet.set(ink);
  for (const leg of [-0.04, 0.09]) {
    b.line([[leg, -0.24, 1], [leg + 0.02, -0.42, 0.8]], 0.022, 0.95);
    for (const toe of [-0.08, 0.06, 0.12]) b.line([[leg + 0.02, -0.41, 0.9], [leg + toe, -0.45, 0.4]], 0.018, 0.95);
  }
  sheet.set([0.5, 0.28, 0.15]);
}

/** A duck on the water. The part below the surface isn't drawn. */
export function duck(sheet, x, y, size, { flip = false, drake = true, strength = 0.7 } = {}) {
  // `y` is the water line: the hull reaches down to about v = -0.03, and the ripples lie just
  // below, at -0.05 and -0.12.
  const b = body(sheet, x, y, size, { flip });
  const hull = b.closed([[0.36, 0.02], [0.4, 0.14], [0.24, 0.24], [-0.08, 0.26], [-0.34, 0.2], [-0.54, 0.2], [-0.42, 0.04], [-0.2, -0.03], [0.18, -0.03]]);
  sheet.fill([hull]).set(white, 0.9, { opaque: true });
  // The flank is paler near the water: the factor is 0.25 up to v = 0.02 and 0.95 from v = 0.2
  // upwards.
  sheet.fill([hull]).each((value, px, py) => value * (0.25 + 0.7 * ease(0.02, 0.2, b.back(px, py)[1]))).mottle(0.1, 0.5, size * 0.16).set(drake ? [0.38, 0.33, 0.3] : [0.55, 0.42, 0.28], strength);
  b.line([[0.27, 0.14, 1.5], [0.32, 0.27, 1.05], [0.35, 0.36, 1.1]], 0.14, 0.95);
  b.line([[0.35, 0.38, 1], [0.42, 0.37, 0.85]], 0.17, 0.95);
  sheet.run(size * 0.006).mottle(0.15, 0.3, size * 0.08);
  sheet.set(drake ? [0.08, 0.3, 0.26] : [0.5, 0.38, 0.25], 0.97, { opaque: true });
  if (drake) {
    b.line([[0.22, 0.2, 1], [0.37, 0.18, 1]], 0.03, 1);
    sheet.set(white, 1, { opaque: true });
  }
  b.line([[0.47, 0.36, 1], [0.59, 0.325, 0.7]], 0.05, 1);
  sheet.set(rattan, 1, { opaque: true });
  for (let quill = 0; quill < 6; quill++) b.line([[0.12 - quill * 0.05, 0.16, 0.8], [-0.2, 0.15 - quill * 0.015, 1], [-0.45 + quill * 0.03, 0.2 - quill * 0.02, 0.3]], 0.03, 0.8, { dry: 0.3 });
  b.dot(0.43, 0.4, 0.014);
  // The curled tail feather of a drake; without `drake` the load is 0.
  b.line([[-0.42, 0.22, 1], [-0.5, 0.32, 0.7], [-0.44, 0.34, 0.2]], 0.025, drake ? 0.95 : 0);
  b.line([[-0.5, -0.02, 0.4], [0, -0.05, 1], [0.5, -0.02, 0.4]], 0.012, 0.6);
  b.line([[-0.75, -0.09, 0.3], [-0.1, -0.12, 1], [0.55, -0.09, 0.3]], 0.009, 0.4);
  sheet.set(ink);
}
