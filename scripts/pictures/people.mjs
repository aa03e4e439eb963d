/** The pages of people: the cover of those who chose none, the menu, marks for accounts elsewhere, and the name card. */
import { birds, boat, chance, cinnabar, ink, mountains, paper, pine, wash } from './ink.mjs';

const light = '#fffffe';

const line = (drawing, colour = light, width = 1.5) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${drawing}</g>`;

const dot = (x, y, radius, colour = light) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}"/>`;

/** Ripples that catch the moon, the wider the nearer. */
function glitter(x, top, bottom, seed) {
  const random = chance(seed);
  return Array.from({ length: 16 }, (_, place) => {
    const depth = place / 15;
    const reach = 3 + depth * 16 * (0.5 + random());
    const middle = x + (random() - 0.5) * 12 * (1 + depth);
    return `<path d="M${middle - reach} ${top + (bottom - top) * depth}h${2 * reach}" stroke="#f7e2b4" stroke-width="${0.6 + depth * 0.5}" stroke-linecap="round" opacity="${0.5 - depth * 0.34}"/>`;
  }).join('');
}

/** An evening on the river: a late moon, far ridges in mist, a boat on its way home. */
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

/** Somebody, with room beside. */
const somebody = '<circle cx="9" cy="7.4" r="3.900"/><path d="M2.2 19.300c.4-4.5 3-6.600 6.800-6.600s6.400 2.100 6.800 6.600"/>';
const corner = (x, y) => `<rect x="${x}" y="${y}" width="6.600" height="6.600" rx="1.200"/>`;
const code = `${corner(2.500, 2.500)}${corner(12.900, 2.500)}${corner(2.500, 12.900)}<path d="M13.200 13.200h2.400v2.400M19.500 13.200v1.500M13.200 19.500h1.500M17.300 17.300h2.200v2.200"/>`;
const tray = '<path d="M3 12.500L5.400 4h11.200L19 12.500V18H3z"/><path d="M3 12.500h4.800c.3 1.900 1.400 2.800 3.200 2.800s2.900-.9 3.200-2.800H19"/>';
const question = '<circle cx="11" cy="11" r="8.600"/><path d="M8.600 8.900a2.500 2.500 0 1 1 3.500 2.300c-.8.4-1.100.9-1.100 1.700"/>';
const sliders = '<path d="M3 6.500h8.300M16.200 6.500H19M3 15.500h2.800M10.700 15.500H19"/><circle cx="13.700" cy="6.500" r="2.400"/><circle cx="8.200" cy="15.500" r="2.400"/>';
const exchange = '<path d="M14 20h34l-8-8M50 44H16l8 8"/>';

/** What people do on the others' apps, as glyphs of our own. */
const places = {
  wechat: ['#4f7f66', '<path d="M6.500 7.500h8a2 2 0 0 1 2 2v4a2 2 0 0 1-2 2h-4l-3 2.500v-2.500h-1a2 2 0 0 1-2-2v-4a2 2 0 0 1 2-2zM18.500 11h1a2 2 0 0 1 2 2v4a2 2 0 0 1-2 2v2l-2.600-2h-3"/>'],
  tiktok: ['#5a5168', '<path d="M11 18.300V7.600l7-1.500v9.800"/><circle cx="9" cy="18.300" r="2"/><circle cx="16" cy="15.900" r="2"/>'],
  sina: ['#a3483a', '<path d="M6 11.500v3.400h2.600l6.400 3.600V8l-6.400 3.500z"/><path d="M18 10.600a4 4 0 0 1 0 5.300M9.300 15l1 4"/>'],
  kwai: ['#a8743a', '<rect x="5" y="8.500" width="10.500" height="9.500" rx="2"/><path d="M15.500 12l5-2.800v8l-5-2.700"/>'],
  xiaohongshu: ['#8d4256', '<path d="M13 9c-2-1.600-4.500-1.900-7-1.500v10.300c2.500-.4 5-.1 7 1.500 2-1.600 4.500-1.900 7-1.500V7.500c-2.500-.4-5-.1-7 1.500zM13 9v10.300"/>'],
};

const cardTop = `
  <rect width="300" height="160" fill="${paper}"/>
  ${wash(222, 44, 70, 52, '#e9b98a', 0.5)}
  <circle cx="222" cy="44" r="12" fill="${cinnabar}" opacity="0.82"/>
  ${mountains({ seed: 23, y: 26, width: 300, height: 52, strength: 0.28, peaks: 4 })}
  ${mountains({ seed: 12, x: -20, y: 56, width: 340, height: 42, strength: 0.6, peaks: 3 })}
  ${birds([[170, 28], [184, 22]], 5, ink, 0.7)}`;

const cardFoot = `
  <rect width="300" height="93" fill="${paper}"/>
  ${mountains({ seed: 44, x: -10, y: 62, width: 320, height: 24, strength: 0.24, peaks: 4 })}
  ${boat(246, 83, 7, ink)}`;

const icon = (name, drawing) => ({ name, width: 22, height: 22, colours: 16, drawing: line(drawing) });

export const people = [
  { name: 'home_default_cover', width: 390, height: 188, scales: [1, 2, 3], drawing: cover },
  icon('home_menu_add_user', `${somebody}<path d="M18 5v6M15 8h6"/>`),
  icon('home_namecard_qr', code),
  icon('home_menu_draft', tray),
  icon('home_menu_help', `${question}${dot(11, 15.600, 0.6)}`),
  icon('home_menu_settings', sliders),
  { name: 'switch_icon', width: 64, height: 64, colours: 16, drawing: line(exchange, '#000', 4) },
  ...Object.entries(places).map(([type, [colour, glyph]]) => ({
    name: `social_${type}`, width: 26, height: 26, colours: 32, drawing: dot(13, 13, 13, colour) + line(glyph, light, 1.4),
  })),
  { name: 'card_bg_top', width: 300, height: 160, drawing: cardTop },
  { name: 'card_bg_bottom', width: 300, height: 93, drawing: cardFoot },
];
