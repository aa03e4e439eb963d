/** The icons on the cards of works, in the share panel and on shared posters. */
import { ink, seal, text } from './ink.mjs';

const light = '#fffffe';

/**
 * Shapes inherit the stroke from the group, so the drawings passed in hold nothing but geometry.
 */
const lines = (drawing, colour = light, width = 1.3) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${drawing}</g>`;

/**
 * With a radius of 1.9 around 2, 10 and 18, the dots stay 0.1 inside the picture of 20 by 4.
 */
const dots = [2, 10, 18].map((x) => `<circle cx="${x}" cy="2" r="1.9" fill="${light}"/>`).join('');

/**
 * Only the path data, because it is used twice: as an outline when off and filled when on. Both
 * have the same size and position, so the heart does not jump when it changes.
 */
const heart = 'M10.5 15.7C5.8 12.5 2 9.7 2 6a4.2 4.2 0 0 1 8.5-1.7A4.2 4.2 0 0 1 19 6c0 3.7-3.8 6.5-8.5 9.7z';

const speech = lines(
  '<path d="M3.5 2h11A1.8 1.8 0 0 1 16.3 3.8v7.6a1.8 1.8 0 0 1-1.8 1.8H8.2L4.7 16v-2.8H3.5a1.8 1.8 0 0 1-1.8-1.8V3.8A1.8 1.8 0 0 1 3.5 2z"/>',
);

/**
 * The tail returns to the head along a second curve, so the arrow is a closed outline and not a
 * single line.
 */
const arrow = (width) => lines('<path d="M10 2.3l5.3 4.9L10 12V9.2C6 9.2 3.2 10.8 1.7 14.3c.3-5.2 3.2-8.6 8.3-9.2z"/>', light, width);

const bin = lines(
  '<path d="M1.8 4.8h14.4M6.3 4.8V3a1.2 1.2 0 0 1 1.2-1.2h3A1.2 1.2 0 0 1 11.7 3v1.8M3.4 4.8l.9 11.6a1.6 1.6 0 0 0 1.6 1.5h6.2a1.6 1.6 0 0 0 1.6-1.5l.9-11.6M7.3 8.4v5.8M10.7 8.4v5.8"/>',
);

/**
 * The line is thinner here because the picture is only 11 wide: the drop starts at 1.1, and half
 * of the stroke still fits beside it.
 */
const pin = lines(
  '<path d="M5.5 12C2.5 8.9 1.1 6.9 1.1 4.9a4.4 4.4 0 0 1 8.8 0c0 2-1.4 4-4.4 7.1z"/><circle cx="5.5" cy="4.9" r="1.5"/>',
  light,
  1.1,
);

/** A round grey button in the style of the coloured ones for other apps. */
const button = (drawing) => `<circle cx="28" cy="28" r="28" fill="#34363b"/>${lines(drawing, light, 2.2)}`;

/**
 * This and the next three are drawn for the round button of 56 by 56 with its centre at (28, 28).
 * They carry no stroke of their own; `button` adds it with a width of 2.2.
 */
const download = '<path d="M28 16.5v16M21.5 26.5l6.5 6.5 6.5-6.5M17 38.5h22"/>';
const flag = '<path d="M20 40V16.5c4.5-2.6 8.5 2.2 16 0v13.3c-7.5 2.2-11.5-2.6-16 0"/>';
const forward = '<path d="M31 17.5 41 27l-10 9.5v-6c-7 0-11.5 2-15 8 .5-9 5.5-15 15-15z"/>';
const blocked = '<circle cx="28" cy="22.5" r="5.5"/><path d="M17.5 39.5c.6-5.8 4.7-8.5 10.5-8.5 1.7 0 3.2.2 4.5.7M33 34.5l6.5 6.5M39.5 34.5L33 41"/>';

/** Posters are much larger than the screen, so their pictures have a single, large size. */
const onPoster = (name, width, height, drawing) => ({
  name, width: 4 * width, height: 4 * height, scales: [1], colours: 64, drawing: `<g transform="scale(4)">${drawing}</g>`,
});

/**
 * The seal fills the height of 16, and the letters start at 22, which leaves a space of 6.
 */
const wordmark = seal('句', 0, 0, 16, { worn: false }) + text('QUILLET', 22, 12.2, 11.5, { colour: ink, weight: 700, spacing: 2 });

/**
 * The seal is as high as the picture, 27, and the two lines of text beside it share the left edge
 * at 34.
 */
const provenance = seal('证', 0, 0, 27, { worn: false })
  + text('QUILLET', 34, 12, 11.5, { colour: ink, weight: 700, spacing: 2 })
  + text('原创存证 · 独一无二', 34, 24.5, 9, { colour: ink, opacity: 0.6, spacing: 1.5 });

/**
 * No stroke width is set, so it is 1, and the circle reaches 6.5 + 5.6 + 0.5 = 12.6 of the 13
 * available. The arc takes the long way round to the left, which leaves the "c" open on the right.
 */
const copyright = `<g fill="none" stroke="${ink}" stroke-linecap="round">
  <circle cx="6.5" cy="6.5" r="5.6"/><path d="M8.7 4.7a2.8 2.8 0 1 0 0 3.6"/></g>`;

/**
 * Width and height become the view box, so they must fit the coordinates of the drawing; anything
 * outside is cut off. The posters' pictures are enlarged by 4, which makes the watermark 368 by 64
 * in its single file.
 */
export const cards = [
  { name: 'btn_more', width: 20, height: 4, colours: 16, drawing: dots },
  { name: 'heart2_off', width: 21, height: 17, colours: 16, drawing: lines(`<path d="${heart}"/>`) },
  { name: 'heart2_on', width: 21, height: 17, colours: 32, drawing: `<path d="${heart}" fill="#ff4a52"/>` },
  { name: 'message_square', width: 18, height: 18, colours: 16, drawing: speech },
  { name: 'share4', width: 17, height: 17, colours: 16, drawing: arrow(1.3) },
  { name: 'delete2', width: 18, height: 20, colours: 16, drawing: bin },
  { name: 'location', width: 11, height: 13, colours: 16, drawing: pin },
  { name: 'btn_download', width: 56, height: 56, colours: 32, drawing: button(download) },
  { name: 'btn_forward', width: 56, height: 56, colours: 32, drawing: button(forward) },
  { name: 'btn_report', width: 56, height: 56, colours: 32, drawing: button(flag) },
  { name: 'btn_filter', width: 56, height: 56, colours: 32, drawing: button(blocked) },
  onPoster('watermark', 92, 16, wordmark),
  onPoster('copyright', 13, 13, copyright),
  onPoster('watermark_nft', 160, 27, provenance),
];
