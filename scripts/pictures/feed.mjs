/** The marks of the home feed, and the header of the weekly picks. */
import { brush, cinnabar, mountains, text } from './ink.mjs';

const line = (drawing, width = 1.8) =>
  `<g fill="none" stroke="#fffffe" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${drawing}</g>`;

const squares = [
  [0.6, 0.6],
  [5.7, 0.6],
  [0.6, 5.7],
  [5.7, 5.7],
]
  .map(([x, y]) => `<rect x="${x}" y="${y}" width="3.7" height="3.7" rx="0.8" fill="#fffffe"/>`)
  .join('');

/** A leaf of laurel at this height, on both sides. */
const laurel = [
  [4.6, 19.5, 50],
  [2.6, 14.6, 15],
  [2.8, 9.2, -12],
  [5.3, 4.6, -38],
]
  .map(([x, y, turn]) => `<ellipse cx="${x}" cy="${y}" rx="1.5" ry="3.1" transform="rotate(${-turn} ${x} ${y})" fill="#fffffe"/>`)
  .join('');

const wreath = `
  ${laurel}<g transform="translate(28 0) scale(-1 1)">${laurel}</g>
  <circle cx="14" cy="12" r="8.6" fill="#fffffe"/>`;

const bubble = `
  <path d="M14 3h122a11 11 0 0 1 11 11v62a11 11 0 0 1-11 11H85L75 102 65 87H14A11 11 0 0 1 3 76V14A11 11 0 0 1 14 3z" fill="#FED714"/>
  ${text('写下你的', 75, 40, 25, { font: brush, anchor: 'middle', colour: '#191a1d' })}
  ${text('第一幅', 75, 70, 25, { font: brush, anchor: 'middle', colour: '#191a1d' })}`;

/** Two people, one still a faint outline. */
const nobody = `
  <g fill="none" stroke="#8b8d93" stroke-width="2.4" stroke-linecap="round">
    <circle cx="27" cy="25" r="10"/><path d="M8 57c1-12 8.5-18 19-18s18 6 19 18"/>
    <path d="M44 16a9 9 0 0 1 2 17.500M52 41c6 2.5 9.5 7.5 10 16" stroke-dasharray="3 5"/>
  </g>`;

const header = `
  <defs><linearGradient id="dusk" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#24303b"/><stop offset="0.6" stop-color="#6d6a66"/><stop offset="1" stop-color="#c79a6a"/>
  </linearGradient></defs>
  <rect width="390" height="200" fill="url(#dusk)"/>
  <circle cx="306" cy="66" r="19" fill="${cinnabar}" opacity="0.85"/>
  ${mountains({ seed: 12, y: 96, width: 390, height: 70, strength: 0.35, peaks: 4 })}
  ${mountains({ seed: 31, y: 128, width: 390, height: 76, strength: 0.75, peaks: 3 })}`;

export const feed = [
  { name: 'search', width: 20, height: 20, colours: 16, drawing: line('<circle cx="8.7" cy="8.7" r="6.3"/><path d="M13.4 13.400l4.6 4.6"/>') },
  { name: 'btn_tags', width: 10, height: 10, colours: 16, drawing: squares },
  { name: 'share2', width: 18, height: 22, colours: 16, drawing: line('<path d="M5.5 8.300H2v11.700h14V8.300h-3.500M9 13V2M5.2 5.500L9 1.800l3.8 3.7"/>', 1.6) },
  { name: 'close', width: 30, height: 30, colours: 16, drawing: line('<circle cx="15" cy="15" r="13.5"/><path d="M10 10l10 10M20 10L10 20"/>', 1.5) },
  { name: 'rank_icon', width: 28, height: 25, colours: 32, drawing: wreath },
  { name: 'no_follows', width: 70, height: 70, colours: 32, drawing: nobody },
  { name: 'create_hint', width: 150, height: 106, colours: 48, drawing: bubble },
  { name: 'feature_background', width: 390, height: 200, scales: [1, 2], colours: 96, drawing: header },
];
