/** Clouds, waves, knots and other ornaments that symbolise luck. They are white, so that they can be tinted. */
import { around, box, circle, curl, petals, solid, without } from '../elements/paths.mjs';
import { shapes } from '../elements/shapes.mjs';
import { at, dot, hands, ink, letters, patch } from './hand.mjs';

/**
 * Every colour set in this module is this white, because the export marks all the ornaments for
 * tinting.
 */
const white = '#fff';
const line = (path, width = 2.4) => ink(path, width, white);
const fill = (path) => patch(path, white);
/**
 * Adds a copy in which x becomes 100 - x, so a point at 30 reappears at 70. Pass only the left
 * half of an ornament, ending at x = 50 where the halves should join.
 */
const mirrored = (drawn) => drawn + `<g transform="translate(100) scale(-1 1)">${drawn}</g>`;
/**
 * Reuses the drawing of an existing shape, looked up by its name with the prefix shape-. If that
 * shape is renamed or removed, find returns undefined and this module fails while loading.
 */
const known = (name) => shapes.find((shape) => shape.name === `shape-${name}`).drawing;
/**
 * Returns path data for three nested arches with radii 12, 8 and 4 that stand on the same line y.
 * It is not an element yet, so several scales can be joined and stroked as one path. For x = 20
 * and size 1, the outer arch runs from 8 to 32.
 */
const scale = (x, y, size = 1) => [12, 8, 4].map((radius) => `M${x - radius * size} ${y}A${radius * size} ${radius * size} 0 0 1 ${x + radius * size} ${y}`).join('');

/** A spiral part of a cloud. */
const lobe = (x, y, radius, back = false, width = 2.4) => line(curl([x, y], radius, { from: back ? 90 : -90, turns: 1.5, back, inner: 0.16 }), width);

/**
 * The first two curls are mirror images around x = 50, written out in one path instead of using
 * mirrored. A change to a point on the left needs its counterpart at 100 - x on the right.
 */
const ruyi = 'M50 84C46 70 40 64 30 62C12 60 8 44 18 36C24 30 34 34 34 42C34 48 27 49 26 44M50 84C54 70 60 64 70 62C88 60 92 44 82 36C76 30 66 34 66 42C66 48 73 49 74 44M34 38C30 22 40 12 50 12S70 22 66 38';

/**
 * Entries hold title, search words and drawing, on an area of about 100 by 100. In waves, the rows
 * are built from top to bottom, and each passes discs to without before adding its arches, so that
 * it clears its place in what is already there. The disc radius 13 is the arch radius 12 plus half
 * the stroke of 2. Odd rows shift by 12, half the distance between scales. In taiji, both eyes lie
 * 21 from the centre, half the radius of the inner circle.
 */
const drawn = {
  cloud: ['祥云', '云纹', lobe(34, 46, 17) + lobe(64, 40, 20, true) + line('M4 66H96M18 76H70M34 86H88M17 46C10 46 6 54 12 60M84 40C92 42 96 52 90 60')],
  cloudTrail: ['流云', '云纹', line('M4 60H52C62 60 62 46 52 46C46 46 44 52 48 55M30 60C20 60 18 46 28 42C28 28 48 24 54 34C64 26 78 34 76 46C88 46 90 60 78 60H66M20 70H96M44 80H82')],
  cloudPair: ['双云', '云纹', at(0, 0, mirrored(lobe(30, 40, 13) + line('M50 62H10C2 62 2 50 12 49M30 27C40 22 48 28 50 36')) + line('M22 72H78M36 82H64'))],
  ruyi: ['如意云', '如意 云纹', line(ruyi, 3)],
  ruyiHead: ['如意', '如意 吉祥', mirrored(fill('M50 94C48 78 44 70 32 68C8 66 2 44 14 32C24 22 42 28 40 44C39 52 28 54 26 46C22 58 40 62 46 50C50 42 44 34 36 26C38 14 44 8 50 8Z'))],
  waves: ['海水', '海浪 水纹', `<clipPath id="sea"><circle cx="50" cy="50" r="43"/></clipPath><g clip-path="url(#sea)">${[46, 58, 70, 82, 94].reduce((drawn, y, row) => { const places = [-4, 20, 44, 68, 92].map((x) => x + (row % 2) * 12); return without(places.map((x) => dot(x, y, 13, white)).join(''), drawn) + line(places.map((x) => scale(x, y)).join(''), 2); }, dot(66, 26, 8, white))}</g>` + line(circle(45), 3)],
  waveFan: ['水波纹', '海浪 水纹', [20, 50, 80].map((x) => line([14, 10, 6, 2].map((r) => `M${x - r} 40A${r} ${r} 0 0 1 ${x + r} 40`).join(''), 2)).join('') + [5, 35, 65, 95].map((x) => line([14, 10, 6, 2].map((r) => `M${x - r} 54A${r} ${r} 0 0 1 ${x + r} 54`).join(''), 2)).join('') + [20, 50, 80].map((x) => line([14, 10, 6, 2].map((r) => `M${x - r} 68A${r} ${r} 0 0 1 ${x + r} 68`).join(''), 2)).join('')],
  mountainSea: ['海水江崖', '山 水纹', line('M8 68C18 64 20 46 30 46C38 46 38 58 40 54C42 22 58 22 60 54C62 58 62 46 70 46C80 46 82 64 92 68', 3) + line('M16 69C24 64 24 54 30 54C36 54 35 66 42 68C48 60 46 34 50 34S52 60 58 68C65 66 64 54 70 54C76 54 76 64 84 69', 1.8) + [8, 32, 56, 80].map((x) => line(scale(x + 6, 82), 2)).join('') + line('M2 90H98')],
  window: ['花窗', '窗棂 园林', line(petals(4, 22, 25), 4) + line(petals(4, 22, 19), 1.6) + line('M50 8V38M50 62V92M8 50H38M62 50H92', 2.4) + line(box(38, 38, 24, 24) + 'M38 38L24 24M62 38L76 24M38 62L24 76M62 62L76 76', 2.4)],
  iceWindow: ['冰裂窗', '窗棂 园林', line(circle(45), 4) + line('M50 5L42 28L62 36L78 16M42 28L18 24M42 28L34 50L6 52M34 50L52 62L62 36M52 62L78 56L62 36M78 56L94 44M78 56L80 84M52 62L44 94M34 50L18 80M18 80L6 52M78 16L94 44', 2.2)],
  corner: ['回纹角', '角花 边框', line('M6 94V6H94M16 94V16H94M26 50V26H50V42H36V36M26 62V70H36V60M62 26H70V36H60', 2.8)],
  flowerCorner: ['卷草角', '角花 边框', line('M8 92C4 40 40 4 92 8M14 60C28 62 40 50 34 40C28 32 18 40 24 46M60 14C62 28 50 40 40 34C32 28 40 18 46 24', 2.8) + at(24, 24, fill(petals(5, 5, 4.4, { centre: [0, 0] })), { size: 1.2 }) + dot(80, 18, 2.6, white) + dot(18, 80, 2.6, white)],
  divider: ['花饰分隔', '分隔线', line('M2 50H34M66 50H98', 1.8) + at(50, 50, fill(petals(5, 6, 5, { centre: [0, 0] }) + circle(1.8, [0, 0]))) + mirrored(fill('M40 50C36 44 30 44 26 50C30 56 36 56 40 50Z')) + dot(14, 50, 2, white) + dot(86, 50, 2, white)],
  swirl: ['卷云分隔', '分隔线', mirrored(line('M46 54H10C2 54 2 42 12 42C20 42 20 50 14 50M46 54C34 54 30 40 40 38C48 38 46 48 41 46')) + at(50, 46, fill('M0 -6L6 0L0 6L-6 0Z'))],
  fish: ['双鱼', '年年有余', around(2, (turn) => `<g transform="rotate(${turn} 50 50)">${without(dot(32, 26, 2.6, white) + line('M44 16C48 24 46 32 40 36M52 17q6 4 5 11M62 22q5 5 3 11', 1.6), solid('M22 30C34 6 70 8 82 34C86 40 94 42 96 52C88 50 84 50 80 56C80 48 78 42 72 40C54 30 38 44 22 30Z', 0.6))}</g>`).join('')],
  gourd: ['葫芦', '福禄 平安', known('gourd-line')],
  taiji: ['太极', '阴阳', fill(circle(45) + circle(42)) + fill('M50 8A42 42 0 0 1 50 92A21 21 0 0 0 50 50A21 21 0 0 1 50 8ZM50 23A6 6 0 0 0 50 35A6 6 0 0 0 50 23Z') + dot(50, 71, 6, white)],
  round: ['团寿', '寿 生日', line(circle(45), 3) + line(circle(40), 1.2) + at(50, 50, letters('寿', 0, 22.4, 60, { font: hands.seal }))],
  coin: ['铜钱', '财富', known('coin')], knot: ['中国结', '新年 吉祥', known('knot')], lantern: ['灯笼', '新年 元宵', known('lantern')],
  lotus: ['莲花', '荷花 禅', known('lotus')], mountains: ['山水', '风景', known('mountains')], joy: ['双喜', '婚礼 结婚', known('joy')],
};

/**
 * Flattens the table into the exported list, with the key as the name. The shared search words
 * come before the ornament's own, so a search for the group finds them all. The tint flag relies
 * on the drawings being white.
 */
export const stickers = Object.entries(drawn).map(([name, [title, words, drawing]]) => ({ name, title, words: `祥纹 国风 ${words}`, tint: true, drawing }));
