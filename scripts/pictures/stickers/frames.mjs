/**
 * Frames for pictures and text. They are white, so that they can be tinted; stamps and cards have a paper background.
 */
import { box, circle, petals, without } from '../elements/paths.mjs';
import { at, byHand, colour, dot, hands, ink, letters, patch } from './hand.mjs';

const white = '#fff';
/**
 * Lines here are 1.8 wide by default, slightly thinner than those of ink.
 */
const line = (path, width = 1.8) => ink(path, width, white);
/**
 * The path is filled by the even-odd rule of patch, so a second outline inside the first becomes a
 * hole. The windows of the stamps, polaroids and films are made this way, which is why both
 * outlines must be in the same path.
 */
const fill = (path) => patch(path, white);
/**
 * This is the size of the plain portrait frames. Some of their lines have fixed coordinates that
 * fit only 100 by 130, so a change here needs changes there too.
 */
const [w, h] = [100, 130];
const middle = [w / 2, h / 2];
/**
 * Takes a drawing of the top left corner and adds three mirrored copies. With width 100, a point
 * at x 3 appears again at 97. Frames of another size have to pass it, as the recording frame does,
 * or the copies land in the wrong place.
 */
const cornered = (drawn, [width, height] = [w, h]) =>
  drawn + `<g transform="translate(${width}) scale(-1 1)">${drawn}</g><g transform="translate(0 ${height}) scale(1 -1)">${drawn}</g><g transform="translate(${width} ${height}) scale(-1 -1)">${drawn}</g>`;

/** The perforated edge of a stamp, with as many half circles as fit. */
function perforated(width, height, step = 8, radius = 2.5) {
  // A half circle that spans twice the radius along the edge. The sweep flag 0 makes it dip into
  // the stamp, but only while the outline runs clockwise.
  const bite = (dx, dy) => `a${radius} ${radius} 0 0 0 ${dx * 2 * radius} ${dy * 2 * radius}`;
  // Half a gap stands at both ends and a full gap between the bites, so the corners look alike.
  // For 96 units with step 8 that is 12 bites of 5, 11 gaps of 3 and two halves of 1.5, which add
  // up to 96. The side must be a multiple of the step: a fraction of a bite is dropped, and the
  // edge would end short of the corner.
  const edge = (long, dx, dy) => `l${dx * (step - 2 * radius) / 2} ${dy * (step - 2 * radius) / 2}${Array.from({ length: long / step }, (_, index) => (index ? `l${dx * (step - 2 * radius)} ${dy * (step - 2 * radius)}` : '') + bite(dx, dy)).join('')}l${dx * (step - 2 * radius) / 2} ${dy * (step - 2 * radius) / 2}`;
  // The edges are relative and each starts where the previous one ended: right, down, left, up.
  return `M0 0${edge(width, 1, 0)}${edge(height, 0, 1)}${edge(width, -1, 0)}${edge(height, 0, -1)}Z`;
}
const stamp = (width, height, inset, more = '') => fill(perforated(width, height) + box(inset, inset, width - 2 * inset, height - 2 * inset)) + more;

/**
 * The outer lines stop at 40, where the straight sides of the plum frame continue: from 40 to 60
 * across and from 40 to 90 down.
 */
const plumCorner = line('M4 40V4H40M10 32V10H32', 1.8) + at(12, 12, fill(petals(5, 5, 4.2, { centre: [0, 0] }) + circle(1.6, [0, 0])), { size: 1.1 });
/**
 * The arms end at 44, so the frame's connecting lines run to 56 and 86 and have the same width of
 * 1.8.
 */
const cloudCorner = line('M4 44V18C4 8 16 6 18 14C19 20 12 21 12 17M44 4H18M10 44V28M44 10H28', 1.8);
/**
 * The upper arm reaches 50 and meets its mirrored copy in the middle; only the sides and the inner
 * line need connecting pieces.
 */
const meanderCorner = line('M4 50V4H50M12 42V12H42M12 28H28V12M20 20H28V28H20Z', 1.8);

/**
 * The items are title, words, width, height, drawing and tint. Frames with colours of their own
 * set tint to false. For dashes, replace changes just the first path tag in the text, so it is
 * applied to a single line before anything else is added.
 */
const frames = {
  stamp: ['邮票', '邮票 相框', 96, 128, stamp(96, 128, 9)],
  stampWide: ['横邮票', '邮票 相框', 128, 96, stamp(128, 96, 9)],
  stampSquare: ['方邮票', '邮票 相框', 104, 104, stamp(104, 104, 9)],
  stampChina: ['中国邮票', '邮票 相框', 96, 128, without(letters('中国 CHINA', 48, 122, 6.6, { font: hands.song, weight: 700 }), fill(perforated(96, 128) + box(8, 8, 80, 106)))],
  stampRed: ['红邮票', '邮票 相框', 96, 128, patch(perforated(96, 128) + box(9, 9, 78, 110), colour.paper) + ink(box(11.5, 11.5, 73, 105), 2, colour.red), false],
  polaroid: ['拍立得', '相框 白边', 100, 120, fill(box(0, 0, 100, 120, 1.5) + box(7, 7, 86, 86)) ],
  polaroidWords: ['拍立得·今日', '相框 白边', 100, 120, patch(box(0, 0, 100, 120, 1.5) + box(7, 7, 86, 86), colour.paper) + letters('好天气　好心情', 50, 111, 12, { font: hands.running, colour: colour.ink }), false],
  film: ['胶片', '相框 电影', 150, 100, fill(box(0, 0, 150, 100, 2) + box(14, 16, 122, 68, 3) + Array.from({ length: 12 }, (_, index) => box(4 + index * 12.2, 4, 7, 7, 1.4) + box(4 + index * 12.2, 89, 7, 7, 1.4)).join(''))],
  filmStrip: ['三格胶片', '相框 电影', 60, 150, fill(box(0, 0, 60, 150) + [4, 52, 100].map((y) => box(11, y, 38, 44, 2)).join('') + Array.from({ length: 15 }, (_, index) => box(3, 3 + index * 9.8, 5, 5.6, 1) + box(52, 3 + index * 9.8, 5, 5.6, 1)).join(''))],
  thin: ['细线框', '边框 简约', w, h, line(box(2, 2, w - 4, h - 4), 0.9)],
  double: ['双线框', '边框 简约', w, h, line(box(2, 2, w - 4, h - 4), 2) + line(box(6, 6, w - 12, h - 12), 0.7)],
  drawn: ['手绘框', '边框 手绘', w, h, byHand(line('M4 6C36 3 66 7 97 3C95 40 98 90 96 127C66 125 34 128 3 125C6 88 2 44 5 2M2 10C40 8 70 10 99 8', 1.7), { reach: 2.4 })],
  dashed: ['缝线框', '边框 手账', w, h, line(box(3, 3, w - 6, h - 6, 8), 1.6).replace('<path', '<path stroke-dasharray="6 4.4"')],
  corners: ['取景框', '边框 相机', w, h, cornered(line('M3 24V3H24', 2.4)) + line(`M${middle[0] - 5} ${middle[1]}h10M${middle[0]} ${middle[1] - 5}v10`, 1)],
  recording: ['录像框', '边框 相机 REC', 140, 100, cornered(line('M3 20V3H20', 2), [140, 100]) + dot(15, 15, 3.4, white) + letters('REC', 21, 18.6, 10, { font: hands.song, anchor: 'start', weight: 700 }) + line(box(112, 11, 16, 8, 1), 1.2) + fill(box(114, 13, 9, 4) + box(129, 13.4, 1.8, 3.2)) + letters('00:08:26', 70, 93, 8, { font: hands.song }), true],
  plum: ['梅花角框', '边框 国风', w, h, cornered(plumCorner) + line(`M40 4H60M40 ${h - 4}H60M4 40V90M96 40V90`, 0.9)],
  cloud: ['云角框', '边框 国风', w, h, cornered(cloudCorner) + line(`M44 4H56M44 ${h - 4}H56M4 44V86M96 44V86`, 1.8)],
  meander: ['回纹框', '边框 国风', w, h, cornered(meanderCorner) + line(`M4 50V80M96 50V80M12 42V88M88 42V88M42 12H58M42 118H58`, 1.8)],
  scroll: ['卷轴', '边框 国风 画', 150, 100, [7, 143].map((x) => fill(box(x - 4, 6, 8, 88, 2) + box(x - 2.4, 0, 4.8, 6, 1.4) + box(x - 2.4, 94, 4.8, 6, 1.4))).join('') + line('M11 12H139M11 88H139', 2) + line('M17 18H133V82H17Z', 0.8)],
  moonGate: ['月洞门', '圆窗 国风 边框', 110, 110, line(circle(51, [55, 55]), 3.4) + line(circle(46, [55, 55]), 1) + line('M26 94L20 106H90L84 94', 2.4)],
  begonia: ['海棠窗', '花窗 国风 边框', 100, 100, line(petals(4, 22, 26), 3.2) + line(petals(4, 22, 22), 1)],
  fan: ['扇面', '扇子 国风 边框', 150, 100, line('M3 45A100 100 0 0 1 147 45L108 92A48 48 0 0 0 42 92Z', 2.6) + line('M9 46.5A94 94 0 0 1 141 46.5L106.6 87.5A52 52 0 0 0 43.4 87.5Z', 0.9)],
  ticket: ['票根', '电影票 车票 边框', 160, 76, without(line('M122 8V68', 1.6).replace('<path', '<path stroke-dasharray="4 4"') + letters('ADMIT ONE', 0, 0, 9, { font: hands.song, weight: 700 }).replace('<text', '<text transform="translate(134 38) rotate(90)"'), fill('M6 0H154V8A5 5 0 0 0 154 18V58A5 5 0 0 0 154 68V76H6V68A5 5 0 0 0 6 58V18A5 5 0 0 0 6 8ZM14 10H112V66H14Z'))],
  note: ['信笺', '便签 纸', 100, 120, patch('M2 4L98 2L96 118L4 116Z', colour.paper) + [24, 38, 52, 66, 80, 94].map((y) => ink(`M12 ${y}H88`, 0.7, colour.coral)).join('') + letters('见 字 如 面', 50, 17, 8, { font: hands.brush, colour: colour.red }), false],
};

/**
 * A missing sixth item means that the frame can be tinted. The drawings are used as they are,
 * without cutOut, because a paper edge would put a second colour around the white.
 */
export const stickers = Object.entries(frames).map(([name, [title, words, width, height, drawing, tint = true]]) => ({
  name, title, words: `相框 边框 ${words}`, tint, width, height, drawing,
}));
