/** Our own icons for the apps that pictures can be shared with, and the wordmarks on saved pictures. */
import { icon } from './controls.mjs';
import { seal, text } from './ink.mjs';

const light = '#fffffe';

const mark = (colour, drawn) => `
  <circle cx="28" cy="28" r="28" fill="${colour}"/>
  <g fill="none" stroke="${light}" stroke-width="2.2" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`;

const dot = (x, y, radius = 1.5) => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${light}" stroke="none"/>`;

/** The icon for a WeChat chat: a chat message. */
const chat = mark(
  '#4f7f66',
  `<path d="M20 17.5h16a4 4 0 0 1 4 4V32a4 4 0 0 1-4 4h-7.500L22 41.500V36h-2a4 4 0 0 1-4-4V21.500a4 4 0 0 1 4-4z"/>
   ${dot(22.5, 26.8)}${dot(28, 26.8)}${dot(33.5, 26.8)}`,
);

/** The icon for WeChat Moments (朋友圈): a picture that is shared among friends. */
const moments = mark(
  '#8a6a3b',
  `<circle cx="28" cy="28" r="5"/><path d="M28 15a13 13 0 0 1 11.3 6.5M41 28a13 13 0 0 1-6.5 11.3M28 41a13 13 0 0 1-11.3-6.5M15 28a13 13 0 0 1 6.5-11.3"/>
   ${dot(40.4, 24.2)}${dot(31.8, 40.4)}${dot(15.6, 31.8)}${dot(24.2, 15.6)}`,
);

/** The icon for Weibo: a message to everybody. */
const weibo = mark(
  '#a3483a',
  '<path d="M16 25.5v5a1.6 1.6 0 0 0 1.6 1.6H21l10 5.6V18.3l-10 5.6h-3.4a1.6 1.6 0 0 0-1.6 1.6z"/><path d="M21.5 32.5l1.6 6.2"/><path d="M35.5 24.2a5.4 5.4 0 0 1 0 7.6M39 20.7a10.3 10.3 0 0 1 0 14.6"/>',
);

/** The icon for QQ: a friend, and another one behind them. */
const qq = mark(
  '#47698a',
  '<circle cx="24.5" cy="22.5" r="5.5"/><path d="M14.5 39c.6-5.8 4.4-8.5 10-8.500s9.4 2.7 10 8.500z"/><path d="M32.5 17.400a5.5 5.5 0 0 1 0 10.200M36.5 31.400c2.9 1.3 4.7 3.9 5 7.6"/>',
);

const apple = mark(
  '#3f4650',
  '<path d="M28 22.500c-2.200-1.700-4.400-2.300-6.600-1.400-3.600 1.500-4.700 5.600-3.800 9.700.9 4.200 3.700 8.700 6.900 8.700 1.400 0 2-.8 3.500-.8s2.100.8 3.500.8c3.200 0 6-4.500 6.900-8.700.9-4.100-.2-8.200-3.800-9.700-2.200-.9-4.400-.3-6.600 1.400z"/><path d="M28 22.500c-.2-3.400 1.500-6.300 5-7.200"/>',
);

/** Icons for users' accounts on other platforms: a tune, a film, a notebook. */
const tunes = mark('#3f4650', '<path d="M24 36V18.500l13-3V32.500"/><circle cx="20.5" cy="36" r="3.5"/><circle cx="33.5" cy="32.5" r="3.5"/>');
const films = mark('#b0662f', '<rect x="14.5" y="18" width="18" height="20" rx="4"/><path d="M32.5 25.500l9-5v15l-9-5z"/>');
const notebook = mark('#94434f', '<path d="M18 16.500h17a3 3 0 0 1 3 3v17a3 3 0 0 1-3 3H18zM18 16.500v23M23.500 23h9M23.500 28.500h9M23.500 34h5"/>');

const half = (drawing) => `<g transform="scale(0.5)">${drawing}</g>`;

/** White text with a slight shadow, readable on any picture. */
const wordmark =
  text('QUILLET', 1.4, 7.8, 9.4, { colour: '#000', opacity: 0.35, weight: 700, spacing: 2.2 }) +
  text('QUILLET', 1, 7.4, 9.4, { colour: light, opacity: 0.95, weight: 700, spacing: 2.2 });

/** Saved pictures are much larger than the screen, so their marks have a single, large size. */
const savedMark = (name, width, height, drawing) => ({
  name, width: 4 * width, height: 4 * height, scales: [1], colours: 64, drawing: `<g transform="scale(4)">${drawing}</g>`,
});

export const sharing = [
  { name: 'share_wechat', width: 56, height: 56, colours: 48, drawing: chat },
  { name: 'share_moments', width: 56, height: 56, colours: 48, drawing: moments },
  { name: 'share_weibo', width: 56, height: 56, colours: 48, drawing: weibo },
  { name: 'share_qq', width: 56, height: 56, colours: 48, drawing: qq },
  { name: 'sign_in_apple', width: 56, height: 56, colours: 48, drawing: apple },
  { name: 'icon_weixin', width: 28, height: 28, colours: 48, drawing: half(chat) },
  { name: 'icon_douyin', width: 28, height: 28, colours: 48, drawing: half(tunes) },
  { name: 'icon_weibo', width: 28, height: 28, colours: 48, drawing: half(weibo) },
  { name: 'icon_ks', width: 28, height: 28, colours: 48, drawing: half(films) },
  { name: 'icon_xhs', width: 28, height: 28, colours: 48, drawing: half(notebook) },
  savedMark('wm_normal', 61, 10, wordmark),
  savedMark('wm_nft', 88, 9, wordmark + seal('印', 68, 0, 9, { worn: false })),
  // The picture of a shared page that has none of its own.
  {
    name: 'share-thumbnail', folder: 'service/pages', width: 256, height: 256, scales: [1],
    drawing: `<g transform="scale(0.25)">${icon}</g>`,
  },
];
