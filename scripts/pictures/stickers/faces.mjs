/** Faces for every mood. */
import { around } from '../elements/paths.mjs';
import { at, colour, cutOut, dot, ink, oval, patch, shape } from './hand.mjs';

/**
 * The palette's ink is renamed because the imported function for strokes has that name.
 */
const { white, sun, gold, coral, blush, red, sky, blue, leaf, ink: black } = colour;
const both = (drawn) => drawn + at(0, 0, drawn, { flip: true });
/**
 * Centred on the origin with a radius of 42. After the move by 50 at the end, it reaches from 8 to
 * 92.
 */
const head = (fill = sun) => oval(0, 0, 42, 42, fill, { width: 2.4 });
const cheeks = both(oval(25, 9, 6, 4, coral, { width: 0 }));

/**
 * Finished drawings that go on top of a head. Most are one eye and its mirror image, but the last
 * two are not symmetrical. The wink has one open and one closed eye. The sideways pupils are both
 * shifted by 3.6 in the same direction, to -11.4 and 18.6; mirrored, they would look away from
 * each other.
 */
const eyes = {
  open: both(dot(15, -6, 4, black) + dot(16.4, -7.6, 1.3, white)),
  happy: both(ink('M8 -4Q15 -13 22 -4', 3.2)),
  closed: both(ink('M8 -7Q15 0 22 -7', 3.2)),
  flat: both(ink('M9 -6H21', 3.2)),
  wide: both(oval(15, -7, 8.4, 9.4, white) + dot(15, -6, 3.6, black)),
  hearts: both(at(16, -8, patch('M0 9C-12 1 -11 -8 -5.4 -8C-2.4 -8 -0.6 -6.4 0 -4C0.6 -6.4 2.4 -8 5.4 -8C11 -8 12 1 0 9Z', red))),
  stars: both(at(16, -8, patch('M0 -10L2.9 -3.6L9.6 -3L4.6 1.4L6.2 8.2L0 4.6L-6.2 8.2L-4.6 1.4L-9.6 -3L-2.9 -3.6Z', gold) + ink('M0 -10L2.9 -3.6L9.6 -3L4.6 1.4L6.2 8.2L0 4.6L-6.2 8.2L-4.6 1.4L-9.6 -3L-2.9 -3.6Z', 1.2))),
  cross: both(ink('M10 -12L20 -2M20 -12L10 -2', 3)),
  squeezed: both(ink('M22 -12L11 -6L22 0', 3)),
  wink: dot(-15, -6, 4, black) + dot(-13.6, -7.6, 1.3, white) + ink('M8 -4Q15 -12 22 -4', 3.2),
  sideways: [-15, 15].map((x) => oval(x, -7, 7.4, 7.4, white, { width: 1.8 }) + dot(x + 3.6, -7, 3.2, black)).join(''),
};
/**
 * All are centred on x = 0, below the eyes. In the wavy one, each t reflects the previous control
 * point, so the three pieces of 8.6 go up, down and up again, from -13 to 12.8.
 */
const mouths = {
  smile: ink('M-10 10Q0 22 10 10', 3),
  laugh: shape('M-17 8H17C16 28 -16 28 -17 8Z', '#7a2f28', 2.2) + patch('M-9 21C-5 15 5 15 9 21C5 25 -5 25 -9 21Z', coral),
  small: ink('M-4 14Q0 18 4 14', 3),
  sad: ink('M-10 20Q0 8 10 20', 3),
  flat: ink('M-9 15H9', 3),
  round: oval(0, 16, 5.4, 7, '#7a2f28', { width: 2 }),
  cat: ink('M-9 11Q-4.5 18 0 11Q4.5 18 9 11', 3),
  wavy: ink('M-13 15q4.3 -6 8.6 0t8.6 0t8.6 0', 3),
  tongue: ink('M-12 10H12', 3) + shape('M-2 11H10C11 26 -3 26 -2 11Z', coral, 2),
  kiss: ink('M-3 8C6 9 6 14 -1 15C6 16 6 21 -3 22', 2.8),
};
const tears = both(shape('M16 2C22 10 22 16 16 17C10 16 10 10 16 2Z', sky, 1.4));
/**
 * The turn moves the inner end down and the outer end up by the same amount. With 4, they lie at
 * -13 and -21, which looks angry; with -3, at -20 and -14, which looks sad.
 */
const brows = (turn) => both(ink(`M8 ${-17 + turn}L22 ${-17 - turn}`, 3));

/**
 * Title, further words and drawing, with the head first because later parts cover it. Some parts
 * reach outside the box: the letters of the sleepy face go up to 54, -56, which becomes 104, -6
 * after the move and still fits into the margin that draw.mjs adds. The party face is reduced to
 * 0.82 to make room for its hat and confetti, whose pieces are red where the angle is divisible by
 * 120.
 */
const faces = {
  smile: ['微笑', '开心', head() + eyes.open + mouths.smile + cheeks],
  laugh: ['大笑', '开心 哈哈', head() + eyes.happy + mouths.laugh],
  love: ['喜欢', '爱心 花痴', head() + eyes.hearts + mouths.laugh],
  star: ['期待', '星星眼', head() + eyes.stars + mouths.laugh],
  wink: ['眨眼', '调皮', head() + eyes.wink + mouths.smile + cheeks],
  shy: ['害羞', '脸红', head(blush) + eyes.closed + mouths.small + both(ink('M20 6l-3 6M26 6l-3 6M32 6l-3 6', 1.8, red))],
  cat: ['得意', '猫嘴', head() + eyes.happy + mouths.cat + cheeks],
  tongue: ['吐舌', '调皮', head() + eyes.squeezed + mouths.tongue],
  kiss: ['亲亲', '爱心', head() + eyes.wink + mouths.kiss + at(32, 18, patch('M0 9C-12 1 -11 -8 -5.4 -8C-2.4 -8 -0.6 -6.4 0 -4C0.6 -6.4 2.4 -8 5.4 -8C11 -8 12 1 0 9Z', red), { turn: 14 })],
  cool: ['酷', '墨镜', head() + shape('M-34 -14H34L31 0C29 8 12 8 9 0L6 -7H-6L-9 0C-12 8 -29 8 -31 0Z', black) + ink('M-26 -9l6 8M14 -9l6 8', 2, white) + mouths.smile],
  sleepy: ['困了', '睡觉 晚安', head() + eyes.closed + mouths.round + ink('M30 -44H42L30 -30H42M46 -56H54L46 -47H54', 2.6, blue)],
  calm: ['平静', '淡定', head() + eyes.closed + mouths.small + cheeks],
  blank: ['无语', '无奈', head() + eyes.flat + mouths.flat],
  side: ['斜眼', '怀疑', head() + eyes.sideways + mouths.flat],
  surprised: ['惊讶', '哇', head() + eyes.wide + mouths.round],
  dizzy: ['晕了', '累', head() + eyes.cross + mouths.wavy],
  sad: ['难过', '伤心', head() + eyes.open + brows(-3) + mouths.sad],
  cry: ['大哭', '流泪 伤心', head() + eyes.closed + both(patch('M10 0H20V30C16 35 12 36 10 36Z', sky)) + shape('M-10 20C-8 10 8 10 10 20Z', '#7a2f28', 2)],
  tear: ['感动', '流泪', head() + eyes.happy + tears + mouths.smile],
  angry: ['生气', '哼', head(coral) + eyes.open + brows(4) + mouths.sad],
  sweat: ['尴尬', '流汗', head() + eyes.open + mouths.wavy + shape('M32 -34C40 -24 40 -16 33 -15C26 -16 25 -24 32 -34Z', sky, 1.8)],
  sick: ['不舒服', '生病', head('#c9d48f') + eyes.flat + brows(-3) + mouths.wavy],
  party: ['庆祝', '生日 派对', at(0, 8, head() + eyes.happy + mouths.laugh + at(4, -40, shape('M-15 6L0 -30L17 4C8 10 -6 11 -15 6Z', coral) + ink('M-9 -8L8 -14M-12 1L13 -5', 2.4, white) + dot(0, -30, 4.4, gold), { turn: 10 }) + around(6, (turn) => at(0, 0, `<rect x="-1.6" y="-58" width="3.4" height="6" fill="${turn % 120 ? leaf : red}"/>`, { turn: turn + 40 })).join(''), { size: 0.82 })],
  thinking: ['思考', '想一想', head() + eyes.open + ink('M8 -17Q15 -22 23 -17M-22 -15L-9 -18', 3) + ink('M-6 16L8 13', 3) + shape('M-6 40C-16 38 -18 28 -12 26L4 24C10 23 11 29 5 30L-2 31C10 32 6 42 -6 40Z', gold, 2)],
};

/**
 * Moves each face to the middle of the sticker. The key becomes the name, so smile ends up in
 * face-smile.png.
 */
export const stickers = Object.entries(faces).map(([name, [title, words, drawn]]) => ({ name, title, words: `表情 ${words}`, drawing: cutOut(at(50, 50, drawn)) }));
