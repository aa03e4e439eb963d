/** The buttons for creating a work, and the animation of the provenance check. */
import { boat, brush, mountains, text, wash } from './ink.mjs';
import { icon } from './panels.mjs';

const yellow = '#FED714';

/** A tile with its title on a dark background with distant hills. */
const tile = (name, width, height, title, line, { seed, size, sign }) => ({
  name,
  width,
  height,
  colours: 128,
  drawing: `
    <linearGradient id="ground" x1="0" y1="0" x2="0.4" y2="1"><stop stop-color="#2b2d34"/><stop offset="1" stop-color="#18191d"/></linearGradient>
    <rect width="${width}" height="${height}" fill="url(#ground)"/>
    ${wash(width * 0.72, height * 0.3, width * 0.6, height * 0.5, yellow, 0.12)}
    <circle cx="${width * 0.82}" cy="${height * 0.52}" r="${height * 0.09}" fill="${yellow}" fill-opacity="0.85"/>
    ${mountains({ seed, peaks: 3, x: 0, y: height * 0.7, width, height: height * 0.24, strength: 0.3, colour: '#8d9aa5' })}
    ${mountains({ seed: seed + 8, x: 0, y: height * 0.84, width, height: height * 0.16, strength: 0.45, colour: '#56626c' })}
    ${sign}
    ${text(title, 14, size + 14, size, { colour: '#fffdf7', font: brush, spacing: 2 })}
    ${text(line, 15, size + 32, 10.5, { colour: '#fffdf7', font: 'Noto Sans CJK SC', opacity: 0.65 })}`,
});

/**
 * The symbols are drawn on a grid of 24. Moving them by 8 centres them in the tile of 40, with a
 * margin of 8 on each side. The group gives them their yellow stroke, so a symbol needs only its
 * shapes.
 */
const entry = (name, drawn) => ({
  name,
  width: 40,
  height: 40,
  colours: 48,
  drawing: `
    <rect width="40" height="40" rx="12" fill="#27282d"/>
    <g transform="translate(8 8)" fill="none" stroke="${yellow}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`,
});

/**
 * The vertical lines run from 0 to 360 in steps of 20. The horizontal ones are counted from the
 * bottom, 266, up to 6, so the incomplete row is at the top, where the mask of `scan_grid` makes
 * the grid almost invisible.
 */
const grid = Array.from({ length: 19 }, (_, at) => `<path d="M${at * 20} 0V266"/>`).join('') +
  Array.from({ length: 14 }, (_, at) => `<path d="M0 ${266 - at * 20}H360"/>`).join('');

/**
 * In a tile the title's baseline is at `size` + 14 and the second line's at `size` + 32, so 44 and
 * 62 for the large tile but 33 and 51 for the small ones. `sign` has to be given even when empty,
 * or "undefined" would end up in the drawing. The mask of `scan_grid` goes from black to white, so
 * the grid fades in from top to bottom. `scan_ray` is 20 wider than the grid: its bright bar of
 * 360 starts at 10, and only the glow reaches beyond it on both sides.
 */
export const creating = [
  tile('create_free_design', 208, 208, '自由设计', '一张图，一句话', { seed: 17, size: 30, sign: boat(150, 184, 13, '#c8cdd2') }),
  tile('create_video_editor', 142, 98, '视频编辑', '剪一段时光', { seed: 5, size: 19, sign: '' }),
  tile('create_photo_editor', 142, 98, '图片编辑', '裁剪与调色', { seed: 31, size: 19, sign: '' }),
  entry('create_publish_photo', '<rect x="3" y="4.5" width="18" height="15" rx="2"/><path d="m3.5 16.5 5-5 4 4 2.5-2.3 5.5 4.8"/><circle cx="15.8" cy="9" r="1.5"/>'),
  entry('create_publish_gif', '<rect x="3" y="5.5" width="18" height="13" rx="2"/><path d="M9.8 10.2a2.2 2.2 0 1 0 .2 3.4v-1.5H8.6M13 9.8v4.6M16 14.4V9.8h2.6M16 12h2.2"/>'),
  entry('create_publish_video', '<rect x="2.5" y="6" width="13" height="12" rx="2"/><path d="m15.5 10.5 6-3v9l-6-3"/>'),
  entry('create_watermark_camera', '<path d="M4.5 7.5h3l1.5-2.5h6l1.5 2.5h3a1.5 1.5 0 0 1 1.5 1.5v9a1.5 1.5 0 0 1-1.5 1.5h-15A1.5 1.5 0 0 1 3 18V9a1.5 1.5 0 0 1 1.5-1.5z"/><circle cx="12" cy="13" r="3.6"/>'),
  {
    name: 'scan_grid',
    width: 360,
    height: 266,
    scales: [1, 2],
    colours: 64,
    drawing: `
      <linearGradient id="fade" x2="0" y2="1"><stop stop-color="#000"/><stop offset="1" stop-color="#fff"/></linearGradient>
      <mask id="below"><rect width="360" height="266" fill="url(#fade)"/></mask>
      <g mask="url(#below)"><rect width="360" height="266" fill="${yellow}" fill-opacity="0.16"/><g stroke="${yellow}" stroke-opacity="0.5" stroke-width="0.7">${grid}</g></g>`,
  },
  {
    name: 'scan_ray',
    width: 380,
    height: 26,
    scales: [1, 2],
    colours: 64,
    drawing: `
      <radialGradient id="glow"><stop stop-color="${yellow}" stop-opacity="0.9"/><stop offset="1" stop-color="${yellow}" stop-opacity="0"/></radialGradient>
      <ellipse cx="190" cy="13" rx="190" ry="13" fill="url(#glow)"/><rect x="10" y="12" width="360" height="2" rx="1" fill="#fff6c4"/>`,
  },
  icon('btn_fullscreen', 25, '<path d="M4 9V4h5M15 4h5v5M20 15v5h-5M9 20H4v-5"/>'),
];
