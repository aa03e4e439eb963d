/** Tab icons, buttons and the daily card, all with the same line width and corner radius. */
import { birds, boat, brush, mountains, paper, seal, text, vertical, wash } from './ink.mjs';

const yellow = '#FED714';

/**
 * `fill` is inherited just like the stroke. With the default, closed shapes stay empty; a filled
 * tab icon passes its own colour.
 */
const line = (colour, drawn, fill = 'none') =>
  `<g fill="${fill}" stroke="${colour}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`;

/**
 * Each shape is closed, as the selected tab fills it. The keys become part of the file names and
 * must also exist in `details`: a missing one would put the word "undefined" into the drawing,
 * which is why `my` has an empty string there.
 */
const outlines = {
  home: '<path d="M4 10.6 12 4l8 6.6V18a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2z"/>',
  template: '<rect x="4" y="4" width="16" height="16" rx="2"/>',
  message: '<path d="M6 4.5h12a2 2 0 0 1 2 2v8.5a2 2 0 0 1-2 2h-6.5L7 20.5V17H6a2 2 0 0 1-2-2V6.5a2 2 0 0 1 2-2z"/>',
  my: '<circle cx="12" cy="8.2" r="4"/><path d="M4.5 20c.7-4 3.5-6 7.5-6s6.8 2 7.5 6z"/>',
};

/** The details inside an outline. On a filled icon they are dark. */
const details = {
  home: '<path d="M9.5 15.5h5"/>',
  template: '<path d="M15.8 7.8v6M12.2 7.8v3.6M7.6 16.4h3"/>',
  message: '<path d="M8.5 9h7M8.5 12.5h4"/>',
  my: '',
};

/**
 * Two pictures for each tab, for example `index_home_off` and `index_home_on`. When off, outline
 * and details share one grey group. When on, the outline is filled, so the details follow in a
 * second, dark group; drawn earlier, they would be hidden below the fill.
 */
const tabIcons = Object.keys(outlines).flatMap((name) => [
  { name: `index_${name}_off`, width: 24, height: 24, colours: 16, drawing: line('#8b8c90', outlines[name] + details[name]) },
  { name: `index_${name}_on`, width: 24, height: 24, colours: 16, drawing: line('#fffffe', outlines[name], '#fffffe') + line('#131518', details[name]) },
]);

/**
 * The plus is centred on (19, 14), the middle of the button, and both arms are 11.6 long.
 */
const create = `
  <rect width="38" height="28" rx="8" fill="${yellow}"/>
  <path d="M19 8.2v11.6M13.2 14h11.6" stroke="#191a1d" stroke-width="2.4" stroke-linecap="round"/>`;

/**
 * Half of the stroke lies outside the radius, so the ring reaches 20.6 + 0.8 = 21.4 from the
 * centre and just fits into the 43 pixels. The faint black disc keeps the light cross visible on a
 * bright background.
 */
const cross = `
  <circle cx="21.5" cy="21.5" r="20.6" fill="#000" fill-opacity="0.25" stroke="#fffffe" stroke-width="1.6"/>
  <path d="M15 15l13 13M28 15L15 28" stroke="#fffffe" stroke-width="1.8" stroke-linecap="round"/>`;

/** The daily card. Its lower third is empty, because the app shows the check-in streak and the button there. */
const daily = `
  <clipPath id="card"><rect width="279" height="301" rx="12"/></clipPath>
  <g clip-path="url(#card)">
    <rect width="279" height="301" fill="${paper}"/>
    ${wash(70, 62, 70, 70, '#c86a45', 0.4)}
    <circle cx="70" cy="62" r="19" fill="#c4583c" fill-opacity="0.92"/>
    ${mountains({ seed: 41, peaks: 3, y: 96, width: 279, height: 46, strength: 0.26, colour: '#5b6b73' })}
    ${mountains({ seed: 9, y: 124, width: 279, height: 46, strength: 0.5, colour: '#43525b' })}
    ${wash(140, 206, 240, 26, paper, 1)}
    ${boat(92, 192, 13)}
    ${birds([[116, 74], [128, 67], [139, 73]], 5)}
    ${vertical(['苟日新', '日日新', '又日新'], 246, 24, 21, { font: brush, gap: 1.4 })}
    ${seal('日新', 183, 98, 20)}
  </g>`;

/** The buttons beside the message input. */
const messageButtons = {
  chat_keyboard: `<circle cx="16" cy="16" r="12.5"/><path d="M10.5 12.4h.01M14.2 12.4h.01M17.8 12.4h.01M21.5 12.4h.01M10.5 16h.01M14.2 16h.01M17.8 16h.01M21.5 16h.01M12.8 19.8h6.4"/>`,
  chat_emoji: '<circle cx="16" cy="16" r="12.5"/><path d="M11.8 12.6v1.2M20.2 12.6v1.2M10.8 18.6c1 2.3 2.9 3.5 5.2 3.5s4.2-1.2 5.2-3.5"/>',
  chat_add: '<circle cx="16" cy="16" r="12.5"/><path d="M16 10.4v11.2M10.4 16h11.2"/>',
};

/**
 * The key's pointed left side and the cross are open strokes in one group, so the cross has the
 * same width and colour as the outline.
 */
const deleteKey = '<path d="M9.8 6.5h12.7a2 2 0 0 1 2 2v11a2 2 0 0 1-2 2H9.8a2 2 0 0 1-1.5-.7L3.5 14l4.8-6.8a2 2 0 0 1 1.5-.7z"/><path d="M13 11l6 6M19 11l-6 6"/>';

/**
 * A seal of 21 placed at 2 leaves a margin of 2 on all sides of the picture of 25.
 */
const badge = seal('印', 2, 2, 21, { worn: false });

/** The app icon: the character "句" on paper, with hills below. */
export const icon = `
  <rect width="1024" height="1024" fill="${paper}"/>
  ${wash(512, 430, 560, 420, '#fffaf0', 0.8)}
  ${mountains({ seed: 9, y: 560, width: 1024, height: 260, strength: 0.35, colour: '#43525b' })}
  ${mountains({ seed: 23, y: 730, width: 1024, height: 260, strength: 0.85, colour: '#2c343a' })}
  ${text('句', 512, 700, 620, { font: brush, anchor: 'middle' })}
  ${seal('一图', 788, 150, 176)}`;

/**
 * The app icon and the favicon are written at one size only, while the others get the three
 * default scales. The keys of `messageButtons` are used as file names. Their strokes of length
 * 0.01 appear as round dots, because the round ends of the line are wider than the line is long;
 * with flat ends the keys of the keyboard would disappear.
 */
export const controls = [
  { name: 'icon', width: 1024, height: 1024, scales: [1], drawing: icon },
  { name: 'favicon', width: 48, height: 48, scales: [1], drawing: seal('句', 1, 1, 46, { worn: false }) },
  ...tabIcons,
  { name: 'create', width: 38, height: 28, colours: 32, drawing: create },
  { name: 'btn_nft', width: 25, height: 25, colours: 64, drawing: badge },
  { name: 'close2', width: 43, height: 43, colours: 32, drawing: cross },
  ...Object.entries(messageButtons).map(([name, drawn]) => ({
    name, width: 32, height: 32, colours: 16, drawing: line('#fffffe', drawn),
  })),
  { name: 'delete', width: 28, height: 28, colours: 16, drawing: line('#fffffe', deleteKey) },
  { name: 'sign_background', width: 279, height: 301, drawing: daily },
];
