/** Animals: round faces for moods, and symbols of luck. */
import { around, at as onRing } from '../elements/paths.mjs';
import { at, colour, cutOut, dot, ink, oval, patch, shape } from './hand.mjs';

/**
 * The palette also has a colour called ink, but that name is taken by the imported function that
 * draws strokes. So the colour is fetched on its own below, as black.
 */
const { white, cream, sand, gold, sun, ochre, brown, coral, blush, red, grey, leaf, jade, mint, sky, blue } = colour;
const black = colour.ink;

/**
 * Draws a part and its mirror image about x = 0, so only the right-hand one has to be described.
 * This works because faces are drawn around the origin and moved into place later. A part that
 * lies on the middle line should stay outside, or it is painted twice.
 */
const both = (drawn) => drawn + at(0, 0, drawn, { flip: true });
/**
 * The distance is measured from the middle of the face, so the default of 13 puts the eyes 26
 * apart. The white glint is mirrored along with the eye: it sits at 13.9 on the right and at -13.9
 * on the left, on the outer side of both.
 */
const eyes = (y = 2, apart = 13, size = 2.8) => both(dot(apart, y, size, black) + dot(apart + 0.9, y - 1, size * 0.34, white));
/**
 * Two small arcs that meet at x = 0, right under the nose. Their control points lie 4 below the
 * ends, so the line itself sinks only 2: with y = 11 it reaches down to 13.
 */
const smile = (y = 11) => ink(`M-5 ${y}Q-2.5 ${y + 4} 0 ${y}Q2.5 ${y + 4} 5 ${y}`, 1.6);
const cheeks = (y = 10, apart = 21) => both(oval(apart, y, 4.4, 2.8, blush, { width: 0 }));
/**
 * Lies on the middle line, so it is drawn once, without a mirror image. The animals pass a y that
 * suits their muzzle, from 7 for the cat to 26 for the tip of the fox's snout.
 */
const nose = (y = 8, fill = black) => oval(0, y, 2.6, 1.9, fill, { width: 0 });
/**
 * The width and height are measured from the centre, so the default face is 72 wide and 60 high.
 * It is widest a little below the middle, at 0.18 of the height, which is y = 5.4 by default; that
 * makes the cheeks full. The S command continues the curve smoothly through the chin by reflecting
 * the control point before it. The control points on the left repeat those on the right with the
 * sign changed, so a change to one side has to be made on the other too.
 */
const face = (fill, width = 36, height = 30) => shape(`M0 ${-height}C${width * 0.72} ${-height} ${width} ${-height * 0.4} ${width} ${height * 0.18}C${width} ${height * 0.8} ${width * 0.6} ${height} 0 ${height}S${-width} ${height * 0.8} ${-width} ${height * 0.18}C${-width} ${-height * 0.4} ${-width * 0.72} ${-height} 0 ${-height}Z`, fill);
const whiskers = both(ink('M24 8L38 5M24 12L37 14', 1.1));

/**
 * Each entry holds the title, further words and the drawing, centred on the origin. Later parts
 * cover earlier ones, so the order matters: the cat's ears come before its face and are partly
 * hidden by it, while the dog's ears come after and hang over it. The sheep's wool depends on this
 * as well: eleven curls of radius 11 sit on a ring of radius 29, and a white disc of radius 29
 * then hides their inner halves, so that only the outer bumps show.
 */
const faces = {
  cat: ['猫', '猫咪 宠物', both(shape('M14 -24L32 -40L33 -10Z', gold) + patch('M20 -22L29 -32L30 -14Z', blush)) + face(gold) + ink('M-7 -29V-19M0 -30V-17M7 -29V-19', 2.4, ochre) + eyes() + nose(7, coral) + smile(9) + cheeks() + whiskers],
  dog: ['狗', '小狗 宠物 生肖', face(cream) + both(shape('M20 -27C36 -34 46 -10 38 8C30 10 24 -4 20 -27Z', brown)) + patch('M6 -10C16 -12 22 2 14 9C8 10 4 2 6 -10Z', sand) + eyes() + nose(8) + smile(11) + shape('M-3.4 14.6C-3.4 22 3.4 22 3.4 14.6', coral, 1.4)],
  rabbit: ['兔子', '生肖 中秋 玉兔', both(at(13, -24, oval(0, -18, 7.4, 22, white) + oval(0, -17, 3.4, 15, blush, { width: 0 }), { turn: 9 })) + face(white, 33, 28) + eyes() + nose(7, coral) + smile(9) + cheeks(10, 20)],
  panda: ['熊猫', '竹子 四川', both(oval(26, -25, 10, 10, black)) + face(white) + both(oval(13, 2, 7.6, 9.4, black, { turn: 28, width: 0 }) + dot(12.4, 1, 2.8, white) + dot(12.8, 1.2, 1.6, black)) + nose(11) + smile(14)],
  bear: ['小熊', '熊', both(oval(25, -23, 10, 10, brown) + oval(25, -23, 5, 5, sand, { width: 0 })) + face(brown) + oval(0, 12, 13, 10, sand, { width: 0 }) + eyes(0, 14) + nose(8) + smile(12)],
  fox: ['狐狸', '', both(shape('M12 -22L34 -42L35 -8Z', ochre) + patch('M21 -22L31 -33L31 -14Z', black)) + shape('M0 -28C24 -28 38 -12 40 2C26 6 12 28 0 30C-12 28 -26 6 -40 2C-38 -12 -24 -28 0 -28Z', coral) + both(patch('M2 29C12 26 25 7 38 3C28 -4 12 2 2 18Z', white)) + eyes(2, 14) + nose(26)],
  tiger: ['老虎', '生肖 虎年', both(oval(25, -23, 9, 9, gold) + oval(25, -23, 4, 4, cream, { width: 0 })) + face(gold) + ink('M-6 -25H6M-5 -19.5H5M-7 -14H7M0 -25V-14M-34 0L-24 2M-34 8L-25 8M34 0L24 2M34 8L25 8', 2.6) + oval(0, 13, 13, 9, cream, { width: 0 }) + eyes(1, 14) + nose(8) + smile(11)],
  pig: ['小猪', '生肖 猪年', both(shape('M14 -25C24 -38 36 -32 33 -14Z', coral)) + face(blush) + eyes(-2, 15) + oval(0, 9, 11, 8, coral) + both(oval(4, 9, 1.9, 2.9, black, { width: 0 })) + cheeks(10, 25)],
  sheep: ['小羊', '生肖 羊年', shape(around(11, (angle, index) => { const [x, y] = onRing(angle, 30, [0, -4]); return `${index ? 'L' : 'M'}${x.toFixed(1)} ${y.toFixed(1)}`; }).join('') + 'Z', white) + around(11, (angle) => oval(...onRing(angle, 29, [0, -4]), 11, 11, white)).join('') + dot(0, -4, 29, white) + both(oval(31, 2, 9, 5, sand, { turn: 24 })) + oval(0, 5, 20, 22, cream) + eyes(2, 9) + nose(13) + smile(16)],
  ox: ['小牛', '生肖 牛年', both(shape('M18 -25C18 -38 28 -44 34 -42C32 -34 34 -30 27 -20Z', cream) + oval(37, -12, 10, 6, brown, { turn: 20 })) + face(brown, 32, 30) + oval(0, 14, 21, 14, cream) + both(oval(7, 11, 2.2, 3, black, { width: 0 })) + eyes(-6, 13) + ink('M-5 20Q0 23 5 20', 1.6)],
  mouse: ['老鼠', '生肖 鼠年', both(oval(27, -20, 15, 15, grey) + oval(27, -20, 9, 9, blush, { width: 0 })) + face('#c9c2b8', 30, 27) + eyes(0, 11) + nose(9, coral) + smile(11) + whiskers],
  monkey: ['猴子', '生肖 猴年', both(oval(33, 0, 9, 10, sand)) + face(brown, 33, 31) + shape('M0 -14C8 -24 26 -16 22 0C26 14 16 25 0 25S-26 14 -22 0C-26 -16 -8 -24 0 -14Z', sand, 1.6) + eyes(-2, 10) + both(dot(2, 8, 1, black)) + ink('M-8 14Q0 21 8 14', 1.8)],
  chick: ['小鸡', '生肖 鸡年', ink('M-3 -28C-8 -38 -2 -40 0 -32C2 -42 9 -38 4 -28', 2.2) + face(sun, 32, 30) + eyes(-1, 12) + shape('M-6 6L0 3L6 6L0 12Z', coral, 1.6) + cheeks(8, 20) + both(shape('M30 2C40 2 42 12 34 17C30 14 29 8 30 2Z', gold))],
  frog: ['青蛙', '夏天', both(oval(18, -25, 10, 10, leaf) + dot(18, -25, 5.6, white) + dot(18, -24, 3.4, black)) + face(leaf, 36, 27) + ink('M-20 6Q0 22 20 6', 2) + both(dot(3, -2, 1, black)) + cheeks(4, 25)],
  penguin: ['企鹅', '冬天', shape('M0 -38C26 -38 32 -10 32 8C32 28 18 36 0 36S-32 28 -32 8C-32 -10 -26 -38 0 -38Z', blue) + patch('M0 -12C6 -26 24 -22 23 -6C27 14 20 32 0 32S-27 14 -23 -6C-24 -22 -6 -26 0 -12Z', white) + eyes(-8, 11) + shape('M-6 -3H6L0 5Z', gold, 1.6) + cheeks(2, 16) + both(shape('M30 0C42 8 42 18 36 22C32 18 30 10 30 0Z', blue))],
  dragon: ['小龙', '生肖 龙年', both(ink('M12 -28C12 -40 22 -38 20 -46M16 -36L26 -38', 3.2, ochre) + shape('M31 -4L44 -12L42 2L46 10L33 12Z', mint)) + face(jade, 33, 30) + oval(0, 13, 22, 13, mint) + both(dot(7, 9, 1.8, black)) + eyes(-7, 14, 3.2) + ink('M-11 17Q0 24 11 17', 1.8) + both(ink('M20 14C30 14 34 22 42 20', 1.8, gold)) + shape('M-5 -26L0 -36L5 -26Z', gold, 1.6)],
};

/**
 * Animals with their whole body, or a head with antlers. These place themselves, because not all
 * of them are balanced around their origin: the whale reaches from -40 to 54 and is therefore
 * moved by 48 instead of 50, and the deer is moved down by 56 to make room for antlers that rise
 * to -54. The goldfish's two bubbles stand outside the moved group, so their positions count from
 * the corner of the sticker and not from the fish.
 */
const whole = {
  koi: ['锦鲤', '好运 鱼 年年有余', at(50, 50, shape('M-40 30C-34 20 -28 16 -22 14C-24 6 -20 -4 -8 -14C6 -26 26 -30 38 -26C40 -14 34 6 20 16C10 24 0 24 -8 20C-12 26 -20 34 -30 40C-28 34 -32 32 -40 30Z', white) + patch('M14 -27C26 -30 34 -28 37 -25C38 -18 34 -8 28 -8C18 -10 12 -18 14 -27Z', coral) + patch('M-12 -10C-4 -16 6 -6 2 2C-4 10 -16 8 -20 2C-19 -3 -16 -7 -12 -10Z', coral) + patch('M4 10C10 6 16 8 16 15C12 20 4 21 0 20C0 16 1 12 4 10Z', gold) + dot(28, -16, 2.4, black) + ink('M10 -16Q20 -6 10 6M-6 4q5 3 4 9M4 -2q5 3 4 9', 1.3) + shape('M2 -22C0 -32 -10 -36 -16 -34C-16 -26 -12 -18 -8 -14Z', blush, 1.6) + shape('M14 19C18 28 12 36 6 36C4 30 4 26 4 22Z', blush, 1.6))],
  crane: ['仙鹤', '长寿 吉祥', at(50, 50, shape('M-44 -14C-26 -30 -6 -26 4 -6C0 4 -8 6 -16 4C-14 0 -16 -2 -18 -2C-22 0 -24 -2 -24 -6C-30 -4 -32 -8 -32 -11C-38 -10 -42 -12 -44 -14Z', white) + shape('M-18 12C-6 -8 14 -10 22 -4C26 -16 22 -28 32 -34C36 -32 36 -28 33 -26C28 -20 32 -8 24 6C16 18 0 20 -18 12Z', white) + patch('M-18 12C-10 4 -4 8 0 16C-8 17 -14 15 -18 12ZM-44 -14C-38 -18 -32 -20 -28 -20C-30 -14 -36 -11 -44 -14Z', black) + dot(33, -34, 3.2, red) + ink('M35 -31L48 -28', 2.2) + ink('M4 17L-10 34L-28 40M10 15L0 34L-14 44', 1.8))],
  swallow: ['燕子', '春天', at(50, 50, shape('M40 -16C30 -20 24 -16 20 -10C4 -28 -20 -34 -44 -30C-30 -22 -16 -12 -4 0C-14 8 -28 18 -40 22L-20 20L-24 34C-12 28 -2 20 6 12C16 20 22 32 24 44C32 28 32 8 28 -4C30 -10 34 -14 40 -16Z', blue) + patch('M10 10C14 16 20 24 24 38C28 26 28 12 26 2C22 8 16 10 10 10Z', white) + oval(29, -9, 3, 3, coral, { width: 0 }) + dot(27, -13, 1.5, white))],
  butterfly: ['蝴蝶', '春天', at(50, 50, both(shape('M2 -6C8 -34 34 -42 42 -30C48 -16 30 2 4 2Z', coral) + shape('M3 4C24 2 36 16 30 28C22 38 6 26 2 8Z', gold) + oval(28, -22, 6.4, 5, cream, { turn: -30, width: 1.4 }) + dot(22, 18, 3.2, cream)) + oval(0, 2, 3, 17, black) + both(ink('M1 -14C2 -24 8 -28 12 -30', 1.5)))],
  goldfish: ['金鱼', '鱼', at(46, 50, shape('M14 -2C22 -22 38 -30 50 -26C44 -14 46 -8 52 -2C46 6 48 16 44 28C32 26 20 14 14 4Z', blush) + ink('M20 -4L42 -18M22 0H44M20 6L38 18', 1.2) + shape('M18 0C14 -18 -4 -24 -20 -18C-34 -12 -36 8 -24 16C-8 26 12 18 18 0Z', coral) + oval(-22, -8, 6.4, 6.4, white) + dot(-23, -8, 3, black) + shape('M-6 -21C-2 -34 10 -32 14 -26C12 -20 8 -16 4 -15Z', gold, 1.6) + ink('M-8 -8q6 4 0 10M2 -8q6 4 0 10M-10 8q6 2 4 8M-38 8l-3 2', 1.4)) + dot(10, 30, 3, sky) + dot(4, 18, 2, sky)],
  deer: ['小鹿', '一路有你', at(50, 56, both(ink('M9 -28C10 -44 20 -44 20 -54M12 -38L26 -44M17 -46L12 -54', 3, brown) + shape('M18 -22C28 -30 38 -26 40 -20C34 -12 26 -12 20 -14Z', ochre)) + shape('M0 -30C18 -30 24 -16 21 -2C18 14 12 30 0 32C-12 30 -18 14 -21 -2C-24 -16 -18 -30 0 -30Z', ochre) + patch('M0 4C10 4 13 14 10 22C7 30 3 31 0 31S-7 30 -10 22C-13 14 -10 4 0 4Z', cream) + eyes(-4, 12) + nose(20) + dot(0, -20, 2, cream) + dot(-7, -16, 1.6, cream) + dot(7, -16, 1.6, cream))],
  whale: ['鲸鱼', '大海 海洋', at(48, 58, shape('M-40 6C-40 -20 -8 -30 14 -16C26 -8 32 -8 38 -16C34 -26 38 -32 44 -34C46 -28 48 -26 54 -28C54 -20 50 -14 46 -12C46 12 26 28 -4 28C-28 28 -40 20 -40 6Z', blue) + patch('M-39 10C-20 18 10 16 26 14C18 24 8 27 -4 27C-26 27 -38 20 -39 10Z', white) + dot(-24, 0, 2.6, black) + ink('M-34 8Q-28 13 -22 10', 1.8) + ink('M-10 -27C-10 -38 -18 -42 -24 -38M-10 -27C-10 -38 -2 -42 4 -38', 2.6, sky))],
  owl: ['猫头鹰', '夜晚', at(50, 50, shape('M-26 -34L-14 -26H14L26 -34C34 -10 34 38 0 38S-34 -10 -26 -34Z', brown) + oval(0, 16, 18, 20, sand, { width: 0 }) + both(oval(13, -9, 12.4, 12.4, cream) + dot(12, -9, 6, black) + dot(14, -11, 1.8, white)) + shape('M-4 -2L0 7L4 -2Z', gold, 1.6) + ink('M-8 10l4 3l4 -3l4 3l4 -3M-10 19l5 3l5 -3l5 3l5 -3', 1.3) + both(ink('M8 38V43M12 37V42', 2, gold)))],
};

/**
 * Moves the faces from the origin to the middle of the sticker, which is 100 by 100 unless it says
 * otherwise. The keys and their order stay the same. The other animals must not pass through here,
 * since they would be moved twice, to about 100, 100, and stick out at the corner.
 */
const placed = Object.fromEntries(Object.entries(faces).map(([name, [title, words, drawn]]) => [name, [title, words, at(50, 50, drawn)]]));

/**
 * The key becomes the sticker's name, and with it part of its file name, so renaming a key also
 * gives the sticker a new file and a new id. The faces come first, in the order written above.
 * Keys must differ between the two groups: with a shared key, the second drawing would replace the
 * first. The category's own word is put in front of the others, so the cat gets 动物 猫咪 宠物.
 */
export const stickers = Object.entries({ ...placed, ...whole }).map(([name, [title, words, drawn]]) => ({
  name, title, words: `动物 ${words}`, drawing: cutOut(drawn),
}));
