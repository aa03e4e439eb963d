/** The small icons on works: hearts, the note for music, and the tag for works with a provenance record. */
import { brush, text } from './ink.mjs';

/**
 * One outline serves both states of the like button: `heart_off` only strokes it, `heart_on` also
 * fills it and keeps the same 1.3 stroke. Both therefore cover the same area, and the heart
 * doesn't change size when one replaces the other.
 */
const heart = 'M9 15.3C4.7 12.3 1.7 9.6 1.7 6.2a3.9 3.9 0 0 1 7.3-1.9a3.9 3.9 0 0 1 7.3 1.9c0 3.4-3 6.1-7.3 9.1z';

/**
 * The heads' right edges, at 4.7 + 1.9 = 6.6 and 11.1 + 1.9 = 13, reach just past the stems at 6.3
 * and 12.7, so heads and stems join without a gap.
 */
const note = `
  <path d="M6.3 11.7V3.6l6.4-1.3v8.1" fill="none" stroke="#fffffe" stroke-width="1.3" stroke-linejoin="round"/>
  <ellipse cx="4.7" cy="11.9" rx="1.9" ry="1.5" fill="#fffffe"/><ellipse cx="11.1" cy="10.6" rx="1.9" ry="1.5" fill="#fffffe"/>`;

/**
 * The text is anchored by its middle at 14, half of the 28 units of `icon_nft`, so it stays
 * centred if its size changes.
 */
const tag = `
  <rect x="0.5" y="0.5" width="27" height="11" rx="2.5" fill="#7e2f22" stroke="#d9a55c" stroke-width="0.8"/>
  ${text('存证', 14, 9.2, 9, { font: brush, anchor: 'middle', colour: '#f6e3b4' })}`;

const coin = `
  <circle cx="12" cy="12" r="10.2" fill="none" stroke="#191a1d" stroke-width="1.8"/>
  <path d="M7.8 6.6L12 11.6L16.2 6.6M12 11.6V18M8.4 12.2H15.6M8.4 15.1H15.6" fill="none" stroke="#191a1d" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"/>`;

/** A dark gradient at the bottom of videos, which keeps text readable. */
const shade = `
  <linearGradient id="shade" x1="0" y1="0" x2="0" y2="1"><stop stop-opacity="0"/><stop offset="0.4" stop-opacity="0.35"/><stop offset="1" stop-opacity="0.75"/></linearGradient>
  <rect width="4" height="200" fill="url(#shade)"/>`;

export const works = [
  { name: 'heart_off', width: 18, height: 17, colours: 16, drawing: `<path d="${heart}" fill="none" stroke="#fffffe" stroke-width="1.3" stroke-linejoin="round"/>` },
  { name: 'heart_on', width: 18, height: 17, colours: 32, drawing: `<path d="${heart}" fill="#ff4a52" stroke="#ff4a52" stroke-width="1.3" stroke-linejoin="round"/>` },
  { name: 'music_icon_circle', width: 16, height: 16, colours: 16, drawing: note },
  { name: 'video_shade', width: 4, height: 200, scales: [1], drawing: shade },
  { name: 'money', width: 24, height: 24, colours: 16, drawing: coin },
  { name: 'icon_nft', width: 28, height: 12, colours: 48, drawing: tag },
];
