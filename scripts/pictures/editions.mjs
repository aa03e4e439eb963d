/** The tiles on the home page of the professional edition, and the invitation to New Year pictures. */
import { brush, cinnabar, seal, text } from './ink.mjs';

const gold = '#f0cf8a';

/**
 * Returns a fragment without an svg element, drawn for a square of 54 units: the 52-unit ground
 * leaves a margin of 1 on every side. The gradient id is the same in every tile, so each tile
 * needs an SVG document of its own, because a repeated id resolves to the first definition.
 */
const tile = (from, to, drawing) => `
  <defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
  <rect x="1" y="1" width="52" height="52" rx="17" fill="url(#g)"/>
  <g fill="none" stroke="#fffffe" stroke-width="2.2" stroke-linecap="round" stroke-linejoin="round">${drawing}</g>`;

/**
 * Two tiles derive their drawing from this string by literal replacement. The spelling has to
 * match theirs to the last character, including zeros as in 3.500, because a replacement that
 * finds nothing leaves the text as it is without an error.
 */
const landscape = '<rect x="14" y="15" width="26" height="24" rx="3.500"/><circle cx="33" cy="22" r="2.300"/><path d="M14.500 35l8-9 6 6.500 3.500-3.500 7.500 7"/>';

/**
 * The keys become the names of the pictures. The first tile swaps the hills for two lines of
 * writing. The second moves the whole landscape by -2 and 3 to make room for the edge of a sheet
 * behind it: x 14 becomes 12, y 15 becomes 18, the circle follows, and the hills need only a new
 * starting point because the rest of their path is relative.
 */
const tiles = {
  pro_priv_icon3: tile('#f6b34c', '#e9803a', `${landscape.replace('M14.500 35l8-9 6 6.500 3.500-3.500 7.500 7', 'M19 33h16M19 28.500h9')}`),
  pro_priv_icon4: tile('#4fb6a8', '#2d8a86', `<path d="M18 12h24v20"/>${landscape.replaceAll('x="14" y="15"', 'x="12" y="18"').replace('cx="33" cy="22"', 'cx="31" cy="25"').replace('M14.500 35', 'M12.500 38')}`),
  pro_priv_icon5: tile('#8f7bd8', '#6553b4', '<path d="M27 18c-4-3-8.500-3.500-13-3v21c4.500-.5 9 0 13 3 4-3 8.500-3.500 13-3V15c-4.500-.5-9 0-13 3zM27 18v20M18.500 21.500h4M18.500 26h4M31.500 21.500h4M31.500 26h4"/>'),
  pro_priv_icon6: tile('#ef7a74', '#cf4a55', '<rect x="12" y="17" width="21" height="20" rx="4"/><path d="M33 25l8-4.500v13L33 29M20 23.500v7l6-3.500z"/>'),
  pro_priv_icon7: tile('#5aa7e6', '#3273c4', '<path d="M14 18h14M36 18h4M14 27h4M26 27h14M14 36h15M37 36h3"/><circle cx="32" cy="18" r="3.500"/><circle cx="22" cy="27" r="3.500"/><circle cx="33" cy="36" r="3.500"/>'),
  pro_priv_icon8: tile('#57bf7d', '#2f9360', '<rect x="14" y="14" width="26" height="26" rx="3.500"/><path d="M14 23h26M24 23v17M28.500 28h7M28.500 33h7"/>'),
};

/**
 * Draws around the centre of the body, which is at x and y. The body is 20 units wide before
 * scaling, so size is its final width: 30 gives a factor of 1.5, with the cord reaching 21 above
 * the centre and the tassels 28.5 below it.
 */
const lantern = (x, y, size) => `
  <g transform="translate(${x} ${y}) scale(${size / 20})">
    <path d="M0-14v4" stroke="${gold}" stroke-width="1.500"/><ellipse rx="10" ry="8.500" fill="#e2402f"/>
    <path d="M-5-7.500c-2 5-2 10 0 15M5-7.500c2 5 2 10 0 15M0-8.500v17" stroke="#b3261e" fill="none"/>
    <rect x="-5" y="-10.500" width="10" height="2.500" fill="${gold}"/><rect x="-5" y="8" width="10" height="2.500" fill="${gold}"/><path d="M-2 11v6M0 11v8M2 11v6" stroke="${gold}"/>
  </g>`;

/**
 * The percentages make the ground fill whatever viewport it is placed in, so the header and the
 * wide slide can share it despite their different sizes. It has to come first, because later parts
 * are painted over it.
 */
const night = `
  <defs><linearGradient id="r" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="#d23a2a"/><stop offset="1" stop-color="#8d1a17"/></linearGradient></defs>
  <rect width="100%" height="100%" fill="url(#r)"/>`;

const clouds = (x, y, size) =>
  `<g transform="translate(${x} ${y}) scale(${size})" fill="none" stroke="${gold}" stroke-width="2" opacity="0.55"><path d="M0 20c0-8 10-9 12-3 1-12 18-12 19 0 4-6 14-3 13 4H0M8 27h28M16 33h22"/></g>`;

/**
 * Laid out in the 390 by 152 units given in the list of editions; both texts are anchored at 195,
 * half the width.
 */
const header = `${night}
  ${clouds(16, 96, 1.2)}${clouds(300, 44, 1.3)}${lantern(326, 40, 30)}${lantern(360, 76, 20)}${lantern(60, 44, 24)}
  ${text('新年头像', 195, 100, 46, { font: brush, anchor: 'middle', colour: gold })}
  ${text('换上自己的姓，红红火火过年', 195, 126, 13, { anchor: 'middle', colour: '#fff3dc' })}`;

/**
 * The radius of 26.5 is half the height of 53, which makes the ends semicircles. The lanterns at
 * 34 and 292 are equally far from the centre at 163, so a new width means moving all of them.
 */
const invitation = `
  <rect x="1" y="1" width="324" height="53" rx="26.500" fill="${gold}"/>
  ${lantern(34, 27, 22)}${lantern(292, 27, 22)}
  ${text('分享给好友，一起换新年头像', 163, 33, 16, { font: brush, anchor: 'middle', colour: cinnabar })}`;

/**
 * Uses the 380 by 120 units of the wide pictures. The baseline of the sample character is 17 below
 * the centre of the disc, so that the glyph itself appears centred in it.
 */
const slide = `${night}${clouds(196, 66, 1.1)}${lantern(258, 38, 26)}${lantern(346, 32, 20)}
  <circle cx="304" cy="68" r="36" fill="#b3261e" stroke="${gold}" stroke-width="3"/>${text('李', 304, 85, 48, { font: brush, anchor: 'middle', colour: gold })}
  ${text('新年头像', 22, 56, 34, { font: brush, colour: gold })}${text('领取您的姓氏头像', 24, 78, 11, { colour: '#fff3dc' })}`;

/** Three pictures on a table. */
const leaf = (x, y, turn, ground, drawing) =>
  `<g transform="translate(${x} ${y}) rotate(${turn})"><rect x="-24" y="-32" width="48" height="64" rx="2" fill="${ground}" stroke="#fffffe" stroke-width="2"/>${drawing}</g>`;
/**
 * The drawing on each leaf is relative to the centre of that leaf and turns with it. The middle
 * leaf comes last so that it lies on top of its two tilted neighbours.
 */
const templates = `
  <rect width="100%" height="100%" fill="#2f5d62"/><circle cx="300" cy="60" r="78" fill="#3b7075"/>
  ${leaf(250, 66, -12, '#f3eee2', '<circle cx="5" cy="-6" r="15" fill="#7aa5c4"/><path d="M-15-20v22" stroke="#2b2a28" stroke-width="4"/>')}
  ${leaf(346, 64, 11, '#e8893a', '<circle r="17" cy="2" fill="#fff8ec"/><circle r="11" cy="2" fill="#7b2f1a"/>')}
  ${leaf(298, 58, -1, '#fbf5e6', `<rect x="-20" y="-28" width="40" height="7" fill="${cinnabar}"/>${text('8', 0, 10, 32, { anchor: 'middle', colour: cinnabar, weight: 700 })}<path d="M-14 20h28" stroke="#a99"/>`)}
  ${text('换一种样子', 22, 54, 34, { font: brush, colour: '#fffaf0' })}${text('挑个模板，放进你的照片', 24, 76, 11, { colour: '#fffaf0' })}${seal('新', 200, 26, 20)}`;

/**
 * The inner svg doubles everything: a slide is drawn in 380 by 120 units and comes out at 760 by
 * 240, so a radius of 36 becomes 72. Its viewBox is also what percentages in the drawing refer to.
 */
const wide = (name, drawing) => ({
  name, folder: 'service/feed', width: 760, height: 240, scales: [1], colours: 128,
  drawing: `<svg width="760" height="240" viewBox="0 0 380 120">${drawing}</svg>`,
});

/**
 * The width and height are the coordinate space that each drawing was laid out in, so they have to
 * change together with it. Only the tiles carry no folder.
 */
export const editions = [
  ...Object.entries(tiles).map(([name, drawing]) => ({ name, width: 54, height: 54, scales: [1, 2, 3], colours: 96, drawing })),
  wide('banner-new-year', slide),
  wide('banner-templates', templates),
  { name: 'new-year-header', folder: 'service/feed', width: 390, height: 152, scales: [3], colours: 160, drawing: header },
  { name: 'new-year-invitation', folder: 'service/feed', width: 326, height: 55, scales: [3], colours: 64, drawing: invitation },
];
