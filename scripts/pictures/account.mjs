/** The pictures of the sign-in screens: the app's logo and motto, and the symbols for gender. */
import { brush, mountains, paper, seal, text, wash } from './ink.mjs';

/** The app's icon with fewer details, for small sizes. */
const logo = `
  <clipPath id="tile"><rect width="72" height="72" rx="16"/></clipPath>
  <g clip-path="url(#tile)">
    <rect width="72" height="72" fill="${paper}"/>
    ${wash(36, 30, 40, 30, '#fffaf0', 0.8)}
    ${mountains({ seed: 9, y: 40, width: 72, height: 18, strength: 0.35, colour: '#43525b' })}
    ${mountains({ seed: 23, y: 52, width: 72, height: 18, strength: 0.85, colour: '#2c343a' })}
    ${text('句', 35, 50, 45, { font: brush, anchor: 'middle' })}
    ${seal('一图', 56, 9, 14, { worn: false })}
  </g>`;

/**
 * The text is anchored at its middle, and 107 lies 2 to the right of the centre of the picture,
 * which is 210 wide.
 */
const slogan = text('为眼前风景，题一句诗', 107, 19, 20, { colour: '#fffdf7', font: brush, anchor: 'middle', spacing: 1 });

/**
 * The shapes in `path` inherit the stroke and the empty fill from the group, so a circle stays an
 * outline unless it sets its own fill.
 */
const line = (colour, path) =>
  `<g fill="none" stroke="${colour}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">${path}</g>`;

/**
 * None of these sets `scales`, so `draw.mjs` writes each at 1, 2 and 3 times its size: 72, 144 and
 * 216 pixels for the logo.
 */
export const account = [
  { name: 'logo2', width: 72, height: 72, drawing: logo },
  { name: 'slogan', width: 210, height: 24, colours: 32, drawing: slogan },
  { name: 'male', width: 24, height: 24, colours: 32, drawing: line('#7db4e8', '<circle cx="10" cy="14" r="5.6"/><path d="M14.1 9.9 19.5 4.5M14.8 4.5h4.7v4.7"/>') },
  { name: 'female', width: 24, height: 24, colours: 32, drawing: line('#eb9bab', '<circle cx="12" cy="9" r="5.6"/><path d="M12 14.6v6.6M8.8 18h6.4"/>') },
];
