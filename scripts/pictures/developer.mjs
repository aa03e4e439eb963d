/**
 * The pictures of the developer screens' template: a sheet of paper, and a window through which the photo is visible.
 */
import { birds, mountains, paper, wash } from './ink.mjs';

const [width, height, side] = [375, 667, 329];

const sheet = `
  <rect width="${width}" height="${height}" fill="${paper}"/>
  ${wash(90, 600, 200, 90, '#9aa39b', 0.3)}
  ${mountains({ seed: 14, y: 560, width, height: 70, strength: 0.28 })}
  ${mountains({ seed: 33, y: 600, width, height: 60, strength: 0.42 })}
  ${birds([[60, 520], [74, 512], [90, 522]], 5)}`;

/** The outline of a begonia with four petals, as in the windows of Chinese gardens. */
const petal = 78;
const [near, far] = [side / 2 - petal, side / 2 + petal];
const arc = (x, y) => `A${petal} ${petal} 0 0 1 ${x} ${y}`;
const hole = `M${near} ${near}${arc(far, near)}${arc(far, far)}${arc(near, far)}${arc(near, near)}Z`;
const window = `
  <path fill="${paper}" fill-rule="evenodd" d="M0 0H${side}V${side}H0Z${hole}"/>
  <path fill="none" stroke="#23262b" stroke-width="2.5" d="${hole}"/>`;

const picture = (name, w, h, drawing) => ({ name, folder: 'samples/developer', width: w, height: h, scales: [1], colours: 128, drawing });

export const developer = [
  picture('paper', width * 2, height * 2, `<g transform="scale(2)">${sheet}</g>`),
  picture('window', side * 2, side * 2, `<g transform="scale(2)">${window}</g>`),
];
