/** Backgrounds for text: traditional Chinese colours, posters in the style of the 1930s, and faces. */
import { around, at as onRing } from '../elements/paths.mjs';
import { mountains, paper, wash } from '../ink.mjs';
import { drawn, ground, put } from './scene.mjs';

/**
 * The height of the colours and posters, and the default in `entry`. The faces use 900 instead and
 * have to pass it both to `ground` and to `entry`.
 */
const height = 1200;

/** Traditional colours with their names, from pale to deep. */
const colours = {
  'moon-white': ['月白', '#d6ecf0'], 'ivory': ['牙色', '#eedeb0'], 'lotus': ['藕荷', '#e4c6d0'], 'autumn': ['秋香', '#d9b611'],
  'smoke-tree': ['黄栌', '#e29c45'], 'bamboo': ['竹青', '#789262'], 'azurite': ['石青', '#1685a9'], 'black-green': ['黛绿', '#426666'],
  'rouge': ['胭脂', '#9d2933'], 'scarlet': ['绯红', '#c83c23'], 'indigo': ['靛蓝', '#065279'], 'sandalwood': ['紫檀', '#4c221b'],
};

/** Dyed paper with a soft highlight and distant hills at the bottom. */
const dyed = (tone, seed) =>
  ground(height, tone) + wash(300, 260, 900, 800, '#ffffff', 0.22) + wash(800, 1200, 800, 600, '#000000', 0.16)
  + mountains({ seed, y: 1010, width: 900, height: 150, strength: 0.2, peaks: 3 })
  + mountains({ seed: seed + 40, y: 1080, width: 900, height: 110, strength: 0.26, peaks: 2 });

/**
 * Sixteen wedges of 10 degrees, 22.5 degrees apart, leave 12.5 degrees of sky between two rays.
 * The radius of 1500 exceeds the distance to the farthest corner of the sheet, about 754 from
 * (450, 520), so the outer ends stay hidden behind the clip path.
 */
const rays = (x, y, tone) =>
  around(16, (angle) => {
    // Turns the two edges of a wedge, 5 degrees to either side of its angle, into rounded "x y"
    // pairs that can go straight into the path.
    const [left, right] = [angle - 5, angle + 5].map((side) => onRing(side, 1500, [x, y]).map(Math.round).join(' '));
    return `<path d="M${x} ${y}L${left}L${right}Z" fill="${tone}" opacity=".55"/>`;
  }).join('');

/** A poster: a sun with rays, a subject in front of it, an empty area for a title, and a border. */
const poster = (sky, light, foot, subject, size) =>
  `<rect width="900" height="${height}" fill="${paper}"/>
   <clipPath id="sheet"><rect x="44" y="44" width="812" height="1112" rx="18"/></clipPath>
   <g clip-path="url(#sheet)">${ground(height, sky)}${rays(450, 520, light)}
     <circle cx="450" cy="520" r="250" fill="${light}"/>${put(drawn(subject), 450, 530, size)}
     <rect y="880" width="900" height="320" fill="${foot}"/><path d="M0 880H900M0 896H900" stroke="${paper}" stroke-width="5"/></g>
   <rect x="62" y="62" width="776" height="1076" rx="12" fill="none" stroke="${paper}" stroke-width="5"/>
   ${[[92, 926], [808, 926], [92, 1108], [808, 1108]].map(([x, y]) => `<circle cx="${x}" cy="${y}" r="9" fill="${light}"/>`).join('')}
   ${wash(450, 600, 760, 900, '#7d5138', 0.12)}`;

/**
 * The arguments are sky, light, foot, subject and size. A subject must be a known sticker, written
 * as category-name, otherwise `drawn` throws while this module loads. The foot is painted after
 * the subject: at size 600 the subject's box ends at 530 + 300 = 830, and from a size above 700 it
 * would run behind the foot at 880.
 */
const posters = {
  'crane': ['松鹤延年', poster('#2f5f66', '#e9c877', '#a63a2c', 'animal-crane', 560)],
  'pagoda': ['古塔新晴', poster('#c9573f', '#f3d58b', '#23424a', 'travel-pagoda', 560)],
  'bicycle': ['旧日单车', poster('#355d7a', '#f0cf88', '#8f3326', 'travel-bicycle', 600)],
  'peony': ['花开富贵', poster('#40685a', '#f2d9a3', '#9d2933', 'flower-peony', 600)],
  'koi': ['年年有余', poster('#9d2933', '#f0c665', '#1f4650', 'animal-koi', 580)],
  'tea': ['一壶好茶', poster('#7a5a36', '#f1dcae', '#2f4d3e', 'food-teapot', 560)],
  'boat': ['渔舟唱晚', poster('#27314f', '#e9a94f', '#8c2f26', 'travel-boat', 600)],
};

/** Large faces with space for a joke below them. */
const faces = {
  'laugh': ['笑出声', '#fdf3cf', 'face-laugh'], 'tear': ['笑哭', '#e6f0f2', 'face-tear'], 'blank': ['无语', '#f1ece2', 'face-blank'],
  'side': ['斜眼看你', '#f8e3da', 'face-side'], 'cool': ['稳住', '#dfe9dc', 'face-cool'], 'thinking': ['让我想想', '#f6ecd0', 'face-thinking'],
  'cat': ['猫不想说话', '#f6e2c5', 'animal-cat'], 'dog': ['狗子震惊', '#dcebf0', 'animal-dog'], 'panda': ['熊猫人', '#ffffff', 'animal-panda'],
  'frog': ['孤寡孤寡', '#e3efd6', 'animal-frog'],
};

/**
 * The size is the picture's height in the output and has to match the height that the drawing
 * itself fills.
 */
const entry = (file, title, category, shows, drawing, size = height) => ({ file: `${file}.jpg`, title, category, shows, height: size, drawing });

/**
 * A colour's position in the table sets its seeds: the twelve colours use 3 to 14 for the far
 * hills and 43 to 54 for the near ones. Inserting a colour therefore changes the hills of all that
 * follow it. A face of 560 centred on y = 370 covers 90 to 650, which leaves 250 units below for
 * text.
 */
export const grounds = [
  ...Object.entries(colours).map(([name, [title, tone]], index) =>
    entry(`colour-${name}`, title, '中国色', ['纯色', '背景', '传统色'], dyed(tone, 3 + index))),
  ...Object.entries(posters).map(([name, [title, drawing]]) => entry(`poster-${name}`, title, '老海报', ['复古', '海报', '背景'], drawing)),
  ...Object.entries(faces).map(([name, [title, tone, face]]) =>
    entry(`face-${name}`, title, '表情包', ['表情', '搞笑', '背景'], ground(900, tone) + put(drawn(face), 450, 370, 560), 900)),
];

