/** Frames for dates. They get the same colour as the text, so they consist of lines with space for it. */
import { box, circle, line, solid, without } from './paths.mjs';

const scale = (x, y) => [16, 11, 6].map((radius) => `M${x - radius} ${y}A${radius} ${radius} 0 0 1 ${x + radius} ${y}`).join('');

/** Rows of waves. The lower rows cover the upper ones. */
const sea = [169, 180, 191].reduce((drawn, y, row) => {
  const places = Array.from({ length: 8 }, (_, index) => index * 32 - (row % 2) * 16);
  const cover = places.map((x) => circle(17, [x, y])).join('');
  return without(solid(cover, 0.1), drawn) + line(places.map((x) => scale(x, y)).join(''), 1.8);
}, '');

const moon = `
  <clipPath id="moon"><circle cx="100" cy="100" r="89"/></clipPath>
  <g clip-path="url(#moon)">${sea}</g>
  ${line(circle(97, [100, 100]), 3.4)}${line(circle(91, [100, 100]), 1.4)}`;

/** Two opposite corners. The month and the weekday are in the gaps. */
const corner = line('M8 146V27H27V8H112', 2.6) + line(box(8, 8, 11, 11), 2.6);
const corners = corner + `<g transform="rotate(180 100 100)">${corner}</g>`;

const notched = (inset, notch) => {
  const [near, far] = [inset, 200 - inset];
  return `M${near + notch} ${near}H${far - notch}A${notch} ${notch} 0 0 0 ${far} ${near + notch}V${far - notch}A${notch} ${notch} 0 0 0 ${far - notch} ${far}H${near + notch}A${notch} ${notch} 0 0 0 ${near} ${far - notch}V${near + notch}A${notch} ${notch} 0 0 0 ${near + notch} ${near}Z`;
};

const letter = line(notched(4, 14), 3) + line(notched(10, 13), 1.3) + line('M149 24V176', 1.3);

/** A hanging scroll between its rollers. */
const roller = (x) => line(`M${x} 9V121`, 6) + solid(box(x - 2, 1.6, 4, 5, 1) + box(x - 2, 123.4, 4, 5, 1), 0.6);
const scroll = roller(5) + roller(195) + line('M13 9H187M13 121H187', 2.6) + line('M13 14.5H187M13 115.5H187', 1.2);

export const dateFrames = [
  { name: 'date-moon', width: 200, height: 200, drawing: moon },
  { name: 'date-corners', width: 200, height: 200, drawing: corners },
  { name: 'date-letter', width: 200, height: 200, drawing: letter },
  { name: 'date-scroll', width: 200, height: 130, drawing: scroll },
];
