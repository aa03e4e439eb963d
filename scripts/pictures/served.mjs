/** Pictures that the app loads by URL, from the local service or from the company's servers. */
import { mountains, paper, seal, text, wash } from './ink.mjs';

/**
 * The avatar's drawing and its entry in the list share this size, so the background fills the
 * picture exactly.
 */
const size = 400;

/** The default avatar: a moon above hills. */
export const avatar = `
  <rect width="${size}" height="${size}" fill="#3d4a52"/>
  ${wash(200, 150, 190, 190, '#dfe0d2', 0.35)}
  <circle cx="200" cy="150" r="62" fill="${paper}"/>
  ${mountains({ seed: 9, y: 190, width: size, height: 110, strength: 0.75, colour: '#26313a' })}
  ${mountains({ seed: 23, y: 262, width: size, height: 110, strength: 1, colour: '#182026' })}`;

/** The watermark for videos: white text with a slight shadow, readable on any colour. */
const watermark = `
  <g transform="translate(1.5 1.5)">${text('Quillet', 44, 38, 30, { colour: '#000', opacity: 0.35, weight: 700 })}</g>
  ${text('Quillet', 44, 38, 30, { colour: '#fffffe', opacity: 0.92, weight: 700 })}
  ${seal('句', 6, 12, 30, { worn: false })}`;

/**
 * Ten corners, 36 degrees apart, alternate between the full radius and 0.46 of it. Subtracting 90
 * degrees puts the first corner straight above the centre: star(48, 49, 25) starts at 48.0,24.0,
 * and its inner corners lie 11.5 from the centre.
 */
function star(cx, cy, radius) {
  const points = Array.from({ length: 10 }, (_, index) => {
    const angle = ((index * 36 - 90) * Math.PI) / 180;
    const reach = index % 2 === 0 ? radius : radius * 0.46;
    return `${(cx + Math.cos(angle) * reach).toFixed(1)},${(cy + Math.sin(angle) * reach).toFixed(1)}`;
  });
  return `<polygon points="${points.join(' ')}" fill="#FED714" stroke="#FED714" stroke-width="2.4" stroke-linejoin="round"/>`;
}

/**
 * Centre and radius of each star, by the number of stars. The radius falls from 25 to 13 as stars
 * are added, so that they stay inside the ring of radius 42.5.
 */
const starPlaces = {
  1: [[48, 49, 25]],
  2: [[32, 49, 15], [64, 49, 15]],
  3: [[48, 33, 13], [31, 61, 13], [65, 61, 13]],
};

/**
 * Takes 1, 2 or 3; another number has no places and throws.
 */
const level = (stars) => `
  <circle cx="48" cy="48" r="46" fill="#23262b"/>
  <circle cx="48" cy="48" r="42.5" fill="none" stroke="#FED714" stroke-opacity="0.5" stroke-width="1.6"/>
  ${starPlaces[stars].map((place) => star(...place)).join('')}`;

export const served = [
  { name: 'user-default-avatar', folder: 'service/pages', width: size, height: size, scales: [1], drawing: avatar },
  { name: 'watermark', folder: 'service/pages', width: 160, height: 54, scales: [1], drawing: watermark },
  ...[1, 2, 3].map((stars) => ({
    name: `l${stars}-big`, folder: 'service/stars', width: 96, height: 96, scales: [1], colours: 64, drawing: level(stars),
  })),
];
