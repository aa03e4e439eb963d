/** People and what they build: huts, pavilions, towers, bridges and boats. */
import { mix } from './chance.mjs';
import { ink, ochre, white } from './colours.mjs';

/**
 * Returns a pen with its own coordinate system: one unit is `size` long, `y` points upwards, and `flip` mirrors the
 * drawing.
 */
function frame(sheet, x, y, size, { flip = false, strength = 0.9, colour = ink, line = 0.014 } = {}) {
  // Sheet y grows downwards, so py is subtracted, and flip mirrors around x without touching the
  // height. With x = 300, y = 200 and size = 100, the point [0.5, 0.4] lands on [350, 160], or on
  // [250, 160] when flipped. A point without a third value gets pressure 1.
  const at = ([px, py, pressure = 1]) => [x + (flip ? -px : px) * size, y - py * size, pressure];
  // The floor of 0.9 keeps small drawings from losing their lines: at size 40 the default line
  // would be 0.56 wide, and 0.9 is used instead.
  const wide = Math.max(0.9, size * line);
  return {
    // Drawings call this first for a shape, because the opaque white keeps whatever was painted
    // behind it from showing through the tint and lines that follow.
    hide: (...outlines) => sheet.fill(outlines.map((outline) => outline.map(at))).set(white, 0.94, { opaque: true }),
    fill: (tint, value, ...outlines) => sheet.fill(outlines.map((outline) => outline.map(at))).mottle(0.1, 0.2, 20).set(tint, value),
    lines: (lines, thick = 1, value = 1) => {
      for (const points of lines) sheet.stroke(points.map(at), { width: wide * thick, ink: strength * value, rough: 0.25, dry: size > 80 ? 0.12 : 0 });
      // The colour is set once after the loop, so the strokes of one call share one layer. Callers
      // use separate calls when parts need another thickness or strength.
      sheet.set(colour);
    },
  };
}

/** A thatched or tiled house, seen a little from above. */
export function house(sheet, x, y, size, { tiled = false, figure = false, tint = ochre, ...look } = {}) {
  const pen = frame(sheet, x, y, size, look);
  const roof = [[-0.72, 0.42], [-0.44, 0.8], [0.4, 0.8], [0.68, 0.42]];
  // Walls and roof are blanked out together before any tint or line. Done later, this would wipe
  // out the house's own drawing.
  pen.hide([[-0.56, 0], [-0.56, 0.45], [0.52, 0.45], [0.52, 0]], roof);
  pen.fill(tint, tiled ? 0.2 : 0.5, roof);
  pen.lines([[[-0.55, 0.42], [-0.55, 0]], [[0.5, 0.42], [0.5, 0]], [[-0.2, 0.42], [-0.2, 0]], [[0.15, 0.42], [0.15, 0]], [[-0.55, 0.02], [0.5, 0.02]]]);
  pen.lines([[[-0.76, 0.4], [-0.6, 0.58], [-0.42, 0.82]], [[-0.46, 0.81], [0, 0.79], [0.42, 0.81]], [[0.4, 0.82], [0.54, 0.6], [0.72, 0.4]], [[-0.76, 0.4], [0, 0.43], [0.72, 0.4]]], 1.4);
  const rows = tiled ? 15 : 24;
  // The half step keeps the lines away from the slanted roof edges: with 24 rows, part runs from
  // about 0.02 to 0.98. On thatch the lower ends vary at random, which frays the eave, while tiles
  // stop evenly at 0.43.
  pen.lines(Array.from({ length: rows }, (_, at) => {
    const part = (at + 0.5) / rows;
    return [[mix(-0.43, 0.39, part), 0.79], [mix(-0.7, 0.66, part), tiled ? 0.43 : 0.41 + 0.03 * sheet.random()]];
  }), 0.55, 0.6);
  pen.lines([[[-0.5, 0.2], [-0.25, 0.2]], [[0.2, 0.2], [0.46, 0.2]]], 0.6, 0.7);
  // The person takes sheet coordinates, not the pen's, so the sideways shift has to be mirrored by
  // hand here. The rest of look goes along, which also turns the figure; tint was taken out of
  // look above, so the robe stays white.
  if (figure) person(sheet, x + (look.flip ? 0.03 : -0.03) * size, y - size * 0.02, size * 0.3, { ...look, seated: true });
}

/** An open pavilion on four posts with a pointed roof. */
export function pavilion(sheet, x, y, size, look = {}) {
  const pen = frame(sheet, x, y, size, look);
  const roof = [[-0.5, 0.56], [-0.2, 0.76], [0, 1], [0.2, 0.76], [0.5, 0.56], [0, 0.5]];
  pen.hide(roof);
  pen.fill(ochre, 0.35, roof);
  pen.lines([[[-0.33, 0.55], [-0.33, 0]], [[0.33, 0.55], [0.33, 0]], [[-0.16, 0.54], [-0.16, 0.1]], [[0.18, 0.54], [0.18, 0.1]], [[-0.42, 0], [0.42, 0]], [[-0.33, 0.16], [0.33, 0.16]]]);
  pen.lines([[[-0.54, 0.6], [-0.4, 0.57], [-0.18, 0.77], [0, 1.02]], [[0.54, 0.6], [0.4, 0.57], [0.18, 0.77], [0, 1.02]], [[-0.5, 0.56], [0, 0.5], [0.5, 0.56]], [[0, 0.98], [0, 1.1]]], 1.4);
  // Dividing by 10 for 11 lines puts one on both outer edges and one in the middle. The three
  // points of a line follow the bend of the roof from the tip to the eave.
  pen.lines(Array.from({ length: 11 }, (_, at) => [[mix(-0.04, 0.04, at / 10), 0.96], [mix(-0.2, 0.2, at / 10), 0.74], [mix(-0.44, 0.44, at / 10), 0.53]]), 0.5, 0.55);
}

/** A hall or a tower of several storeys with swung eaves, ruled lines as in architectural paintings. */
export function tower(sheet, x, y, size, { storeys = 2, tint = ochre, wide = 1, ...look } = {}) {
  const pen = frame(sheet, x, y, size, { line: 0.008, ...look });
  let floor = 0;
  pen.hide([[-0.62 * wide, 0], [-0.62 * wide, 0.1], [0.62 * wide, 0.1], [0.62 * wide, 0]]);
  pen.lines([[[-0.62 * wide, 0], [0.62 * wide, 0]], [[-0.62 * wide, 0.08], [0.62 * wide, 0.08]], ...Array.from({ length: 17 }, (_, at) => [[mix(-0.6, 0.6, at / 16) * wide, 0], [mix(-0.6, 0.6, at / 16) * wide, 0.08]])], 0.8, 0.8);
  // The first storey stands on the upper line of the platform. From here on, floor carries the
  // height reached so far from one storey to the next.
  floor = 0.08;
  // Storeys must be drawn from the bottom up, since the white of an upper wall covers the top of
  // the roof below it. With two storeys and wide = 1, the first has half 0.5, floor 0.08 and top
  // 0.38; the second has half 0.4, floor 0.48 and top 0.75, and its roof ends at 1.05.
  for (let storey = 0; storey < storeys; storey++) {
    const half = wide * 0.5 * 0.8 ** storey;
    const tall = 0.3 * 0.9 ** storey;
    const eave = half * 1.35;
    const top = floor + tall;
    const last = storey === storeys - 1;
    // The last roof has a short ridge and rises twice as high. Lower roofs keep a ridge of 0.9 of
    // the wall, wider than the wall above, which shrinks to 0.8.
    const ridge = half * (last ? 0.62 : 0.9);
    const rise = last ? 0.3 : 0.15;
    pen.hide([[-half, floor], [-half, top], [half, top], [half, floor]]);
    const posts = 8;
    pen.fill(tint, 0.28, [[-half, floor], [-half, top], [half, top], [half, floor]]);
    pen.lines(Array.from({ length: posts + 1 }, (_, at) => [[mix(-half, half, at / posts), floor], [mix(-half, half, at / posts), top]]), 1.3);
    pen.lines([0.06, 0.1, tall * 0.75].map((up) => [[-half, floor + up], [half, floor + up]]), 0.7, 0.8);
    // These short bars end at 0.06 above the floor, exactly where the lowest of the three rails
    // above runs, so the two heights must change together.
    pen.lines(Array.from({ length: 33 }, (_, at) => [[mix(-half, half, at / 32), floor + 0.02], [mix(-half, half, at / 32), floor + 0.06]]), 0.5, 0.7);
    const roof = [[-eave, top + 0.035], [-half * 1.05, top + 0.04], [-ridge, top + rise], [ridge, top + rise], [half * 1.05, top + 0.04], [eave, top + 0.035], [half, top - 0.02], [-half, top - 0.02]];
    // The roof reaches 0.02 below the top of the wall and is blanked out after the wall, so it
    // covers the upper ends of the posts.
    pen.hide(roof);
    pen.fill(ink, 0.3, roof);
    pen.lines(Array.from({ length: 31 }, (_, at) => [[mix(-ridge, ridge, at / 30), top + rise], [mix(-half * 1.06, half * 1.06, at / 30), top + 0.05], [mix(-eave * 0.93, eave * 0.93, at / 30), top]]), 0.55, 0.7);
    pen.lines([
      [[-eave, top + 0.05], [-half * 1.08, top + 0.03], [-ridge, top + rise]], [[eave, top + 0.05], [half * 1.08, top + 0.03], [ridge, top + rise]],
      [[-ridge, top + rise], [ridge, top + rise]], [[-eave, top + 0.045], [-half, top - 0.01], [0, top - 0.015], [half, top - 0.01], [eave, top + 0.045]],
    ], 1.8);
    if (last) pen.lines([[[-ridge, top + rise], [-ridge * 1.04, top + rise + 0.05]], [[ridge, top + rise], [ridge * 1.04, top + rise + 0.05]]], 2);
    // A lower roof rises by 0.15 but the next floor starts 0.1 above the wall, so the next storey
    // sinks 0.05 into the roof instead of standing on its ridge.
    floor = top + (last ? rise : 0.1);
  }
}

/** A pagoda far away, whose storeys get narrower towards the top. */
export function pagoda(sheet, x, y, size, { storeys = 7, ...look } = {}) {
  const pen = frame(sheet, x, y, size, { line: 0.014, ...look });
  for (let storey = 0; storey < storeys; storey++) {
    // The storeys share a fixed height of 0.86, so a larger count makes them lower and not the
    // pagoda taller. With seven, a storey is about 0.123 high, and half shrinks from 0.13 to about
    // 0.079 at the top.
    const half = mix(0.13, 0.07, storey / storeys);
    const floor = (storey / storeys) * 0.86;
    const tall = 0.86 / storeys;
    pen.hide([[-half, floor], [-half, floor + tall], [half, floor + tall], [half, floor]]);
    pen.lines([[[-half, floor], [-half, floor + tall * 0.7]], [[half, floor], [half, floor + tall * 0.7]], [[0, floor + tall * 0.1], [0, floor + tall * 0.5]]], 1);
    pen.lines([[[-half * 1.55, floor + tall * 0.72], [-half, floor + tall * 0.82], [half, floor + tall * 0.82], [half * 1.55, floor + tall * 0.72]]], 2.4);
  }
  // The spire starts at 0.86, where the last storey ends whatever the number of storeys.
  pen.lines([[[0, 0.86], [0, 1.02]]], 1.5);
}

/** A person in a wide robe. */
export function person(sheet, x, y, size, { seated = false, staff = false, hat = false, rod = false, tint = null, ...look } = {}) {
  const pen = frame(sheet, x, y, size, { line: 0.032, ...look });
  const robe = seated
    ? [[-0.34, 0], [-0.28, 0.28], [-0.15, 0.55], [0.08, 0.58], [0.22, 0.36], [0.42, 0.14], [0.4, 0]]
    : [[-0.2, 0.02], [-0.2, 0.4], [-0.13, 0.74], [0.08, 0.77], [0.2, 0.5], [0.22, 0.02]];
  // Height of the middle of the head. Head, hat and the stroke that replaces the hat hang on this
  // value, so a change of posture moves them together.
  const top = seated ? 0.72 : 0.89;
  // Twelve steps of 1 / 1.91 radian make one full turn, which gives a closed oval. It is slightly
  // larger than the head outlined below, so nothing behind shows at the rim.
  pen.hide(robe, Array.from({ length: 12 }, (_, at) => [0.02 + Math.cos(at / 1.91) * 0.1, top + Math.sin(at / 1.91) * 0.11]));
  if (tint) pen.fill(tint, 0.5, robe);
  pen.lines([[...robe.slice(0, -1), robe.at(-1)].map(([px, py]) => [px, py, 0.7 + 0.5 * sheet.random()]), seated ? [[-0.1, 0.5], [0.12, 0.28], [0.34, 0.24]] : [[-0.04, 0.72], [0.1, 0.46], [0.26, 0.46]], seated ? [[-0.1, 0.3], [0.1, 0.12]] : [[0, 0.5], [-0.04, 0.05]]]);
  pen.lines([Array.from({ length: 9 }, (_, at) => [0.02 + Math.cos(at / 1.27) * 0.09, top + Math.sin(at / 1.27) * 0.1])], 0.8);
  pen.lines([hat ? [[-0.24, top + 0.03], [0.02, top + 0.2], [0.28, top + 0.03]] : [[-0.06, top + 0.07], [-0.01, top + 0.14], [0.05, top + 0.13]]], hat ? 1.6 : 3);
  if (hat) pen.lines([[[-0.25, top + 0.03], [0.29, top + 0.03]]], 1.2);
  if (staff) pen.lines([[[0.3, 0], [0.26, 0.5], [0.3, 1.08]]], 1.1);
  // The third numbers are pressures: the rod thins towards its tip, and the line starts from the
  // same point, [1.75, 1.02]. It ends at -0.35, below the figure's own base, so that it can reach
  // the water beside a boat.
  if (rod) pen.lines([[[0.3, 0.26], [0.9, 0.72], [1.75, 1.02, 0.3]], [[1.75, 1.02, 0.4], [1.78, 0.4, 0.3], [1.77, -0.35, 0.3]]], 0.6);
}

/** A fishing boat with or without a roof of mats, or a sailing boat. */
export function boat(sheet, x, y, size, { roof = true, sail = false, man = 'rod', tint = ochre, ...look } = {}) {
  const pen = frame(sheet, x, y, size, { line: 0.016, ...look });
  const hull = [[-1, 0.17], [-0.7, 0.05], [0, 0], [0.7, 0.04], [1.05, 0.2], [0.7, 0.13], [0, 0.1], [-0.7, 0.13]];
  // The sail comes before the hull, because the foot of the mast at 0.08 lies inside the hull
  // outline and is covered by it.
  if (sail) {
    const cloth = [[-0.12, 0.3], [-0.2, 0.8], [-0.1, 1.45], [0.42, 1.36], [0.5, 0.8], [0.4, 0.28]];
    pen.hide(cloth);
    pen.fill(tint, 0.3, cloth);
    pen.lines([[...cloth, cloth[0]], [[0, 0.08], [0.02, 1.55]], ...[0.5, 0.72, 0.94, 1.16].map((up) => [[-0.18, up], [0.47, up - 0.02]])], 0.9);
  }
  pen.hide(hull);
  pen.fill(tint, 0.45, hull);
  pen.lines([[[-1.02, 0.19], [-0.7, 0.04], [0, -0.01], [0.7, 0.03], [1.08, 0.22]]], 2);
  pen.lines([[[-1.02, 0.19], [-0.6, 0.12], [0.1, 0.09], [0.7, 0.12], [1.08, 0.22]], [[-0.75, 0.09], [0.75, 0.08]]], 0.9);
  if (roof) {
    // Half an ellipse around x = -0.17, running from [-0.55, 0.1] over [-0.17, 0.37] to [0.21,
    // 0.1]. The ribs below use a similar sine, so their upper ends stay close under this curve.
    const arch = Array.from({ length: 9 }, (_, at) => [-0.17 - 0.38 * Math.cos((at / 8) * Math.PI), 0.1 + 0.27 * Math.sin((at / 8) * Math.PI)]);
    pen.hide(arch);
    pen.fill(ink, 0.35, arch);
    pen.lines([arch, ...Array.from({ length: 8 }, (_, at) => [[-0.5 + at * 0.09, 0.1], [-0.47 + at * 0.085, 0.12 + 0.25 * Math.sin(((at + 0.7) / 8.5) * Math.PI)]])], 0.9, 0.9);
    pen.lines([[[-0.54, 0.12], [-0.17, 0.4], [0.2, 0.12]].map(([px, py], at) => [px, at === 1 ? 0.37 : py])], 0.01, 0.01);
  }
  // People are placed in sheet coordinates, so their offset needs the sign that the pen applies by
  // itself. With x = 300 and size = 100, the angler sits at 355, or at 245 in a flipped boat.
  const side = look.flip ? -1 : 1;
  if (man === 'rod') person(sheet, x + side * 0.55 * size, y - 0.1 * size, size * 0.42, { ...look, seated: true, hat: true, rod: true });
  if (man === 'pole') {
    // The figure leaves the pole to the boat's own pen, so the pole is measured in boat units and
    // mirrored by the pen. It ends at -0.3, below the hull.
    person(sheet, x + side * 0.62 * size, y - 0.1 * size, size * 0.52, { ...look, hat: true });
    pen.lines([[[0.78, 0.62], [0.95, 0.1], [1.2, -0.3]]], 0.9);
  }
  if (man === 'scholar') {
    // The reversed flip stands after look so that it wins: the scholar faces the other way from
    // the boat, towards the figure at the opposite end.
    person(sheet, x + side * 0.42 * size, y - 0.1 * size, size * 0.4, { ...look, seated: true, flip: !look.flip });
    person(sheet, x - side * 0.78 * size, y - 0.12 * size, size * 0.45, { ...look, hat: true });
  }
  // The waterline and ripples around the boat.
  pen.lines([[[-0.9, -0.07], [-0.2, -0.1], [0.5, -0.07]], [[-0.3, -0.17], [0.3, -0.18], [0.9, -0.14]]], 0.6, 0.35);
}

/** A plank bridge or an arched one of stone. */
export function bridge(sheet, x, y, size, { arched = false, ...look } = {}) {
  const pen = frame(sheet, x, y, size, { line: 0.014, ...look });
  if (!arched) {
    const deck = [[-1, 0.02], [-0.3, 0.1], [0.35, 0.1], [1, 0.02], [1, -0.03], [0.35, 0.04], [-0.3, 0.04], [-1, -0.03]];
    pen.hide(deck);
    pen.lines([[...deck, deck[0]], ...[-0.55, -0.5, 0, 0.05, 0.5, 0.55].map((at) => [[at, 0.05], [at + 0.01, -0.24]]), ...Array.from({ length: 19 }, (_, at) => [[-0.9 + at * 0.1, 0.04], [-0.88 + at * 0.1, 0.07]])], 1);
    return;
  }
  // The sine stays above zero even at the last step, where rounding leaves a tiny positive number.
  // A negative one would turn into NaN under the power of 1.3.
  const top = Array.from({ length: 13 }, (_, at) => [mix(-1, 1, at / 12), 0.4 * Math.sin((at / 12) * Math.PI) ** 1.3]);
  // This curve runs from right to left, against the direction of top. Joined in that order the two
  // make one outline that does not cross itself, with the opening left free.
  const arch = Array.from({ length: 13 }, (_, at) => [0.36 * Math.cos((at / 12) * Math.PI), 0.28 * Math.sin((at / 12) * Math.PI) - 0.04]);
  pen.hide([...top, ...arch]);
  pen.fill(ochre, 0.2, [...top, ...arch]);
  pen.lines([top, arch, top.map(([px, py]) => [px, py + 0.07]), ...top.slice(1, -1).map(([px, py]) => [[px, py], [px, py + 0.09]])], 1.2);
  pen.lines([[[-1, 0], [-0.36, -0.04]], [[0.36, -0.04], [1, 0]], ...[0.1, 0.18].map((up) => [[-0.8, up - 0.04], [-0.4, up]]), ...[0.1, 0.18].map((up) => [[0.4, up], [0.8, up - 0.04]])], 0.6, 0.6);
}

/** Geese or gulls far away. */
export function flock(sheet, places, size, { strength = 0.8 } = {}) {
  for (const [x, y] of places) {
    // Both wings share wide and up, so a bird stays roughly symmetrical while the birds of a flock
    // differ. The pressure falls from 1 at the body to 0.3 at the wing tips.
    const wide = size * sheet.random.between(0.8, 1.1);
    const up = sheet.random.between(0.3, 0.7);
    sheet.stroke([[x - wide, y - wide * up * 0.4, 0.3], [x - wide * 0.5, y - wide * up, 0.8], [x, y, 1]], { width: wide * 0.17, ink: strength });
    sheet.stroke([[x, y, 1], [x + wide * 0.45, y - wide * up * 0.95, 0.8], [x + wide, y - wide * up * 0.5, 0.3]], { width: wide * 0.17, ink: strength });
    sheet.stroke([[x - wide * 0.08, y, 1], [x + wide * 0.2, y + wide * 0.1, 0.4]], { width: wide * 0.2, ink: strength });
  }
  sheet.set(ink);
}
