/** The pictures of the publishing screens: the icons of the form, and the provenance certificate. */
import { boat, brush, mountains, paper, seal, text, wash } from './ink.mjs';
import { icon } from './panels.mjs';

/**
 * Shared by the highlighted close button, the banner and the loading emblem, so a change here
 * recolours all three. The golds of the certificates and the gold star are separate values.
 */
const yellow = '#FED714';

/**
 * Two diagonals from 4.8 to 10.2, centred on 7.5. The numbers only fit the 15-unit square that
 * closing draws in.
 */
const cross = 'M4.8 4.8l5.4 5.4M10.2 4.8l-5.4 5.4';
/**
 * The button is drawn in a square of 15 and scaled to the wanted size, so strokes grow with it: at
 * size 27 the factor is 1.8 and the line of 1.4 becomes about 2.5. The disc has a radius of 7.5
 * and so touches all four edges.
 */
const closing = (name, size, ground, colour) => ({
  name,
  width: size,
  height: size,
  colours: 32,
  drawing: `
    <g transform="scale(${size / 15})">
      <circle cx="7.5" cy="7.5" r="7.5" fill="${ground}"/>
      <path d="${cross}" stroke="${colour}" stroke-width="1.4" stroke-linecap="round"/>
    </g>`,
});

/** Gold edges on a dark background with hills, and space for a switch on the right. */
const banner = `
  <clipPath id="banner"><rect width="345" height="70" rx="10"/></clipPath>
  <linearGradient id="lacquer"><stop stop-color="#2b2410"/><stop offset="1" stop-color="#17171a"/></linearGradient>
  <g clip-path="url(#banner)">
    <rect width="345" height="70" fill="url(#lacquer)"/>
    ${wash(280, 16, 90, 40, yellow, 0.2)}
    <circle cx="252" cy="22" r="9" fill="${yellow}" fill-opacity="0.75"/>
    <linearGradient id="mist"><stop offset="0.55" stop-color="#000"/><stop offset="0.8" stop-color="#fff"/></linearGradient>
    <mask id="distance"><rect width="345" height="70" fill="url(#mist)"/></mask>
    <g mask="url(#distance)">
      ${mountains({ seed: 41, peaks: 3, x: 140, y: 26, width: 205, height: 26, strength: 0.34, colour: '#d8b64a' })}
      ${mountains({ seed: 9, x: 150, y: 42, width: 195, height: 20, strength: 0.5, colour: '#8a7330' })}
    </g>
  </g>
  <rect x="0.5" y="0.5" width="344" height="69" rx="9.5" fill="none" stroke="${yellow}" stroke-opacity="0.45"/>
  ${seal('存证', 16, 15, 40, { worn: false })}
  ${text('作品存证', 54, 32, 20, { colour: '#fffdf7', font: brush, spacing: 1 })}
  ${text('给原创一枚独一无二的数字印章', 54, 52, 10.5, { colour: '#fffdf7', font: 'Noto Sans CJK SC', opacity: 0.65 })}`;

/** Twelve strokes around an empty centre, each fainter than the previous one, so that a rotation is visible. */
const emblem = Array.from({ length: 12 }, (_, index) => {
  // Falls from 1 for the first stroke to 0.175 for the twelfth. More strokes need a smaller step:
  // with 0.075 the fifteenth would already be below zero.
  const strength = 1 - index * 0.075;
  // Twelve steps of 30 degrees close the circle around 125 125, the middle of the 250 image. The
  // angle is negative, so the fading tail runs anticlockwise from the bright stroke at the top,
  // and the emblem reads as turning clockwise.
  return `
    <g transform="rotate(${-index * 30} 125 125)" fill="${yellow}" fill-opacity="${strength}">
      <path d="M125 14q9 26 0 50q-9-24 0-50z"/>
      <circle cx="125" cy="76" r="2.6"/>
    </g>`;
}).join('');

/**
 * The path is a star with its four tips at distance 1 from the centre, so size is the reach in
 * pixels and x and y are the middle. The outline is scaled too: at size 26 its 0.06 becomes about
 * 1.6. A star fits its picture only if the middle is at least size from each edge, as with 10.5 12
 * and size 10 in 21 by 24.
 */
const star = (x, y, size) =>
  `<path transform="translate(${x} ${y}) scale(${size})" fill="#fff3b0" stroke="#191a1d" stroke-opacity="0.25" stroke-width="0.06"
     d="M0-1Q.14-.14 1 0Q.14.14 0 1Q-.14.14-1 0Q-.14-.14 0-1z"/>`;

/** A broken seal. */
const broken = `
  ${wash(102, 116, 88, 12, '#000', 0.5)}
  <clipPath id="left"><path d="M40 0H112L98 38 114 66 94 92 104 133H40z"/></clipPath>
  <clipPath id="right"><path d="M112 0H190V133H104L94 92 114 66 98 38z"/></clipPath>
  <g clip-path="url(#left)" transform="rotate(-7 100 120) translate(-6 0)">${seal('未成存证', 56, 20, 88)}</g>
  <g clip-path="url(#right)" transform="rotate(6 110 120) translate(6 2)">${seal('未成存证', 56, 20, 88)}</g>
  <g fill="#b5382a"><path d="M20 96l9-5 4 8-8 5zM174 104l8-6 5 9zM34 112l5-3 3 5z"/></g>`;

/**
 * Draws the top left corner, a long angle with a shorter one inside it, and turns it about its own
 * point. Moving is written before turning, so x and y remain the place on the sheet: at 320 10
 * with 90 degrees the arms run left and down, as the top right corner needs.
 */
const corner = (x, y, turn) =>
  `<path transform="translate(${x} ${y}) rotate(${turn})" d="M0 26V0H26M6 20V6H20" fill="none" stroke="#a98b2c" stroke-width="1.4"/>`;

/**
 * Later parts cover earlier ones: paper, a pale wash, two ranges of hills and the boat, all cut to
 * the rounded sheet, then the frame and corners on top. The hills start low, at 392 of 470, which
 * leaves the upper part clear. The corner points lie 10 inside the sheet, so they must follow a
 * change of width or height.
 */
const certificate = `
  <clipPath id="sheet"><rect width="330" height="470" rx="8"/></clipPath>
  <g clip-path="url(#sheet)">
    <rect width="330" height="470" fill="${paper}"/>
    ${wash(165, 150, 220, 240, '#fffaf0', 0.9)}
    ${mountains({ seed: 41, peaks: 3, y: 392, width: 330, height: 44, strength: 0.14, colour: '#5b6b73' })}
    ${mountains({ seed: 23, y: 424, width: 330, height: 36, strength: 0.2, colour: '#43525b' })}
    ${boat(262, 452, 11, '#43525b')}
  </g>
  <rect x="6" y="6" width="318" height="458" rx="4" fill="none" stroke="#a98b2c" stroke-opacity="0.6"/>
  ${corner(10, 10, 0)}${corner(320, 10, 90)}${corner(320, 460, 180)}${corner(10, 460, 270)}`;

/** A gold star with a seal, for works with a provenance record. */
const goldStar = (x, y, size) => {
  // Sixteen points, alternately a tip and a notch, make eight rays. The count and the step of pi /
  // 8 below belong together: sixteen steps are one full turn.
  const points = Array.from({ length: 16 }, (_, index) => {
    // Even points reach the full size and odd ones 0.8 of it; a smaller share would make the rays
    // sharper and leave less room for the ring.
    const [angle, reach] = [(index * Math.PI) / 8, index % 2 === 0 ? size : size * 0.8];
    // Sine for x and minus cosine for y start at the top and go clockwise, since y grows downwards
    // in SVG. For goldStar(48, 38.5, 35) the first point is 48.00,3.50 and the second, with a
    // reach of 28, is 58.72,12.63.
    return `${(x + Math.sin(angle) * reach).toFixed(2)},${(y - Math.cos(angle) * reach).toFixed(2)}`;
  }).join(' ');
  // The seal is 0.76 of the size wide and is moved back by half of that, 0.38, to sit in the
  // middle. Its corners are then about 0.54 of the size from the centre, inside the ring at 0.64,
  // which in turn stays inside the notches at 0.8.
  return `
    <linearGradient id="gold" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#ffe89a"/><stop offset="0.55" stop-color="#e3b53a"/><stop offset="1" stop-color="#a77a17"/></linearGradient>
    <polygon points="${points}" fill="url(#gold)" stroke="#7a560c" stroke-opacity="0.5" stroke-width="0.6"/>
    <circle cx="${x}" cy="${y}" r="${size * 0.64}" fill="none" stroke="#fff6d0" stroke-opacity="0.8" stroke-width="0.8"/>
    ${seal('证', x - size * 0.38, y - size * 0.38, size * 0.76, { worn: false })}`;
};

/** The certificate of a single picture: its heading, and space for the text that the app adds. */
const smallCertificate = `
  <clipPath id="small"><rect width="330" height="270" rx="8"/></clipPath>
  <g clip-path="url(#small)">
    <rect width="330" height="270" fill="${paper}"/>
    ${wash(165, 90, 220, 140, '#fffaf0', 0.9)}
    ${mountains({ seed: 41, peaks: 3, y: 206, width: 330, height: 40, strength: 0.14, colour: '#5b6b73' })}
    ${mountains({ seed: 23, y: 236, width: 330, height: 30, strength: 0.2, colour: '#43525b' })}
    ${boat(272, 258, 10, '#43525b')}
  </g>
  <rect x="6" y="6" width="318" height="258" rx="4" fill="none" stroke="#a98b2c" stroke-opacity="0.6"/>
  ${corner(10, 10, 0)}${corner(320, 10, 90)}${corner(320, 260, 180)}${corner(10, 260, 270)}
  ${seal('存证', 24, 22, 34, { worn: false })}
  ${text('作品存证', 54, 46, 20, { font: brush, spacing: 2 })}`;

/**
 * Width and height have to suit the numbers inside each drawing. The stars are placed by hand:
 * nft_star fits whole, from 13 to 83 across a width of 90, while nft_star2 has its middle at x = 6
 * with a size of 27, so its left part is cut off at the edge and only the right part shows.
 * publish_star1 joins three stars of sizes 26, 9 and 7 in one drawing. The gradient-rich
 * certificates and gold stars get 96 or 128 colours, the flat close buttons 32.
 */
export const publishing = [
  closing('x_close_highlight', 20, yellow, '#191a1d'),
  closing('pre_publish_tag_delete', 17, '#4a4b50', '#fffffe'),
  closing('pre_publish_music_delete', 27, '#27262b', '#fffffe'),
  icon('edit5', 14, '<path d="m4.5 19.5 1-4.5L16.2 4.3a1.6 1.6 0 0 1 2.3 0l1.2 1.2a1.6 1.6 0 0 1 0 2.3L9 18.5z"/>'),
  icon('pre_publish_music', 18, '<path d="M9 17.5V5.5l10-2v12"/><circle cx="6.5" cy="17.5" r="2.5"/><circle cx="16.5" cy="15.5" r="2.5"/>'),
  icon('pre_publish_location', 18, '<path d="M12 21.5c4.6-4.5 7-8.2 7-11.5a7 7 0 0 0-14 0c0 3.3 2.4 7 7 11.5z"/><circle cx="12" cy="10" r="2.6"/>'),
  icon('pre_publish_public', 20, '<rect x="5" y="10.5" width="14" height="10" rx="2"/><path d="M8 10.5V7.5a4 4 0 0 1 7.6-1.7M12 14.5v2"/>'),
  icon('publish_upload', 20, '<path d="M12 15.5V4M7.5 8 12 3.5 16.5 8M4 14v4.5A1.5 1.5 0 0 0 5.5 20h13a1.5 1.5 0 0 0 1.5-1.5V14"/>'),
  icon('publish_original', 20, '<path d="M12 3.5l7 2.5v5.5c0 4.5-3 7.5-7 9-4-1.5-7-4.5-7-9V6z"/><path d="m8.8 12 2.3 2.3 4.2-4.3"/>'),
  icon('publish_template', 20, '<rect x="4" y="4" width="16" height="16" rx="2"/><path d="M4 9.5h16M10 9.5V20"/>'),
  icon('btn_save', 16, '<path d="M5 4h11l3.5 3.5V18a2 2 0 0 1-2 2h-11a2 2 0 0 1-2-2V5z"/><path d="M8 4v5h7V4M8 20v-6h8v6"/>'),
  icon('btn_help', 17, '<circle cx="12" cy="12" r="9"/><path d="M9.4 9.6a2.7 2.7 0 1 1 3.8 2.5c-.8.4-1.2.9-1.2 1.8M12 17h.01"/>'),
  icon('check', 24, '<path d="m4.5 12.5 5 5L19.5 7"/>'),
  icon('rotate', 22, '<path d="M18.5 9A7.5 7.5 0 1 0 19.5 13"/><path d="M19.2 4.5V9h-4.5"/>'),
  icon('medal', 23, '<circle cx="12" cy="15" r="5.5"/><path d="m9 10.2-3.5-6.7M15 10.2l3.5-6.7M10.5 3.5 12 6.5l1.5-3M12 13l.7 1.4 1.5.2-1.1 1 .3 1.6-1.4-.8-1.4.8.3-1.6-1.1-1 1.5-.2z"/>'),
  { name: 'nft_bg', width: 345, height: 70, drawing: banner },
  { name: 'publish_loading', width: 250, height: 250, scales: [1, 2], colours: 64, drawing: emblem },
  { name: 'publish_fail', width: 205, height: 133, colours: 128, drawing: broken },
  { name: 'publish_star1', width: 65, height: 78, colours: 32, drawing: star(36, 40, 26) + star(12, 62, 9) + star(14, 16, 7) },
  { name: 'publish_star2', width: 21, height: 24, colours: 32, drawing: star(10.5, 12, 10) },
  { name: 'nft_success_bg', width: 330, height: 470, scales: [1, 2], colours: 128, dither: 0.3, drawing: certificate },
  { name: 'nft_star', width: 90, height: 77, colours: 96, drawing: goldStar(48, 38.5, 35) },
  { name: 'nft_star2', width: 35, height: 56, colours: 96, drawing: goldStar(6, 28, 27) },
  { name: 'nft_info_bg', width: 330, height: 270, colours: 128, dither: 0.3, drawing: smallCertificate },
  { name: 'nft_watermark_light', width: 25, height: 25, colours: 64, drawing: seal('证', 1, 1, 23, { worn: false }) },
];
