/** Travel: luggage, sights, and postmarks of cities. */
import { around, at as onRing, circle } from '../elements/paths.mjs';
import { at, byHand, colour, cutOut, dot, hands, ink, letters, oval, patch, shape } from './hand.mjs';

/**
 * `colour.ink` is missing here because the imported function `ink` has that name; the drawings
 * write it in full.
 */
const { white, cream, sand, gold, sun, ochre, brown, coral, red, leaf, jade, mint, sky, blue, grey } = colour;

/**
 * `places` are the left edges of square windows that share one upper edge. In `train` the last one
 * starts at 90 and is 7 wide, so it ends at 97, just inside the body that ends at 98.
 */
const windows = (places, y, size = 5, fill = sky) => places.map((x) => shape(`M${x} ${y}h${size}v${size}h${-size}Z`, fill, 1.4)).join('');
/**
 * A roof centred on x 50, with `y` as the height of its eaves and `half` as their reach to each
 * side. The ridge lies `lift + 3` higher and has 0.36 of that reach. For y 25 and half 20 the
 * eaves run from 30 to 70, and the ridge from 42.8 to 57.2 at y 15.
 */
const roof = (y, half, lift = 7) => shape(`M${50 - half} ${y}C${50 - half * 0.6} ${y - 2} ${50 - half * 0.45} ${y - lift} ${50 - half * 0.36} ${y - lift - 3}H${50 + half * 0.36}C${50 + half * 0.45} ${y - lift} ${50 + half * 0.6} ${y - 2} ${50 + half} ${y}Z`, jade);

/**
 * Entries hold title, words and picture; later shapes cover earlier ones. In `pagoda` the storeys
 * are 16 apart but their walls only 13 high, and the next roof hides the gap. In `greatWall` the
 * two thin lines are the wall's path moved by 5 up and down, so all three have to change together.
 * `map` dashes its route by editing the first `<path` in the result of `ink`; if that text weren't
 * there, the line would stay solid. In `sea` the ring follows the clipped group, so its outer half
 * isn't cut off.
 */
const drawn = {
  plane: ['飞机', '出发', at(50, 50, shape('M-44 8L-34 4L-24 10L-2 2L-26 -24L-16 -27L18 -6L36 -13C44 -16 50 -12 48 -8C46 -4 42 -2 38 0L-20 23C-28 26 -34 24 -38 18Z', white) + shape('M-2 14L8 36L16 33L18 6Z', sky) + patch('M-36 20L40 -9L44 -4L-24 24C-30 26 -34 24 -36 20Z', coral) + dot(36, -9, 1.8) + dot(14, 0, 1.5) + dot(6, 3, 1.5) + dot(-2, 6, 1.5))],
  train: ['高铁', '火车 出发', shape('M4 66C12 42 32 32 54 32H98V74H12C6 74 3 70 4 66Z', white) + shape('M18 50C24 42 32 38 42 37L44 50Z', sky) + patch('M5 62H98V68H4Z', coral) + windows([54, 66, 78, 90], 41, 7) + ink('M2 82H98M14 82V88M30 82V88M46 82V88M62 82V88M78 82V88M94 82V88', 2) + dot(24, 77, 3.6) + dot(40, 77, 3.6) + dot(76, 77, 3.6)],
  boat: ['乌篷船', '江南 水乡', shape('M4 62C24 74 76 74 98 58C92 80 78 86 52 86S12 82 4 62Z', brown) + shape('M26 65C26 38 72 38 74 65C60 69 40 69 26 65Z', colour.ink) + ink('M36 44V66M48 41V68M60 43V67', 1.4, grey) + ink('M88 22L66 84', 3, ochre) + ink('M2 92q8 -6 16 0t16 0t16 0t16 0t16 0t14 0', 2.2, blue)],
  bicycle: ['自行车', '骑行', ink(circle(19, [22, 66]) + circle(19, [78, 66]), 3) + ink('M22 66L38 38H66L78 66M38 38L50 66H22M50 66L66 38L62 26H74', 3.4, coral) + ink('M32 34H44M50 66l5 6', 3.4) + shape('M66 30H84V42H68Z', sand, 1.8) + dot(72, 27, 3, coral) + dot(79, 27, 3, sun)],
  camper: ['露营车', '自驾 公路', shape('M6 34C6 26 12 24 18 24H76C84 24 90 36 94 52V74H6Z', cream) + patch('M7 52H94V73H7Z', mint) + ink('M6 52H94', 2) + shape('M14 32H32V46H14Z', sky, 1.8) + shape('M38 32H56V46H38Z', sky, 1.8) + shape('M64 32H76L84 46H64Z', sky, 1.8) + oval(26, 76, 9, 9, colour.ink) + oval(74, 76, 9, 9, colour.ink) + dot(26, 76, 3.6, white) + dot(74, 76, 3.6, white) + shape('M22 24V16H58V24Z', ochre, 1.8)],
  suitcase: ['行李箱', '出发 假期', ink('M38 28V10H62V28', 3.4) + shape('M20 28H80V86H20Z', coral) + ink('M34 28V86M50 28V86M66 28V86', 1.4) + dot(30, 91, 4) + dot(70, 91, 4) + at(42, 60, shape('M-14 -9H14V9H-14Z', white, 1.6) + letters('GO', 0, 4.6, 13, { font: hands.song, colour: colour.ink, weight: 700 }), { turn: -12 })],
  camera: ['相机', '摄影 拍照', shape('M8 32H30L36 20H64L70 32H92V82H8Z', colour.ink) + patch('M9 44H91V68H9Z', brown) + oval(50, 56, 20, 20, grey) + oval(50, 56, 13, 13, blue) + oval(45, 51, 4, 3, white, { width: 0 }) + shape('M74 36H86V42H74Z', sun, 1.2) + dot(18, 38, 2.6, red)],
  tent: ['帐篷', '露营 野外', shape('M50 20L94 84H6Z', gold) + shape('M50 20L66 84H34Z', brown) + shape('M50 22L40 84H30Z', cream, 1.6) + ink('M50 20L46 10M50 20L54 10', 2.4) + ink('M2 86H98', 2.6, jade) + at(84, 20, dot(0, 0, 5, sun))],
  map: ['地图', '路线', shape('M8 24L34 16L64 26L92 16V76L64 86L34 76L8 86Z', cream) + ink('M34 16V76M64 26V86', 1.4) + patch('M10 60C20 50 26 58 33 52V74L10 82ZM65 30C76 38 84 30 91 36V18L65 28Z', mint) + ink('M18 40C30 30 40 56 52 46S70 64 80 56', 2, coral).replace('<path', '<path stroke-dasharray="1 5"') + shape('M80 58C72 48 70 44 70 39A10 10 0 0 1 90 39C90 44 88 48 80 58Z', red, 1.8) + dot(80, 39, 3.4, white)],
  compass: ['指南针', '方向 探险', oval(50, 54, 38, 38, gold) + oval(50, 54, 30, 30, cream) + around(8, (angle) => { const [[a, b], [c, d]] = [onRing(angle, 27, [50, 54]), onRing(angle, 23, [50, 54])]; return ink(`M${a.toFixed(1)} ${b.toFixed(1)}L${c.toFixed(1)} ${d.toFixed(1)}`, 1.6); }).join('') + at(50, 54, shape('M0 -22L6 0H-6Z', red, 1.6) + shape('M0 22L6 0H-6Z', blue, 1.6), { turn: 32 }) + dot(50, 54, 2.6) + ink(circle(6, [50, 9]), 3, ochre)],
  pagoda: ['宝塔', '古塔 古建筑', ink('M50 2V16', 3, gold) + [[24, 20], [40, 25], [56, 30], [72, 35]].map(([y, half], row) => shape(`M${50 - half * 0.5} ${y}H${50 + half * 0.5}V${y + 13}H${50 - half * 0.5}Z`, sand) + patch(`M46 ${y + 4}h8v9h-8Z`, brown) + roof(y + 1, half) + (row ? ink(`M${50 - half * 0.3} ${y + 2}v10M${50 + half * 0.3} ${y + 2}v10`, 1.2) : '')).join('') + shape('M26 86H74V94H26Z', grey)],
  greatWall: ['长城', '北京', shape('M2 84C22 60 34 70 48 54S80 32 98 26V96H2Z', leaf) + ink('M2 72C22 50 34 60 48 44S78 24 98 18', 9, sand) + ink('M2 67C22 45 34 55 48 39S78 19 98 13M2 77C22 55 34 65 48 49S78 29 98 23', 1.8) + shape('M38 56V32H60V50Z', sand) + shape('M36 32V25H41V29H46V25H52V29H57V25H62V32Z', sand) + patch('M44 38h4v7h-4ZM52 37h4v7h-4Z', brown)],
  gate: ['江南', '白墙黛瓦 水乡', shape('M18 46H82V90H18Z', white) + shape('M10 48L24 32H76L90 48C70 44 30 44 10 48Z', colour.ink) + ink('M30 34L26 44M42 33L40 43M58 33L60 43M70 34L74 44', 1.2, grey) + shape('M40 90V68A10 10 0 0 1 60 68V90Z', brown) + shape('M25 58H34V68H25ZM66 58H75V68H66Z', sky, 1.6) + ink('M4 94H96', 2.6, blue) + ink('M88 90C92 70 86 54 92 36M92 44C98 52 98 58 96 64M89 56C84 62 82 66 82 72', 2, leaf)],
  bridge: ['石拱桥', '江南 断桥', shape('M2 74C24 36 76 36 98 74V80H78C74 52 26 52 22 80H2Z', grey) + ink('M8 66V56M22 52V42M36 45V34M50 42V31M64 45V34M78 52V42M92 66V56M4 60C26 24 74 24 96 60', 2.4) + ink('M6 88q7 -5 14 0t14 0t14 0t14 0t14 0t14 0M22 95q7 -5 14 0t14 0t14 0t14 0', 2, blue)],
  sea: ['海边', '大海 沙滩 夏天', `<clipPath id="porthole"><circle cx="50" cy="50" r="42"/></clipPath><g clip-path="url(#porthole)">${patch('M0 0H100V60H0Z', cream)}${dot(66, 40, 12, coral)}${patch('M0 46H100V76H0Z', blue)}${patch('M0 70C20 62 30 72 50 68S84 62 100 70V100H0Z', sand)}${ink('M10 54H30M44 58H64M72 52H90', 2, white)}${ink('M0 70C20 62 30 72 50 68S84 62 100 70', 3, white)}</g>` + ink(circle(42), 3) + ink('M34 84L30 46', 3, brown) + shape('M30 46C20 38 12 42 8 50C18 48 24 48 30 46C24 34 28 28 36 26C38 34 36 40 30 46C40 38 50 42 54 50C44 48 36 48 30 46Z', leaf, 1.8)],
  mountain: ['雪山', '西藏 高原', shape('M4 86L38 26L54 52L66 36L96 86Z', blue) + shape('M38 26L48 43L42 40L37 48L32 42L27 46ZM66 36L76 53L70 50L65 56L60 50L58 47Z', white, 1.6) + ink('M2 88H98', 2.6) + ink('M4 12C34 26 66 26 96 10', 1.6) + [[14, 17, coral], [30, 21, sun], [46, 23, white], [62, 22, leaf], [78, 18, sky]].map(([x, y, fill]) => shape(`M${x - 5} ${y}h10v9h-10Z`, fill, 1.3)).join('')],
};

/** A postmark as on a stamp. */
const postmark = (city, year) => byHand(
  ink(circle(40, [42, 50]) + circle(30, [42, 50]), 2, '#fff') +
    ink([30, 40, 50, 60, 70].map((y) => `M84 ${y}q7 -6 14 0t14 0t14 0`).join(''), 2, '#fff') +
    letters(city, 42, 59, 23, { font: hands.song, weight: 700 }) +
    ink('M17 36.5H67M16 65H68', 1.4, '#fff') +
    letters('中国', 42, 33, 8.5, { font: hands.song }) + letters(year, 42, 74, 8, { font: hands.song }) + letters('★', 42, 18.4, 6, { font: hands.song }),
  { reach: 1.2, size: 0.08 },
);

/**
 * The keys become part of the sticker names, the values are printed. A name of two characters at
 * size 23 is about 46 wide and fits the rules of the postmark, which are 50 long. Three characters
 * would take about 69, more than the inner ring's diameter of 60, so a longer name needs a smaller
 * size in `postmark`.
 */
const cities = { beijing: '北京', shanghai: '上海', xian: '西安', chengdu: '成都', hangzhou: '杭州', suzhou: '苏州', guangzhou: '广州', lhasa: '拉萨' };

/**
 * The pictures keep their own colours and go through `cutOut`. The postmarks are drawn in white
 * and marked for tinting instead, and they skip that step. They need a width of 130 because the
 * waves of the cancellation start at x 84 and run for three arcs of 14, to 126. The prefix keeps
 * the city keys apart from the keys of the pictures. The second argument of `postmark` is printed
 * as it is in small type below the city, so any short text will do there.
 */
export const stickers = [
  ...Object.entries(drawn).map(([name, [title, words, picture]]) => ({ name, title, words: `旅行 ${words}`, drawing: cutOut(picture) })),
  ...Object.entries(cities).map(([name, city]) => ({
    name: `postmark-${name}`, title: `${city}邮戳`, words: '旅行 邮戳 城市 打卡', tint: true, width: 130, drawing: postmark(city, 'POST'),
  })),
];
