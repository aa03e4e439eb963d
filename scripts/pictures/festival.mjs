/** The theme for the Spring Festival: tab icons, the create button, the banner that a pull to refresh shows. */
import { brush, text } from './ink.mjs';

const gold = '#FED714';
const red = '#d8412f';

const lines = (drawn, colour, fill = 'none') =>
  `<g fill="${fill}" stroke="${colour}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`;

/** Icons on a square of 28 points, each an outline and its details. */
const icons = {
  // A lantern, a door's couplet, a red envelope, an ox.
  spring_index: ['<ellipse cx="14" cy="13" rx="9" ry="7.4"/>', '<path d="M14 2.6v3M10.4 5.6h7.2M10.4 20.4h7.2M14 20.6v5M11.4 22v2.4M16.6 22v2.4M14 5.8v14.4"/>'],
  spring_template: ['<path d="M14 2.8 25.2 14 14 25.2 2.8 14z"/>', '<path d="M10 11.2h8M14 8.4v11.2M10.2 15.2h7.6"/>'],
  spring_message: ['<rect x="5" y="3.6" width="18" height="20.8" rx="2.4"/>', '<path d="M5.4 9.4q8.6 6.4 17.2 0"/><circle cx="14" cy="14" r="2.2"/>'],
  spring_my: ['<path d="M8 9.6q6-3.4 12 0l-.6 8.4a5.4 5.4 0 0 1-10.8 0z"/>', '<path d="M8 9.6C4.6 9.8 3 7.4 3.6 4M20 9.6c3.4.2 5-2.2 4.4-5.6M12 19.4h.1M16 19.4h.1"/>'],
};

const tabIcons = Object.entries(icons).flatMap(([name, [outline, inside]]) => [
  { name: `${name}_off`, drawing: lines(outline + inside, '#8b8c90') },
  { name: `${name}_on`, drawing: lines(outline, red, red) + lines(inside, gold) },
]);

const create = `
  <rect x="1" y="1" width="52" height="40" rx="11" fill="${red}" stroke="${gold}" stroke-width="1.8"/>
  <path d="M27 12.4v17.2M18.4 21h17.2" stroke="${gold}" stroke-width="3" stroke-linecap="round"/>`;

const comment = `
  <path d="M14 8h39a8 8 0 0 1 8 8v25a8 8 0 0 1-8 8H33L19 60V49h-5a8 8 0 0 1-8-8V16a8 8 0 0 1 8-8z" fill="${red}" stroke="${gold}" stroke-width="2"/>
  ${text('福', 33.5, 42, 34, { font: brush, anchor: 'middle', colour: gold })}`;

const verticalText = lines(
  '<rect x="2.4" y="2.4" width="18.2" height="18.2" rx="2.4"/><path d="M15.6 6.4v10.2M11.5 6.4v6.6M7.4 6.4v8.4"/>',
  '#fffffe',
);

const banner = `
  ${text('新春快乐', 75, 24.4, 25, { font: brush, anchor: 'middle', colour: gold, spacing: 3 })}
  ${[14, 136].map((x) => `<g transform="translate(${x - 9.8} 2.4) scale(0.7)">${lines(icons.spring_index[0], red, red)}${lines(icons.spring_index[1], gold)}</g>`).join('')}`;

/** These pictures have a single size: three pixels per point. */
const large = (name, width, height, drawing) => ({
  name, folder: 'images/festival', width, height, scales: [1], colours: 64, drawing: `<g transform="scale(3)">${drawing}</g>`,
});

export const festival = [
  ...tabIcons.map(({ name, drawing }) => large(name, 84, 84, drawing)),
  large('spring_create', 162, 126, create),
  large('comment', 202, 200, comment),
  large('vertical_text', 69, 69, verticalText),
  large('refreshing_2021', 450, 96, banner),
];
