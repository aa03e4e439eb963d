/** The logos and stickers of the sample people. */
import { boat, brush, chance, cinnabar, ink, mountains, paper, seal, stroke, text, vertical, wash } from './ink.mjs';

/**
 * Side of the square pictures and width of the stickers. `disc` and the drawings contain its half,
 * 200, as a plain number.
 */
const size = 400;

/** Text with a white outline, as if cut out of paper. */
function cutOut(words, { x = size / 2, y, letter, colour = ink, turn = 0 }) {
  // Both copies of the text share these attributes, since the outline must lie exactly behind the
  // letters. The turn is around the anchor point, so the words stay centred on x. Half of the
  // stroke of 30 falls outside the letters, which gives a border of 15.
  const look = `font-family="${brush}" font-size="${letter}" text-anchor="middle" transform="rotate(${turn} ${x} ${y})"`;
  return `
    <text x="${x}" y="${y}" ${look} fill="#fff" stroke="#fff" stroke-width="30" stroke-linejoin="round">${words}</text>
    <text x="${x}" y="${y}" ${look} fill="${colour}">${words}</text>`;
}

/** A picture on a round piece of paper. */
const disc = (id, drawn, edge = ink) => `
  <clipPath id="${id}"><circle cx="200" cy="200" r="176"/></clipPath>
  <circle cx="200" cy="200" r="190" fill="${paper}"/>
  <g clip-path="url(#${id})">${drawn}</g>
  <circle cx="200" cy="200" r="183" fill="none" stroke="${edge}" stroke-width="6"/>`;

/**
 * Each drop runs 34 units down and 10 to the left. Drops near the edge leave the square, and the
 * circle of `disc` cuts them off.
 */
const rain = (seed) => {
  const random = chance(seed);
  return Array.from({ length: 26 }, () => {
    const [x, y] = [random() * size, random() * size];
    return stroke([x, y], [x - 5, y + 16], [x - 10, y + 34], 1.6, '#4f7d8c', 0.7);
  }).join('');
};

/**
 * Three wisps of steam rise from y 150 to 66, above the rim of the bowl at 182.
 */
const bowl = `
  ${[130, 200, 270].map((x) => stroke([x, 150], [x + 34, 112], [x, 66], 7, '#fffffe', 0.9)).join('')}
  <path d="M62 182H338Q330 300 244 316H156Q70 300 62 182Z" fill="#fffffe"/>
  <path d="M86 214Q200 238 314 214" fill="none" stroke="${cinnabar}" stroke-width="9" stroke-linecap="round"/>`;

/**
 * The first argument of `disc` is the id of its clip path, so each round picture has a different
 * one.
 */
const pictures = {
  'logo-zhixia': `${vertical(['知夏'], 150, 46, 168, { colour: '#fffffe', font: brush, step: 0.94 })}${seal('手作', 262, 236, 104, { worn: false })}`,
  'logo-lake': disc('lake', `
    ${wash(270, 120, 120, 120, cinnabar, 0.25)}<circle cx="270" cy="118" r="34" fill="${cinnabar}" fill-opacity="0.85"/>
    ${mountains({ seed: 12, y: 130, width: size, height: 110, strength: 0.6 })}${mountains({ seed: 31, y: 190, width: size, height: 100, strength: 0.9 })}
    ${boat(170, 320, 40)}`),
  'logo-kitchen': `${bowl}${text('晚晴食单', 200, 386, 64, { colour: '#fffffe', font: brush, anchor: 'middle' })}`,
  'sticker-rain': disc('rain', `<rect width="400" height="400" fill="#dbe8e6"/>${rain(7)}${text('听雨', 200, 248, 136, { font: brush, anchor: 'middle', colour: '#23434d' })}`, '#4f7d8c'),
};

/**
 * Letter size and word length belong together: four characters of 92 take about 368 units and five
 * of 70 about 350. With the border of 15 on both sides, the longer of the two just fits into 400.
 */
const words = {
  'sticker-summer': cutOut('夏天快乐', { y: 122, letter: 92, colour: '#2f7d5b', turn: -7 }),
  'sticker-today': cutOut('今日份开心', { y: 118, letter: 70, colour: '#d9662b', turn: 5 }),
  'sticker-dinner': cutOut('好好吃饭', { y: 122, letter: 92, colour: cinnabar, turn: -4 }),
};

/**
 * Only the height differs between the groups. The keys become the names, so they must be unique
 * across both.
 */
const all = (drawings, height) =>
  Object.entries(drawings).map(([name, drawing]) => ({
    name, folder: 'samples/own', width: size, height, scales: [1], colours: 128, drawing,
  }));

export const ownPictures = [...all(pictures, size), ...all(words, 180)];
