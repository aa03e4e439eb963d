/** Illustrated wallpapers for phones: cats, dogs, cars, watches and cartoon animals. */
import { colour } from '../stickers/hand.mjs';
import { drawn, ground, hill, moon, put, rain, scatter, sitting, snow, stars, strew } from './scene.mjs';
import { watches } from './watches.mjs';

/**
 * Also the height that the entries report at the end, from which the script takes the size of the
 * output. The helpers below use it to fill the picture down to its bottom edge.
 */
const height = 1600;

/**
 * The fur colour is used twice: for the body that `sitting` draws, and in place of gold in the
 * head's sticker. Passing it to just one of them would give a head and a body that don't match.
 * The stripes replace ochre in the head.
 */
const cat = (fur = colour.gold, stripes = colour.ochre) =>
  sitting('animal-cat', fur, colour.cream, { gold: fur, ochre: stripes });
const grey = () => cat('#9aa0a6', '#6f757c');
const black = () => cat('#4a4a52', '#34343b');
const white = () => cat('#fffaf2', '#e6d8c4');
/**
 * Just the brown parts of the head's sticker change. The body stays cream, so dogs of different
 * colours differ in the head alone.
 */
const dog = (ears = colour.brown) => sitting('animal-dog', colour.cream, colour.white, { brown: ears });

/**
 * Each tile is an open curve 96 units wide that sags by 31, half of its control point's 62.
 * `scatter` fills whole rows, so it can draw more than asked: for y = 1180 it makes 13 columns and
 * 6 rows, 78 tiles instead of 70. Tiles start 20 units below the edge of the roof.
 */
const tiles = (y, tone, line) =>
  `<rect y="${y}" width="900" height="${height - y}" fill="${tone}"/>` +
  scatter(70, (x, tileY) => `<path d="M${x - 48} ${tileY}q48 62 96 0" fill="none" stroke="${line}" stroke-width="7" stroke-linecap="round"/>`, { top: y + 20, bottom: height });

/**
 * A solid ledge of 34 units, and below it the same colour at 55% opacity, through which the hill
 * painted earlier still shows. The lower rectangle is taller than the space left, and the edge of
 * the picture cuts it off.
 */
const sill = (y, tone) => `<rect y="${y}" width="900" height="34" fill="${tone}"/><rect y="${y + 34}" width="900" height="${height}" fill="${tone}" opacity=".55"/>`;

/**
 * The road is 190 units high, with dashes about halfway down. They start at 40 and repeat every
 * 190 units, so the fifth covers 800 to 896 and still ends inside the width of 900.
 */
const road = (y) =>
  `<path d="M0 ${y}H900V${y + 190}H0Z" fill="#4b4f57"/>` +
  [0, 1, 2, 3, 4].map((index) => `<path d="M${40 + index * 190} ${y + 96}h96" stroke="#f4e3b0" stroke-width="12"/>`).join('');

/**
 * At y = 1170 and size 420 the drawing's box ends at 1380, inside a road that covers 1210 to 1400.
 * The two numbers belong together: move the road and the camper has to follow. Without tones it
 * keeps the sticker's own colours.
 */
const camper = (y, tones, size = 420) => put(drawn('travel-camper', tones), 450, y, size);

/**
 * A scene is a string of layers from back to front, so the order of the terms decides what covers
 * what. `put` takes the centre, and the feet are half the size lower: the cat at the window ends
 * at 1035 + 220 = 1255 and the tulip at 1120 + 135 = 1255, both a little below the top of the sill
 * at 1240.
 */
const cats = {
  'roof': ['屋顶上的月亮', ground(height, '#1f2a4d', '#41507f', '#8b86a8') + stars() + moon(620, 470, 150) + tiles(1180, '#3a4159', '#2b3145') + put(black(), 330, 1010, 400)],
  'window': ['晒太阳', ground(height, '#f7d9a8', '#f6e7c8') + moon(200, 360, 110, '#fff6dc') + hill(980, '#b9cfa2', { seed: 3 }) + sill(1240, '#c98f63') + put(drawn('flower-tulip'), 700, 1120, 270) + put(cat(), 360, 1035, 440)],
  'rain': ['听雨的猫', ground(height, '#6f8793', '#a9bcc0') + rain() + hill(1250, '#5d7468', { seed: 8 }) + put(grey(), 450, 1080, 420) + put(drawn('sky-umbrella'), 590, 850, 640, { turn: 6 })],
  'petals': ['落了一身花', ground(height, '#f9dfe0', '#f3c3c6') + hill(1240, '#e9a9ae', { seed: 5 }) + put(white(), 450, 1060, 460) + strew('flower-cherry', 16, 120, { seed: 21, bottom: 800 })],
  'fish': ['梦见小鱼', ground(height, '#17364a', '#2f6d7d') + strew('animal-goldfish', 9, 170, { seed: 4, top: 120, bottom: 860 }) + hill(1260, '#143042', { seed: 2 }) + put(cat(), 450, 1090, 430)],
  'friends': ['排排坐', ground(height, '#cfe3d4', '#f3ecd2') + moon(680, 340, 90, '#f7d35e') + hill(1150, '#8fb285', { seed: 6 }) + put(grey(), 180, 1100, 300) + put(cat(), 450, 1100, 330) + put(white(), 720, 1100, 300)],
};

/**
 * In the snow scene the flakes come last and fall in front of the dog. At the beach the sun
 * reaches down to 760 + 130 = 890, and the sea, painted after it from 860, covers its lowest 30
 * units. The last hill then hides the lower edge of the sea.
 */
const dogs = {
  'meadow': ['追蝴蝶', ground(height, '#a9d3e0', '#f3ecd2') + hill(1060, '#a7c58c', { seed: 4 }) + hill(1220, '#7c9a5b', { seed: 9 }) + put(drawn('animal-butterfly'), 650, 660, 190, { turn: 16 }) + put(dog(), 400, 1080, 440)],
  'snow': ['第一场雪', ground(height, '#7f95ae', '#c9d6e0') + hill(1130, '#eef3f6', { seed: 4 }) + put(drawn('sky-snowman'), 660, 1000, 380) + put(dog('#c4803f'), 290, 1100, 380) + snow()],
  'beach': ['去看海', ground(height, '#f6b38a', '#f9dcae') + moon(450, 760, 130, '#fff0c0') + `<rect y="860" width="900" height="340" fill="#4f8797"/>` + hill(1180, '#e9cf9f', { seed: 12, lift: 40 }) + put(dog(), 450, 1110, 420)],
  'camp': ['露营', ground(height, '#1d2746', '#4b4f7d') + stars(1000) + hill(1080, '#2c3a4c', { seed: 10 }) + hill(1240, '#22303c', { seed: 3 }) + put(drawn('travel-tent'), 600, 1010, 480) + put(dog(), 260, 1140, 330)],
  'sunflower': ['比花还高兴', ground(height, '#f7d98b', '#f8ecc9') + hill(1200, '#9bb36b', { seed: 7 }) + put(drawn('flower-sunflower'), 190, 990, 480) + put(drawn('flower-sunflower'), 740, 1010, 420, { flip: true }) + put(dog('#7d5138'), 450, 1120, 420)],
};

/**
 * All scenes share the road at 1210 and the camper at 1170, and vary in the background and in the
 * colour that replaces mint. The road comes before the camper, which would otherwise disappear
 * behind it.
 */
const cars = {
  'mountain': ['翻过这座山', ground(height, '#86b6c4', '#f0e6cc') + put(drawn('travel-mountain'), 450, 900, 900) + hill(1120, '#8fae76', { seed: 4 }) + road(1210) + camper(1170)],
  'desert': ['沿着落日开', ground(height, '#b4574b', '#f0a868', '#f6d9a0') + moon(450, 800, 170, '#ffe9ae') + hill(1010, '#cf8a54', { seed: 13 }) + hill(1130, '#b06f42', { seed: 5 }) + road(1210) + camper(1170, { mint: '#e37a62' })],
  'coast': ['海边公路', ground(height, '#a7d7e2', '#e6f2ea') + moon(700, 420, 80, '#fff3bf') + `<rect y="900" width="900" height="320" fill="#3f8ca0"/>` + put(drawn('travel-boat'), 240, 930, 200) + road(1210) + camper(1170, { mint: '#f7d35e' })],
  'night': ['星空下', ground(height, '#141b36', '#38406e') + stars(1050) + put(drawn('sky-shootingStar'), 640, 420, 230) + hill(1110, '#1c2438', { seed: 6 }) + road(1210) + camper(1170, { mint: '#55798c' })],
  'snow': ['开往雪国', ground(height, '#8ea4ba', '#dbe5ea') + hill(980, '#f4f7f8', { seed: 3, lift: 160 }) + hill(1130, '#e3ebef', { seed: 8 }) + road(1210) + camper(1170, { mint: '#c53127' }) + snow()],
};

/**
 * The order differs on purpose between scenes: the deer stands in front of the snow, and the fox
 * behind the second hill. The bamboo makes four columns of three, with every other column raised
 * by 60 units and the remaining ones mirrored; flatMap flattens them so that join adds no commas.
 * The rabbit's clouds take the default tone of the moon.
 */
const cartoons = {
  'whale': ['会飞的鲸', ground(height, '#1b2450', '#5a5f9e', '#d9a7b0') + stars(1100) + moon(220, 330, 80) + put(drawn('animal-whale'), 470, 780, 640, { turn: -10 }) + put(drawn('sky-cloudy'), 230, 1250, 380) + put(drawn('sky-cloudy'), 690, 1360, 460)],
  'fox': ['秋天的信使', ground(height, '#f3c98b', '#e58f5a') + hill(1120, '#b35c35', { seed: 4 }) + put(drawn('animal-fox'), 450, 960, 520) + hill(1230, '#8c4529', { seed: 9 }) + strew('flower-maple', 18, 130, { seed: 3, bottom: 760 })],
  'panda': ['竹林深处', ground(height, '#cfe0c0', '#8fb285') + [120, 380, 560, 800].flatMap((x, index) => [210, 690, 1170].map((y) => put(drawn('flower-bamboo'), x, y - 60 * (index % 2), 480, { flip: index % 2 === 0 }))).join('') + hill(1240, '#5f8459', { seed: 5 }) + put(drawn('animal-panda'), 450, 1100, 500)],
  'deer': ['月下', ground(height, '#20324f', '#53708c') + moon(450, 620, 260) + snow() + hill(1180, '#dfe8ee', { seed: 7 }) + put(drawn('animal-deer'), 450, 960, 560)],
  'penguins': ['南极来的朋友', ground(height, '#9fd0d8', '#e9f3f2') + hill(1060, '#ffffff', { seed: 2, lift: 130 }) + put(drawn('animal-penguin'), 260, 1080, 340) + put(drawn('animal-penguin'), 620, 1030, 440, { flip: true })],
  'rabbit': ['玉兔', ground(height, '#2c2a55', '#7a5f93') + stars() + moon(450, 760, 330) + put(drawn('animal-rabbit'), 450, 780, 430) + put(drawn('ornament-cloud', { ink: '#fdf0c4' }), 220, 1210, 330) + put(drawn('ornament-cloud', { ink: '#fdf0c4' }), 690, 1330, 400, { flip: true })],
};

/**
 * The kind becomes the start of the file name, so scenes of different kinds may share a name: both
 * dogs and cars have a snow, which gives dog-snow.jpg and car-snow.jpg. A repeated kind would risk
 * two entries with the same file.
 */
const kinds = [
  { kind: 'cat', tags: ['手机壁纸', '猫'], scenes: cats },
  { kind: 'dog', tags: ['手机壁纸', '狗'], scenes: dogs },
  { kind: 'car', tags: ['手机壁纸', '汽车', '旅行'], scenes: cars },
  { kind: 'watch', tags: ['手机壁纸', '手表'], scenes: watches },
  { kind: 'cartoon', tags: ['手机壁纸', '动漫'], scenes: cartoons },
];

/**
 * Keeps the order of the kinds and of the scenes within them, which is also the order in the index
 * that the drawing script writes. Renaming a scene's key renames its file, while the title can
 * change freely.
 */
export const wallpapers = kinds.flatMap(({ kind, tags, scenes }) =>
  Object.entries(scenes).map(([name, [title, drawing]]) => ({ file: `${kind}-${name}.jpg`, title, tags, height, drawing })),
);
