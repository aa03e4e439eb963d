/**
 * The backgrounds of elements with text: English signatures and a plain frame, in white so that they can be tinted. It
 * also draws a preview of each element for the list; these keep their margins.
 */
import { Buffer } from 'node:buffer';
import { readFileSync } from 'node:fs';

import { box, circle, petals, without } from '../elements/paths.mjs';
import { at, byHand, dot, hands, ink, letters, patch, stroke } from './hand.mjs';

const white = '#fff';
/**
 * The default width is 1.6, thinner than the line helper of the frames.
 */
const line = (path, width = 1.6) => ink(path, width, white);
/**
 * The three points are x and y pairs; the white is fixed here so that the layouts give only points
 * and a width.
 */
const pull = (from, bend, to, width) => stroke(from, bend, to, width, white);
/**
 * Adds a copy mirrored about half the width, so the drawing should hold just the left half.
 * Signature 4 passes 0, which mirrors about x 0, because that ornament is drawn around the origin
 * and moved afterwards.
 */
const mirrored = (width, drawn) => drawn + `<g transform="translate(${width}) scale(-1 1)">${drawn}</g>`;
/**
 * The base is at the origin and the tip at (18, -2), so turn swings the leaf about the point where
 * it is attached.
 */
const leaf = (x, y, turn, size = 1) => at(x, y, patch('M0 0C4 -5 12 -6 18 -2C12 3 5 4 0 0Z', white), { turn, size });
/**
 * This is the left half of the wreath in signature 11, and mirrored adds the right one. Each leaf
 * is given by its base on the twig and its turn.
 */
const twig = line('M30 84C14 70 8 44 22 14', 1.6) + [[28, 80, 170], [20, 68, -160], [14, 52, -130], [14, 38, -110], [18, 24, -80], [25, 72, -40], [17, 56, -35], [16, 40, -30], [19, 26, -20]].map(([x, y, turn]) => leaf(x, y, turn, 0.72)).join('');

/** The signatures by the number of their layout: width, height, drawing. */
const signatures = {
  1: [200, 110, mirrored(200, pull([14, 14], [50, 2], [100, 12], 3) + pull([14, 14], [6, 20], [16, 24], 1.4) + pull([40, 100], [70, 108], [100, 98], 2.4)) + at(100, 12, patch(petals(4, 2.6, 2.2, { centre: [0, 0] }), white))],
  2: [200, 40, pull([6, 30], [70, 6], [194, 14], 4) + pull([194, 14], [120, 16], [70, 32], 2.6) + pull([70, 32], [60, 38], [96, 33], 1.2)],
  3: [100, 40, at(50, 22, patch('M0 15C-18 2 -17 -12 -8.5 -12C-4 -12 -1 -9.6 0 -6C1 -9.6 4 -12 8.5 -12C17 -12 18 2 0 15Z', white), { size: 0.9 }) + mirrored(100, pull([4, 26], [16, 16], [30, 24], 2.2))],
  4: [160, 100, at(80, 18, mirrored(0, pull([0, 8], [12, -14], [34, -12], 4) + pull([0, 8], [16, -2], [26, 2], 2.6))) + line('M44 94H116', 1.2) + dot(40, 94, 1.4, white) + dot(120, 94, 1.4, white)],
  5: [160, 60, pull([8, 42], [70, 30], [152, 38], 3) + pull([152, 38], [158, 44], [132, 47], 1.4) + pull([132, 47], [96, 50], [70, 56], 2)],
  6: [200, 80, line('M18 4H182C182 12 188 18 196 18V62C188 62 182 68 182 76H18C18 68 12 62 4 62V18C12 18 18 12 18 4Z', 2.2) + line('M24 10H176C177 17 183 23 190 24V56C183 57 177 63 176 70H24C23 63 17 57 10 56V24C17 23 23 17 24 10Z', 0.8)],
  7: [200, 60, at(100, 34, patch(petals(5, 6, 5, { centre: [0, 0] }) + circle(1.9, [0, 0]), white)) + mirrored(200, pull([86, 34], [50, 20], [10, 36], 3) + leaf(62, 29, -150, 0.8) + leaf(40, 29, 160, 0.7))],
  10: [120, 100, byHand(line('M70 7C34 0 8 24 10 54C12 84 42 98 68 92C98 86 112 62 106 38C101 20 86 10 74 9', 2.2), { reach: 1.6 }) + at(28, 78, leaf(0, 0, -60, 1) + leaf(0, 0, -100, 0.9) + leaf(0, 0, -20, 0.9))],
  11: [200, 96, mirrored(200, twig) + at(100, 89, patch(petals(4, 2.4, 2.1, { centre: [0, 0] }), white))],
};

/**
 * The word "Signature" in the preview of each layout: its centre, size and rotation. The array at the end has the
 * position of the drawing in the preview, and the size of the preview. Without it, the preview is as large as the
 * drawing.
 */
const written = {
  1: [103, 55, 45], 2: [100, 18, 30, -10, [0, 60, 200, 100]], 3: [100, 22, 32, -15, [50, 60, 200, 100]], 4: [120, 65, 27, 0, [40, 0, 240, 100]], 5: [80, 12, 24],
  6: [103, 40, 29], 7: [103, 75, 32, 0, [0, 90, 200, 150]], 10: [105, 50, 38, 0, [30, 0, 180, 100]], 11: [103, 46, 32],
};

/**
 * Each layout gives two pictures: the bare drawing and a preview with the word on it. Every number
 * in signatures needs an entry in written, or taking it apart throws while the module loads.
 */
const signaturePictures = Object.entries(signatures).flatMap(([number, [width, height, drawing]]) => {
  // Shorter entries fall back to no rotation and to the size of the drawing. Signature 1 has three
  // items, so its preview is 200 by 110. Signature 2 has all five: turned by -10, with its drawing
  // of 40 units moved down by 60 into a preview of 200 by 100, which it fills to the bottom.
  const [x, y, size, turn = 0, [left, top, boxWidth, boxHeight] = [0, 0, width, height]] = written[number];
  // The word is set 0.28 of its size below its own origin, 12.6 units for size 45, so that x and y
  // mark its middle and a turn pivots there. Trim is set for the preview but not for the bare
  // drawing.
  return [
    { name: `signature-${number}`, width, height, drawing },
    {
      name: `preview-signature-${number}`, width: boxWidth, height: boxHeight, trim: true,
      drawing: at(left, top, drawing) + at(x, y, letters('Signature', 0, size * 0.28, size, { font: hands.latin }), { turn }),
    },
  ];
});

/** A bundled picture of the app. */
const shipped = (name, width, height, x = 0, y = 0) =>
  `<image x="${x}" y="${y}" width="${width}" height="${height}" href="data:image/png;base64,${Buffer.from(readFileSync(new URL(`../../../assets/elements/${name}.png`, import.meta.url))).toString('base64')}"/>`;

/**
 * The font comes before the look, so a caller can still replace it, and a missing look changes
 * nothing.
 */
const sans = (words, x, y, size, look) => letters(words, x, y, size, { font: 'Noto Sans CJK SC', ...look });
/**
 * Only the height is stretched, about the point x and y. The offset of 0.36 of the size puts the
 * middle of the characters there, so a different stretch does not move them: for size 100 and
 * stretch 1.3 the offset of 36 grows to 46.8 together with the text.
 */
const tall = (words, x, y, size, stretch) => `<g transform="translate(${x} ${y}) scale(1 ${stretch})">${sans(words, 0, size * 0.36, size)}</g>`;
/**
 * The text is split into whole characters, also those that take two code units. Each is centred on
 * x, 1.25 sizes below the previous one: from 42 with size 26 the rows are at 42, 74.5 and 107.
 */
const column = (words, x, y, size) => [...words].map((one, row) => sans(one, x, y + row * size * 1.25, size)).join('');

/** The dates as their layouts render them, with an example date. */
const dates = {
  2: [90, 130, sans('SUN', 45, 22, 18) + line('M8 30H82M8 104H82', 1) + sans('8', 45, 89, 60) + sans('2025-06', 45, 123, 18)],
  3: [90, 90, sans('星期日', 5, 22, 14, { anchor: 'start' }) + sans('2025-06-08', 5, 42, 14, { anchor: 'start' }) + line('M5 51H85', 1) + without(sans('宜', 14, 71.4, 12), patch(box(5, 58, 18, 18), white)) + sans('吃瓜', 28, 74, 18, { anchor: 'start' })],
  5: [200, 200, shipped('date-moon', 200, 200) + sans('JUNE', 100, 43, 20) + tall('8', 100, 109, 100, 1.3)],
  6: [200, 200, shipped('date-corners', 200, 200) + sans('JUNE', 190, 46, 22, { anchor: 'end' }) + tall('8', 100, 100, 100, 1.1) + sans('星期日', 20, 170, 22, { anchor: 'start' })],
  7: [200, 200, shipped('date-letter', 200, 200) + tall('8', 74, 62, 110, 1.2) + sans('星期日', 79, 177, 26) + column('伍月十三', 172, 46, 26)],
  8: [200, 130, shipped('date-scroll', 200, 130) + tall('8', 132, 60, 100, 1.1) + column('星期日', 36, 42, 26)],
  9: [125, 70, `<g transform="rotate(90 16 35)">${sans('2025', 16, 42, 20)}</g>` + sans('08', 50, 40, 20) + sans('SUN', 100, 17, 10) + sans('06', 98, 58, 33) + line('M60 62L99 23', 1)],
};

/**
 * The keys become part of the picture names, as in check-in-7. Unlike the dates, these are not
 * previews, so the text is part of the picture itself and they have no trim.
 */
const checkIns = {
  7: [160, 70, line('M10 4H150A6 6 0 0 0 156 10V60A6 6 0 0 0 150 66H10A6 6 0 0 0 4 60V10A6 6 0 0 0 10 4Z', 2.4) + letters('今日打卡', 80, 46, 33, { font: hands.brush }) + line('M14 11H146M14 59H146', 0.8)],
  8: [130, 130, line(`${circle(61, [65, 65])}${circle(55, [65, 65])}`, 1.8) + letters('打卡', 65, 66, 42, { font: hands.brush }) + sans('又坚持了一天', 65, 88, 11) + sans('★ ★ ★', 65, 108, 9)],
};

/**
 * Used twice, for the rectangle itself and for its preview. The line is 3.4 wide and 2 units from
 * the border, so 0.3 units stay free and nothing is clipped.
 */
const frame = line('M2 2H198V98H2Z', 3.4);
/**
 * These give previews only. Bundled pictures are read while the module loads, so a renamed or
 * missing file stops the import. The line preview stacks three strips of 20 units, which fill its
 * height of 60.
 */
const kinds = {
  dialogue: [100, 100, shipped('bubble-talk-line', 100, 100) + letters('你好', 50, 54, 34, { font: hands.brush })],
  line: [100, 60, shipped('line-meander', 100, 20, 0, 0) + shipped('line-vine', 100, 20, 0, 20) + shipped('line-clouds', 100, 20, 0, 40)],
  rectangle: [200, 100, frame],
  avatar: [100, 100, line(circle(46), 4) + dot(50, 40, 15, white) + patch('M22 78C24 60 36 58 50 58S76 60 78 78C70 88 60 91 50 91S30 88 22 78Z', white)],
};

/**
 * The prefixes keep the names apart, such as rectangle and preview-rectangle. Every preview sets
 * trim, and the pictures without the prefix leave it out.
 */
export const kindPictures = [
  { name: 'rectangle', width: 200, height: 100, drawing: frame },
  ...signaturePictures,
  ...Object.entries(checkIns).map(([number, [width, height, drawing]]) => ({ name: `check-in-${number}`, width, height, drawing })),
  ...Object.entries(dates).map(([number, [width, height, drawing]]) => ({ name: `preview-date-${number}`, width, height, drawing, trim: true })),
  ...Object.entries(kinds).map(([name, [width, height, drawing]]) => ({ name: `preview-${name}`, width, height, drawing, trim: true })),
];
