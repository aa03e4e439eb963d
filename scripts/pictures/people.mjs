/** The pictures of user pages: the default cover, the menu, the name card, and the banners of the libraries. */
import { birds, boat, brush, chance, cinnabar, ink, mountains, paper, pine, seal, sheet, text, vertical, wash } from './ink.mjs';

/**
 * The default colour of line and dot, and also the text colour on the dark banners and the
 * swatches, so a change here reaches icons and banners alike.
 */
const light = '#fffffe';

/**
 * The attributes sit on the group and the shapes inherit them, so a shape in the drawing can still
 * set its own fill, as a dot does.
 */
const line = (drawing, colour = light, width = 1.5) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${drawing}</g>`;

/**
 * Inside a group made by line the dot also inherits the stroke: radius 0.6 with a stroke of 1.5
 * paints out to 1.35, as in the help icon.
 */
const dot = (x, y, radius, colour = light) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}"/>`;

/** The reflection of the moon on the water, wider towards the viewer. */
function glitter(x, top, bottom, seed) {
  // The seed fixes the sequence, and each stroke takes two numbers from it, first for its reach
  // and then for its middle.
  const random = chance(seed);
  return Array.from({ length: 16 }, (_, index) => {
    // Dividing by 15, one less than the number of strokes, makes the last depth exactly 1, so the
    // strokes run from top to bottom inclusive.
    const depth = index / 15;
    // Half the length of the stroke. It is 3 at the top, and at the bottom between 11 and 27 for
    // random numbers from 0 to 1.
    const reach = 3 + depth * 16 * (0.5 + random());
    // The sideways shift grows from at most 6 near the horizon to at most 12 at the bottom, which
    // breaks up the column of light.
    const middle = x + (random() - 0.5) * 12 * (1 + depth);
    return `<path d="M${middle - reach} ${top + (bottom - top) * depth}h${2 * reach}" stroke="#f7e2b4" stroke-width="${0.6 + depth * 0.5}" stroke-linecap="round" opacity="${0.5 - depth * 0.34}"/>`;
  }).join('');
}

/** An evening on a river: the moon, distant mountains in mist, and a boat. */
const cover = `
  <defs><linearGradient id="evening" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#1c2a38"/><stop offset="0.42" stop-color="#4b5a63"/><stop offset="0.66" stop-color="#b08e6b"/>
    <stop offset="0.7" stop-color="#8a7a69"/><stop offset="1" stop-color="#2a3640"/>
  </linearGradient></defs>
  <rect width="390" height="188" fill="url(#evening)"/>
  ${wash(262, 62, 92, 80, '#f6dfb0', 0.55)}
  <circle cx="262" cy="62" r="15" fill="#fbeecb"/>
  ${mountains({ seed: 5, x: -10, y: 58, width: 420, height: 62, strength: 0.42, colour: '#33444f', peaks: 4 })}
  ${wash(120, 122, 190, 18, '#d9c6a6', 0.42)}
  ${mountains({ seed: 41, x: -30, y: 84, width: 450, height: 46, strength: 0.8, colour: '#22313c', peaks: 4 })}
  ${wash(250, 134, 200, 12, '#e2cfac', 0.4)}
  ${glitter(262, 136, 186, 8)}
  ${boat(176, 147, 13, '#131b22')}
  ${birds([[204, 42], [219, 35], [190, 36]], 5, '#17212a', 0.75)}
  ${pine(7, [394, 2], [350, 16], [316, 34], 21, '#101820')}`;

/** A person, with space beside them. */
const somebody = '<circle cx="9" cy="7.4" r="3.900"/><path d="M2.2 19.300c.4-4.5 3-6.600 6.800-6.600s6.400 2.100 6.800 6.600"/>';
const corner = (x, y) => `<rect x="${x}" y="${y}" width="6.600" height="6.600" rx="1.200"/>`;
/**
 * The corners start at 2.5 and the far ones end at 12.9 + 6.6 = 19.5, so the margin is 2.5 on both
 * sides of the 22 units. The loose strokes fill the fourth quarter, which has no square.
 */
const code = `${corner(2.500, 2.500)}${corner(12.900, 2.500)}${corner(2.500, 12.900)}<path d="M13.200 13.200h2.400v2.400M19.500 13.200v1.500M13.200 19.500h1.500M17.300 17.300h2.200v2.200"/>`;
/**
 * The front edge is a second path with a dip from x 7.8 to 14.2, centred on 11 like the outline.
 */
const tray = '<path d="M3 12.500L5.400 4h11.200L19 12.500V18H3z"/><path d="M3 12.500h4.800c.3 1.900 1.400 2.800 3.200 2.800s2.900-.9 3.200-2.800H19"/>';
/**
 * Only the ring and the hook. The point below is added as a filled dot where the icon is made.
 */
const question = '<circle cx="11" cy="11" r="8.600"/><path d="M8.600 8.900a2.500 2.500 0 1 1 3.500 2.300c-.8.4-1.100.9-1.100 1.700"/>';
/**
 * The lines leave gaps for the knobs: the upper one stops at 11.3 and resumes at 16.2, around a
 * circle from 11.3 to 16.1. A knob can be moved only together with its gap.
 */
const sliders = '<path d="M3 6.500h8.300M16.200 6.500H19M3 15.500h2.800M10.700 15.500H19"/><circle cx="13.700" cy="6.500" r="2.400"/><circle cx="8.200" cy="15.500" r="2.400"/>';
/**
 * Drawn for 64 units, unlike the icons around it, which is why it gets its own entry and a stroke
 * of 4 instead of going through icon.
 */
const exchange = '<path d="M14 20h34l-8-8M50 44H16l8 8"/>';

/**
 * The fainter range comes first and the stronger one over it, so that strength reads as nearness.
 * The sun sits at the centre of its wash and must move with it.
 */
const cardTop = `
  <rect width="300" height="160" fill="${paper}"/>
  ${wash(222, 44, 70, 52, '#e9b98a', 0.5)}
  <circle cx="222" cy="44" r="12" fill="${cinnabar}" opacity="0.82"/>
  ${mountains({ seed: 23, y: 26, width: 300, height: 52, strength: 0.28, peaks: 4 })}
  ${mountains({ seed: 12, x: -20, y: 56, width: 340, height: 42, strength: 0.6, peaks: 3 })}
  ${birds([[170, 28], [184, 22]], 5, ink, 0.7)}`;

/**
 * The same paper colour as the upper part, so the two pictures agree where they are shown
 * together.
 */
const cardFoot = `
  <rect width="300" height="93" fill="${paper}"/>
  ${mountains({ seed: 44, x: -10, y: 62, width: 320, height: 24, strength: 0.24, peaks: 4 })}
  ${boat(246, 83, 7, ink)}`;

/** Banners with titles that lead to the libraries. */
const banner = (name, title, line, [from, to], colour, drawing) => ({
  name, folder: 'service/images/app/explore', width: 1074, height: 272, scales: [1], drawing: `
    <defs><linearGradient id="ground"><stop offset="0" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
    <rect width="1074" height="272" fill="url(#ground)"/>
    <g transform="scale(3)">${drawing}
      ${text(title, 20, 45, 25, { font: brush, colour, spacing: 2 })}${text(line, 21, 67, 11, { colour, opacity: 0.72, spacing: 1 })}
    </g>`,
});

/**
 * The image of 54 by 44 is inset by 4, which leaves 14 below it, as on an instant photo. Only the
 * frame and its ground follow x and y: the content is in the banner's coordinates and must be
 * moved by hand.
 */
const photo = (x, y, turn, ground, content) =>
  sheet({ x, y, width: 62, height: 62, turn, ground: '#fffffe' }, `<rect x="${x + 4}" y="${y + 4}" width="54" height="44" fill="${ground}"/>${content}`);

/**
 * The second frame starts at 274, just where the first ends (212 + 62), so the turns make them
 * overlap, and the later one lies on top.
 */
const photographs =
  photo(212, 16, -7, '#f0c79a', `<circle cx="252" cy="36" r="7" fill="${cinnabar}"/>${mountains({ seed: 4, x: 216, y: 40, width: 54, height: 16, strength: 0.9 })}`) +
  photo(274, 18, 6, '#8fb4c4', `${mountains({ seed: 8, x: 278, y: 36, width: 54, height: 22, strength: 0.7, peaks: 1 })}${boat(300, 60, 6)}`);

/**
 * Paired with the names below by position, so both lists must keep the same length and order.
 */
const colours = ['#b5382a', '#e0a23c', '#dfc9a0', '#6f9a7e', '#3f6f86', '#5a4a72'];
const names = ['朱砂', '藤黄', '缃色', '竹青', '靛蓝', '黛紫'];
/**
 * Six bands of 27 from x 196 end at 358, the banner's width of 1074 divided by its scale of 3.
 * Each name is centred on its band: 196 + 13.5 = 209.5. Another colour would need narrower bands.
 */
const swatches = colours
  .map((fill, index) => `<rect x="${196 + index * 27}" y="0" width="27" height="91" fill="${fill}"/>${vertical([names[index]], 209.500 + index * 27, 30, 12, { colour: light, font: brush })}`)
  .join('');

/**
 * The 18 rays are 20 degrees apart and start at the centre, where the red disc then covers them.
 * In the waves each t mirrors the curve before it, so crests and troughs alternate. One q and
 * twelve t of 28 units make 364, from -6 to 358, and the closing h-364 must change with that
 * count.
 */
const poster = `
  <circle cx="290" cy="62" r="31" fill="#e3b23f"/>
  ${Array.from({ length: 18 }, (_, index) => `<path d="M290 62L${290 + 130 * Math.cos((index * Math.PI) / 9)} ${62 + 130 * Math.sin((index * Math.PI) / 9)}" stroke="#e3b23f" stroke-width="5" opacity="0.35"/>`).join('')}
  <circle cx="290" cy="62" r="27" fill="#b5382a"/>
  <path d="M-6 78q14-12 28 0${'t28 0'.repeat(12)}v20h-364z" fill="#f3ecdd"/>
  <path d="M-6 85q14-12 28 0${'t28 0'.repeat(12)}" fill="none" stroke="#34596b" stroke-width="2"/>`;

/**
 * The features are in the banner's coordinates, not relative to the centre, so moving a face means
 * moving its paths as well.
 */
const face = (x, y, radius, fill, drawn) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>${line(drawn, ink, 2.4)}`;
/**
 * The eyes of the last face are strokes only 0.1 long, which the round caps turn into dots 2.4
 * wide.
 */
const faces =
  face(232, 46, 25, '#f7c948', '<path d="M221 42q4-6 8 0M235 42q4-6 8 0M222 53q10 10 20 0"/>') +
  face(290, 50, 29, '#f29f8a', '<path d="M277 45h8M295 45h8M282 60q8-7 16 0"/>') +
  face(340, 38, 19, '#9fc7b1', '<path d="M333 35v.1M347 35v.1"/><circle cx="340" cy="44" r="3"/>');

/** Mist from which the mountains emerge beside the text. */
const mist = `
  <defs><linearGradient id="mist"><stop offset="0.42" stop-color="#ece3d1"/><stop offset="1" stop-color="#e9dfcc" stop-opacity="0"/></linearGradient></defs>
  <rect x="88" width="140" height="91" fill="url(#mist)"/>`;

/**
 * Drawings use thirds of a pixel size, about 358 by 91 units, and keep to the right because the
 * title starts at x 20. In the calligraphy banner the mist must come after the mountains to hide
 * their left part and before the boat and the seal, which would fade with them. Two equal ground
 * colours, as for the swatches, give a flat background.
 */
const banners = [
  banner('photos', '可商用图片', '为文字找一张好照片', ['#39505c', '#6d7f7b'], light, photographs),
  banner('words', '句子库', '一字一句，皆有出处', ['#efe4cc', '#e2d2b0'], ink,
    vertical(['人间有味', '是清欢'], 318, 10, 15, { font: brush }) + seal('句', 262, 62, 14)),
  banner('calligraphy', '历代书画', '今人新绘，仿古人笔意', ['#f3ecdd', '#d9cfba'], ink,
    mountains({ seed: 6, x: 90, y: 22, width: 280, height: 44, strength: 0.45, peaks: 3 }) +
    mountains({ seed: 15, x: 90, y: 44, width: 280, height: 34, strength: 0.8, peaks: 3 }) + mist + boat(240, 80, 8) + seal('藏', 336, 10, 14)),
  banner('chinese', '中国色', '传统颜色的背景', ['#f3ecdd', '#f3ecdd'], ink, swatches),
  banner('posters', '传统老海报', '旧时光里的颜色', ['#34596b', '#2b4a5a'], light, poster),
  banner('emoji', '表情包', '一张底图，一句心里话', ['#fbe9b7', '#f6d98b'], ink, faces),
];

/**
 * Here one unit is one pixel: the paths are made for 22 by 22 and aren't scaled.
 */
const icon = (name, drawing) => ({ name, width: 22, height: 22, colours: 16, drawing: line(drawing) });

/**
 * The cover names its scales itself, and the exchange arrows are black where the menu icons are
 * white. The banners bring their own folder and scale from banner.
 */
export const people = [
  { name: 'home_default_cover', width: 390, height: 188, scales: [1, 2, 3], drawing: cover },
  icon('home_menu_add_user', `${somebody}<path d="M18 5v6M15 8h6"/>`),
  icon('home_namecard_qr', code),
  icon('home_menu_draft', tray),
  icon('home_menu_help', `${question}${dot(11, 15.600, 0.6)}`),
  icon('home_menu_settings', sliders),
  { name: 'switch_icon', width: 64, height: 64, colours: 16, drawing: line(exchange, '#000', 4) },
  { name: 'card_bg_top', width: 300, height: 160, drawing: cardTop },
  { name: 'card_bg_bottom', width: 300, height: 93, drawing: cardFoot },
  ...banners,
];
