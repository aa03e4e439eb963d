/** The icons of the photo editor's tools, and the hints for new users. */
import { brush, text } from './ink.mjs';
import { icon } from './panels.mjs';

/**
 * Marks the accents in the icons as well as the frames, fingers and handles in the hints.
 */
const yellow = '#FED714';

/**
 * The outline of a picture on the 24-unit grid. It stops at 14 on the top edge and at y 10 on the
 * right one, which leaves the corner open for the pencil.
 */
const sheet = 'M14 4H6a2 2 0 0 0-2 2v12a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2v-8';
const hills = '<path d="m4.5 17 4.2-4.6 3.3 3.4 2.4-2.3 5 4"/>';
/**
 * Centred on 18.5 5.5, in the corner that the outline of `image` leaves open.
 */
const plus = '<path d="M18.5 2.5v6M15.5 5.5h6"/>';

/** Returns the drawing of an icon with its own colours. Only three icons have them; the app tints the others. */
const coloured = (drawn) => `<g stroke="#fffffe">${drawn}</g>`;
/**
 * The stroke on this inner group wins over the one inherited from the group around the icon, so
 * the accent stays yellow in the toolbar and in the hints alike.
 */
const accent = (drawn) => `<g stroke="${yellow}">${drawn}</g>`;

/**
 * The keys are used twice: they form the icon names `pe_toolbar_…_off`, and `drawnTool` looks
 * drawings up by them. After a renaming, a hint that still has the old key would contain the text
 * "undefined" instead of an icon. Tiny lines such as `h.01` are dots and show only with round line
 * caps.
 */
const tools = {
  template: '<rect x="4" y="3.5" width="16" height="17" rx="2"/><path d="M4 14.5h16M15.8 6.8v4.4M12.6 6.8v2.8M8 17.5h5"/>',
  sticker: '<path d="M20 12.4V6a2 2 0 0 0-2-2H6a2 2 0 0 0-2 2v12a2 2 0 0 0 2 2h6.4zM12.4 20v-5.6a2 2 0 0 1 2-2H20M8.6 9.2h.01M14.4 9.2h.01M8.4 12.8c.7 1 1.6 1.5 2.8 1.6"/>',
  watermark: '<path d="M9.6 13.4c0-2.4-1.5-3.2-1.5-5.6a3.9 3.9 0 0 1 7.8 0c0 2.4-1.5 3.2-1.5 5.6M5.6 13.4h12.8a1.6 1.6 0 0 1 1.6 1.6v2.4H4V15a1.6 1.6 0 0 1 1.6-1.6zM5.5 20.6h13"/>',
  add_words: `${coloured('<path d="M4 8V5.5h9.5M8.8 5.5V19M6.3 19h5"/>')}${accent('<path d="M17.5 11v7M14 14.5h7"/>')}`,
  composition: '<path d="M7 3v14h14M3 7h14v14"/>',
  image_edit: `${coloured(`<path d="${sheet}"/>${hills}`)}${accent('<path d="m13 11 6.7-6.7a1.3 1.3 0 0 1 1.9 1.9L15 12.8l-2.6.7z"/>')}`,
  image: `<path d="M12.5 4H6a2 2 0 0 0-2 2v12a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2v-6.5"/>${hills}${plus}`,
};

/**
 * The same letter as in `add_words`, with a star in place of the plus. It isn't part of `tools`
 * because its icon name has no `_off`.
 */
const aiText = `${coloured('<path d="M4 8V5.5h9.5M8.8 5.5V19M6.3 19h5"/>')}${accent('<path d="M17.6 9.6c.5 2.7 1.3 3.5 4 4-2.7.5-3.5 1.3-4 4-.5-2.7-1.3-3.5-4-4 2.7-.5 3.5-1.3 4-4zM19.4 3.2v3.2M17.8 4.8H21"/>')}`;

/**
 * The lookup table for the hints, which show the AI tool as well.
 */
const drawings = { ...tools, ai_text: aiText };

const letters = '<path d="M4.5 8V5.5h15V8M12 5.5v13M9.5 18.5h5"/>';
const column = '<path d="M13 8V5.5h7V8M16.5 5.5v8M14.8 13.5h3.4M7.5 4.5v14M4.5 15.8l3 3 3-3"/>';

/** The tile for adding an entry to the user's own pictures. */
const addTile = '<rect x="0.8" y="0.8" width="22.4" height="22.4" rx="3" stroke-width="0.8" stroke-dasharray="2 1.6" stroke-opacity="0.6"/><path d="M12 7.5v9M7.5 12h9" stroke-width="1.2"/>';

/**
 * Drawn for a box of 18: the radius of 8.2 plus half the stroke makes 8.8, so the rim isn't cut.
 * It sets its own fill and strokes because it is exported without `icon`.
 */
const deleteBadge = `
  <circle cx="9" cy="9" r="8.2" fill="#d8402f" stroke="#fffffe" stroke-width="1.2"/>
  <path d="M6.2 6.2l5.6 5.6M11.8 6.2l-5.6 5.6" stroke="#fffffe" stroke-width="1.5" stroke-linecap="round"/>`;

/**
 * The half-unit inset makes room for the outer half of the border, which has the default width of
 * 1 and so ends exactly at the edge of the 28-unit box.
 */
const addPage = `
  <rect x="0.5" y="0.5" width="27" height="27" rx="3" fill="#fff" fill-opacity="0.1" stroke="#fffffe" stroke-opacity="0.65"/>
  <path d="M14 8.5v11M8.5 14h11" stroke="#fffffe" stroke-width="1.6" stroke-linecap="round"/>`;

/** The hints are 2250 units wide and appear at the bottom of a darkened screen. */
const width = 2250;

/**
 * `look` comes last, so a caller can replace each of these settings.
 */
const words = (content, x, y, size = 118, look = {}) => text(content, x, y, size, { colour: '#fffffe', font: brush, spacing: 6, ...look });
const small = (content, x, y, look = {}) =>
  text(content, x, y, 72, { colour: '#fffffe', opacity: 0.75, spacing: 4, font: 'Noto Sans CJK SC', ...look });

/**
 * `x` and `y` are the upper left corner of the icon, not of the disc, which reaches further out:
 * for 200, 250 and size 170 it has radius 144.5 around 285, 335. Icons side by side need room for
 * that; at x 200 and 530 the discs are 41 apart, less the width of their borders.
 */
const drawnTool = (name, x, y, size) =>
  `<circle cx="${x + size / 2}" cy="${y + size / 2}" r="${size * 0.85}" fill="#191a1d" stroke="${yellow}" stroke-width="8"/>
   <g transform="translate(${x} ${y}) scale(${size / 24})" fill="none" stroke="#fffffe" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">${drawings[name]}</g>`;

/** The position of a finger. */
const touch = (x, y) => `
  <circle cx="${x}" cy="${y}" r="92" fill="${yellow}" fill-opacity="0.22"/>
  <circle cx="${x}" cy="${y}" r="52" fill="${yellow}" fill-opacity="0.55"/>
  <circle cx="${x}" cy="${y}" r="52" fill="none" stroke="${yellow}" stroke-width="8"/>`;

const frame = (x, y, w, h) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" fill="none" stroke="${yellow}" stroke-width="8"/>`;

/** A dark background that keeps the text readable over the editor. */
const card = (x, y, w, h, corner = 70) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${corner}" fill="#191a1d" fill-opacity="0.94"/>`;
/**
 * The corner is half the height, which rounds the ends fully. It leaves 90 units free on both
 * sides of the 2250.
 */
const plate = card(90, 150, 2070, 370, 185);

/**
 * `x` and `y` are the centre. The icon of 24 units grows to about 104, so moving it by 52 puts it
 * in the middle of the disc.
 */
const handle = (x, y, drawn) => `
  <circle cx="${x}" cy="${y}" r="64" fill="${yellow}"/>
  <g transform="translate(${x - 52} ${y - 52}) scale(4.33)" fill="none" stroke="#191a1d" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`;

/**
 * Shaft and head belong in one path: at partial opacity, separate ones would look brighter where
 * they overlap.
 */
const arrow = (path) => `<path d="${path}" fill="none" stroke="#fffffe" stroke-opacity="0.8" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * Drawings use twice the final size and are halved here, so coordinates in `tips` are double those
 * of the picture. Odd heights are rounded: 927 becomes 464, 2559 becomes 1280.
 */
const tip = (number, height, drawing) => ({
  name: `tips_${number}`,
  width: width / 2,
  height: Math.round(height / 2),
  scales: [1],
  colours: 64,
  dither: 0.3,
  drawing: `<g transform="scale(0.5)">${drawing}</g>`,
});

/**
 * Positions are absolute, so parts that belong together have to be moved together. In hint 4 the
 * handles sit on three corners of the frame: 560 + 1130 gives x 1690, and 330 + 620 gives y 950.
 * In hint 8 the arrow ends near 1932 172, towards the upper right, where the button named in the
 * text is.
 */
const tips = [
  tip(1, 927, `
    ${plate}
    ${drawnTool('add_words', 200, 250, 170)}
    ${words('在图上写一句话', 520, 330)}
    ${small('点“加字”，再改成你想说的', 526, 450)}`),
  tip(2, 927, `
    ${plate}
    ${drawnTool('ai_text', 200, 250, 170)}
    ${words('想不出写什么？', 520, 330)}
    ${small('“AI加字”看着画面，替你选一句诗', 526, 450)}`),
  tip(3, 2559, `
    ${card(330, 240, 1590, 1380)}
    ${frame(470, 380, 1310, 560)}
    ${words('明月松间照', 640, 610, 190)}${words('清泉石上流', 640, 850, 190)}
    ${touch(1560, 800)}
    ${words('点一下文字', 470, 1280)}
    ${small('换内容、字体、大小、颜色和排列方向', 476, 1400)}
    ${small('再拖一拖，放到合适的地方', 476, 1500)}`),
  tip(4, 2280, `
    ${card(330, 90, 1590, 1420)}
    ${frame(560, 330, 1130, 620)}
    ${touch(960, 640)}${touch(1290, 640)}
    ${arrow('M830 640H700M745 595L700 640L745 685')}${arrow('M1420 640H1550M1505 595L1550 640L1505 685')}
    ${handle(560, 330, '<path d="M8 8l8 8M16 8l-8 8"/>')}
    ${handle(1690, 330, '<g stroke-width="2.6"><path d="M7 12h.01M12 12h.01M17 12h.01"/></g>')}
    ${handle(1690, 950, '<path d="M16.6 9.2A5.4 5.4 0 1 0 17.4 12"/><path d="M17.2 6v3.4h-3.4"/>')}
    ${small('删除', 497, 230)}${small('更多操作', 1560, 230)}${small('旋转', 1628, 1085)}
    ${words('两指放大缩小', 560, 1290)}
    ${small('拖动、旋转、叠放都在选中之后', 566, 1410)}`),
  tip(5, 927, `
    ${plate}
    ${drawnTool('composition', 200, 250, 170)}
    ${words('换个画面比例', 520, 330)}
    ${small('“构图”里还有圆窗、花窗和相框', 526, 450)}`),
  tip(6, 927, `
    ${plate}
    ${drawnTool('sticker', 200, 250, 170)}${drawnTool('image', 530, 250, 170)}
    ${words('添些小东西', 850, 330)}
    ${small('“贴纸”随手贴，“加图”叠照片', 856, 450)}`),
  tip(7, 927, `
    ${plate}
    ${drawnTool('image_edit', 200, 250, 170)}${drawnTool('watermark', 530, 250, 170)}
    ${words('修一修，盖个印', 850, 330)}
    ${small('“修图”调照片，“水印”留名字', 856, 450)}`),
  tip(8, 2433, `
    ${card(430, 690, 1480, 650)}
    ${words('做好了？', 560, 900, 170)}
    ${words('点右上角的“下一步”', 560, 1110)}
    ${small('发布给大家看，也可以同时存进相册', 566, 1230)}
    ${arrow('M1500 800C1700 700 1880 480 1930 180M1850 270L1932 172L1990 285')}`),
];

/**
 * `colours` follows the spread and so replaces any value that `icon` may set. The two `btn_`
 * entries written as plain objects bring their own colours and boxes. `tips` is spread into the
 * list, so icons and hints leave as one flat array.
 */
export const toolbar = [
  ...Object.entries(tools).map(([name, drawn]) => ({ ...icon(`pe_toolbar_${name}_off`, 19, drawn), colours: 32 })),
  { ...icon('pe_toolbar_ai_text', 19, aiText), colours: 32 },
  icon('pe_toolbar_text', 32, letters),
  icon('pe_toolbar_text_vertical', 32, column),
  icon('pe_toolbar_add', 60, addTile),
  { name: 'btn_delete_top', width: 18, height: 18, colours: 32, drawing: deleteBadge },
  { name: 'btn_add_image', width: 28, height: 28, colours: 32, drawing: addPage },
  icon('btn_add_music', 16, '<path d="M9 17.5V5l10-2v12.5"/><circle cx="6.5" cy="17.5" r="2.5"/><circle cx="16.5" cy="15.5" r="2.5"/>'),
  ...tips,
];
