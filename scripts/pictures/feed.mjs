/** The icons of the home feed, and the header of the weekly picks. */
import { birds, boat, brush, cinnabar, mountains, pine, seal, text, vertical, wash } from './ink.mjs';

/**
 * The shapes inside inherit the stroke from the group, so they carry no colours of their own. The
 * width is in the units of the icon, and a smaller icon therefore needs its own value to look
 * equally heavy.
 */
const line = (drawing, width = 1.8) =>
  `<g fill="none" stroke="#fffffe" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${drawing}</g>`;

/**
 * Two by two squares in a box of 10: they cover 0.6 to 4.3 and 5.7 to 9.4, which leaves a margin
 * of 0.6 all round and a gap of 1.4.
 */
const squares = [
  [0.6, 0.6],
  [5.7, 0.6],
  [0.6, 5.7],
  [5.7, 5.7],
]
  .map(([x, y]) => `<rect x="${x}" y="${y}" width="3.7" height="3.7" rx="0.8" fill="#fffffe"/>`)
  .join('');

/** A laurel leaf on either side, at this height. */
const laurel = [
  [4.6, 19.5, 50],
  [2.6, 14.6, 15],
  [2.8, 9.2, -12],
  [5.3, 4.6, -38],
]
  .map(([x, y, turn]) => `<ellipse cx="${x}" cy="${y}" rx="1.5" ry="3.1" transform="rotate(${-turn} ${x} ${y})" fill="#fffffe"/>`)
  .join('');

/**
 * The second group mirrors the leaves about x = 14, the middle of the 28-unit icon: a leaf at x =
 * 4.6 lands at 23.4. Changing the icon's width means changing both the translation and the
 * circle's centre.
 */
const wreath = `
  ${laurel}<g transform="translate(28 0) scale(-1 1)">${laurel}</g>
  <circle cx="14" cy="12" r="8.6" fill="#fffffe"/>`;

/**
 * The body spans y = 3 to y = 87, and its tail ends at (75, 102), just inside the height of 106.
 * Both lines of text are anchored on x = 75, the middle of the width of 150.
 */
const bubble = `
  <path d="M14 3h122a11 11 0 0 1 11 11v62a11 11 0 0 1-11 11H85L75 102 65 87H14A11 11 0 0 1 3 76V14A11 11 0 0 1 14 3z" fill="#FED714"/>
  ${text('写下你的', 75, 40, 25, { font: brush, anchor: 'middle', colour: '#191a1d' })}
  ${text('第一幅', 75, 70, 25, { font: brush, anchor: 'middle', colour: '#191a1d' })}`;

/** Two people, one of them only a dashed outline. */
const nobody = `
  <g fill="none" stroke="#8b8d93" stroke-width="2.4" stroke-linecap="round">
    <circle cx="27" cy="25" r="10"/><path d="M8 57c1-12 8.5-18 19-18s18 6 19 18"/>
    <path d="M44 16a9 9 0 0 1 2 17.500M52 41c6 2.5 9.5 7.5 10 16" stroke-dasharray="3 5"/>
  </g>`;

/**
 * Shapes are painted in order, so the stronger range of hills comes last and stands in front of
 * the paler one. The sizes repeat the 390 by 200 of the `feature_background` entry and must change
 * along with it.
 */
const header = `
  <defs><linearGradient id="dusk" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#24303b"/><stop offset="0.6" stop-color="#6d6a66"/><stop offset="1" stop-color="#c79a6a"/>
  </linearGradient></defs>
  <rect width="390" height="200" fill="url(#dusk)"/>
  <circle cx="306" cy="66" r="19" fill="${cinnabar}" opacity="0.85"/>
  ${mountains({ seed: 12, y: 96, width: 390, height: 70, strength: 0.35, peaks: 4 })}
  ${mountains({ seed: 31, y: 128, width: 390, height: 76, strength: 0.75, peaks: 3 })}`;

/** The pictures that the local service inserts into the feed: banners, and covers with the height of a tile. */
export const sky = (id, ...colours) => `
  <defs><linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">
    ${colours.map((colour, index) => `<stop offset="${index / (colours.length - 1)}" stop-color="${colour}"/>`).join('')}
  </linearGradient></defs>
  <rect width="100%" height="100%" fill="url(#${id})"/>`;

/**
 * The lettering style for titles on dark skies. Slides pass this object as it is, while covers
 * spread it into a new one to add a gap, which leaves the shared object unchanged.
 */
export const light = { colour: '#fffaf0', font: brush };

/**
 * Coordinates are those of the 380 by 120 viewBox that `slide` sets, not output pixels. The sun is
 * on the right because the lettering starts at x = 22. The smaller line passes a colour without a
 * font, so it doesn't get the brush of the title.
 */
const picks = `
  ${sky('dawn', '#f3d9b8', '#e8a87c', '#a8655a')}
  ${wash(300, 46, 60, 44, '#fff4d6', 0.9)}<circle cx="300" cy="46" r="17" fill="${cinnabar}" opacity="0.9"/>
  ${mountains({ seed: 8, y: 52, width: 380, height: 50, strength: 0.45, colour: '#5a3b3f', peaks: 4 })}
  ${mountains({ seed: 21, y: 78, width: 380, height: 44, strength: 0.85, colour: '#33262d', peaks: 3 })}
  ${birds([[232, 34], [246, 28], [258, 38]], 5, '#4b2f30')}
  ${text('每周精选', 22, 54, 34, light)}${text('七天里最动人的句子与照片', 24, 76, 11, { colour: '#fffaf0' })}`;

/**
 * The boat comes after the hills so that they can't cover it. The gradient id differs from that of
 * the other skies, since a url(#…) reference finds its gradient by id alone.
 */
const ranking = `
  ${sky('night', '#0e1a2f', '#1f3a5f', '#4f7396')}
  ${wash(306, 40, 60, 50, '#fff6cf', 0.55)}<circle cx="306" cy="40" r="16" fill="#fff6d8"/>
  ${mountains({ seed: 14, y: 62, width: 380, height: 46, strength: 0.7, colour: '#0c1626', peaks: 4 })}
  ${boat(262, 100, 14, '#070d18')}
  ${text('点赞榜', 22, 54, 34, light)}${text('看看今天谁的作品最受喜欢', 24, 76, 11, { colour: '#fffaf0' })}`;

/**
 * The sky is pale here, so the title takes the brush font without the light colour. The seal's x
 * of 158 is 22 + 4 * 34, where four full-width characters of the title end. The pine's first point
 * has x = 392, outside the viewBox, so the tree comes in from the right edge.
 */
const verse = `
  ${sky('paper', '#f5efe0', '#e4d8bd')}
  ${pine(5, [392, 8], [330, 20], [262, 54], 30)}
  ${mountains({ seed: 40, y: 74, width: 380, height: 44, strength: 0.35, peaks: 4 })}
  ${text('一日一诗', 22, 54, 34, { font: brush })}${text('为今天的照片题一句诗', 24, 76, 11)}
  ${seal('句', 158, 28, 20)}`;

/**
 * Far hills, near hills and boat are painted in that order, each darker than the one before. Both
 * texts leave out the colour and get the default of `text`, unlike those on the dark slides.
 */
const eventSlide = `
  ${sky('lake', '#f6e3c0', '#e9b48a', '#7f8f9a')}
  ${wash(318, 40, 60, 44, '#fff2d0', 0.9)}<circle cx="318" cy="40" r="15" fill="${cinnabar}" opacity="0.9"/>
  ${mountains({ seed: 33, y: 50, width: 380, height: 46, strength: 0.5, colour: '#4a5560', peaks: 4 })}
  ${mountains({ seed: 19, y: 80, width: 380, height: 40, strength: 0.85, colour: '#2b343c', peaks: 3 })}
  ${boat(252, 104, 13, '#1b2228')}
  ${text('话题活动', 22, 54, 34, { font: brush })}${text('同一个话题，一起写上两个星期', 24, 76, 11)}`;

/** A framed picture with a line of text below it. */
const talkSlide = `
  ${sky('evening', '#1d2433', '#33405a', '#6b6f86')}
  <g transform="rotate(4 300 60)">
    <rect x="246" y="14" width="108" height="92" rx="2" fill="#f3ecdd"/><rect x="252" y="20" width="96" height="62" fill="#2c3a55"/>
    <circle cx="324" cy="36" r="7" fill="#fff6d8"/>
    ${mountains({ seed: 11, x: 252, y: 48, width: 96, height: 21, strength: 0.95, colour: '#111a2b', peaks: 2 })}
    <path d="M262 95h58" stroke="#8b8577" stroke-width="1.4" stroke-dasharray="3 3"/>
  </g>
  ${text('一图一句', 22, 54, 34, light)}${text('每周一张图，等你来接一句', 24, 76, 11, { colour: '#fffaf0' })}`;

/**
 * Coordinates are those of the 187 by 250 viewBox that `cover` sets. The sun is at x = 60 to leave
 * the right side to the vertical lettering at x = 152.
 */
const eventCover = `
  ${sky('lake2', '#f6e3c0', '#e3a67c', '#5f6f7c')}
  ${wash(60, 70, 50, 50, '#fff2d0', 0.8)}<circle cx="60" cy="70" r="17" fill="${cinnabar}" opacity="0.92"/>
  ${mountains({ seed: 27, y: 130, width: 187, height: 66, strength: 0.5, colour: '#4a5560', peaks: 2 })}
  ${mountains({ seed: 5, y: 170, width: 187, height: 76, strength: 0.9, colour: '#2b343c', peaks: 2 })}
  ${vertical(['话题', '活动'], 152, 26, 30, { font: brush, gap: 1.15 })}`;

/**
 * The mirror image of the events cover's layout: the moon is on the right at x = 140, and the
 * lettering on the left at x = 62. The spread combines the shared light style with the gap between
 * characters.
 */
const talkCover = `
  ${sky('evening2', '#1d2433', '#3a4763', '#84788a')}
  ${wash(140, 56, 44, 44, '#fff6cf', 0.5)}<circle cx="140" cy="56" r="14" fill="#fff6d8"/>
  ${mountains({ seed: 44, y: 128, width: 187, height: 70, strength: 0.6, colour: '#121a2a', peaks: 2 })}
  ${boat(120, 214, 15, '#0a101b')}
  ${vertical(['一图', '一句'], 62, 26, 30, { ...light, gap: 1.15 })}`;

/** A podium and a cup. */
const podium = line('<path d="M2.500 21V13h6v8M8.500 21V6.500h7V21M15.500 21v-6h6v6M1.500 21h21M12 9.500v4"/>', 1.6);
/**
 * Drawn for a box of 24 units, with the same stroke of 1.6 as the podium so that the two icons
 * look equally heavy.
 */
const cup = line('<path d="M7 3.500h10v6.200a5 5 0 0 1-10 0zM7 5H3.800c0 3.600 1 5 3.400 5.300M17 5h3.200c0 3.600-1 5-3.400 5.300M12 14.700V18M8.300 20.500h7.400M9.500 20.500c0-1.700 1-2.500 2.500-2.500s2.500.800 2.500 2.500"/>', 1.6);

/**
 * The corner radius of 26.5 is half the height of 53, which gives fully round ends. The shape is
 * inset by 1 in its box of 218 by 55, and the text is anchored at 109, half of 218.
 */
const takePart = `
  <rect x="1" y="1" width="216" height="53" rx="26.500" fill="#FED714"/>
  ${text('我要参加', 109, 36, 25, { font: brush, anchor: 'middle', colour: '#191a1d' })}`;

/**
 * The circle's centre is half of 87 by 80, the size in the `feed` entry. Its radius of 38 leaves 2
 * units above and below. The two words are separate texts with baselines 24 units apart.
 */
const takePartRound = `
  <circle cx="43.500" cy="40" r="38" fill="#FED714"/><circle cx="43.500" cy="40" r="34" fill="none" stroke="#191a1d" stroke-opacity="0.35"/>
  ${text('我要', 43.5, 37, 23, { font: brush, anchor: 'middle', colour: '#191a1d' })}
  ${text('参加', 43.5, 61, 23, { font: brush, anchor: 'middle', colour: '#191a1d' })}`;

/**
 * Built like the other covers, but the hills pass no colour, so they keep the default of
 * `mountains` and differ in strength alone.
 */
const picksCover = `
  ${sky('dusk2', '#2a3442', '#7b6a68', '#d9a273')}
  ${wash(128, 62, 46, 46, '#ffe9c4', 0.7)}<circle cx="128" cy="62" r="17" fill="${cinnabar}"/>
  ${mountains({ seed: 17, y: 128, width: 187, height: 70, strength: 0.5, peaks: 2 })}
  ${mountains({ seed: 6, y: 168, width: 187, height: 80, strength: 0.9, peaks: 2 })}
  ${vertical(['每周', '精选'], 62, 26, 30, { ...light, gap: 1.15 })}`;

/**
 * The output size is twice the 380 by 120 in which the slides are drawn, so the proportions of the
 * two must stay equal.
 */
const wide = { folder: 'service/feed', width: 760, height: 240, scales: [1], colours: 128 };
/**
 * The nested svg scales the drawing by two. It also sets the viewport to which the 100% in `sky`
 * refers, so the background fills exactly the 380 by 120 of the viewBox.
 */
export const slide = (name, drawing) => ({ ...wide, name, drawing: `<svg width="760" height="240" viewBox="0 0 380 120">${drawing}</svg>` });

/**
 * Works like `slide` with a factor of three: 561 / 187 and 750 / 250 are both 3. With unequal
 * factors the drawing would no longer fill the picture.
 */
export const cover = (name, drawing) => ({
  name, folder: 'service/feed', width: 561, height: 750, scales: [1], colours: 128,
  drawing: `<svg width="561" height="750" viewBox="0 0 187 250">${drawing}</svg>`,
});

/**
 * Width and height are also the coordinate space of a drawing that has no svg of its own, so an
 * icon's paths must be redrawn or scaled when its size changes. Entries made by `slide` and
 * `cover` already hold output pixels. Where folder or scales are absent, the choice is left to the
 * code that reads this list.
 */
export const feed = [
  slide('banner-picks', picks),
  slide('banner-ranking', ranking),
  slide('banner-verse', verse),
  slide('banner-events', eventSlide),
  slide('banner-talks', talkSlide),
  cover('cover-picks', picksCover),
  cover('cover-events', eventCover),
  cover('cover-talks', talkCover),
  { name: 'take-part', folder: 'service/feed', width: 218, height: 55, scales: [3], colours: 32, drawing: takePart },
  { name: 'take-part-round', folder: 'service/feed', width: 87, height: 80, scales: [3], colours: 32, drawing: takePartRound },
  { name: 'rank', width: 24, height: 24, colours: 16, drawing: podium },
  { name: 'prize', width: 24, height: 24, colours: 16, drawing: cup },
  { name: 'search', width: 20, height: 20, colours: 16, drawing: line('<circle cx="8.7" cy="8.7" r="6.3"/><path d="M13.4 13.400l4.6 4.6"/>') },
  { name: 'btn_tags', width: 10, height: 10, colours: 16, drawing: squares },
  { name: 'share2', width: 18, height: 22, colours: 16, drawing: line('<path d="M5.5 8.300H2v11.700h14V8.300h-3.500M9 13V2M5.2 5.500L9 1.800l3.8 3.7"/>', 1.6) },
  { name: 'close', width: 30, height: 30, colours: 16, drawing: line('<circle cx="15" cy="15" r="13.5"/><path d="M10 10l10 10M20 10L10 20"/>', 1.5) },
  { name: 'rank_icon', width: 28, height: 25, colours: 32, drawing: wreath },
  { name: 'no_follows', width: 70, height: 70, colours: 32, drawing: nobody },
  { name: 'create_hint', width: 150, height: 106, colours: 48, drawing: bubble },
  { name: 'feature_background', width: 390, height: 200, scales: [1, 2], colours: 96, drawing: header },
];
