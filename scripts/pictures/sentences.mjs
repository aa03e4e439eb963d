/** The icons on the cards of sentences, and the button for writing a new one. */
const yellow = '#FED714';

/**
 * Strokes only, in a box of 24 units, without colour or width: both places that use it set those
 * on the surrounding group.
 */
const pencil = '<path d="m4.5 19.5 1-4.5L16.2 4.3a1.6 1.6 0 0 1 2.3 0l1.2 1.2a1.6 1.6 0 0 1 0 2.3L9 18.5zM14.2 6.3l3.5 3.5"/>';
const clip = '<path d="m19.5 11.2-7.6 7.6a4.6 4.6 0 0 1-6.5-6.5l8-8a3.1 3.1 0 0 1 4.4 4.4l-7.9 7.9a1.6 1.6 0 0 1-2.3-2.3l7.1-7.1"/>';

/**
 * Scaling by 20/24 fits the 24-unit paths into 20 units, and thins the stroke from 1.8 to 1.5.
 */
const icon = (name, drawn) => ({
  name,
  width: 20,
  height: 20,
  colours: 16,
  drawing: `<g transform="scale(${20 / 24})" fill="none" stroke="#fffffe" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`,
});

/**
 * The pencil keeps its 24 units here, so an offset of 15 centres it: 15 + 24 + 15 = 54.
 */
const round = `
  <circle cx="27" cy="27" r="27" fill="${yellow}"/>
  <g transform="translate(15 15)" fill="none" stroke="#191a1d" stroke-width="1.9" stroke-linecap="round" stroke-linejoin="round">${pencil}</g>`;

export const sentences = [
  icon('paperclip', clip),
  icon('edit4', pencil),
  { name: 'edit_circle', width: 54, height: 54, colours: 32, drawing: round },
];
