/** The pictures of the photo editor's panels: small icons that the app tints, and previews of shadows. */

/** The icons of the markup editor's menu. */
const menu = {
  fonts: '<path d="M5 19.5 11.2 4.5h1.6L19 19.5M7.6 14h8.8M3.5 19.5h4M16 19.5h4.5"/>',
  sizes: '<path d="M3 8V5.5h11V8M8.5 5.5v13.5M6.3 19h4.4M14.5 13.5V12H21v1.5M17.8 12v7M16.4 19h2.8"/>',
  aligns: '<path d="M4 5.5h16M6.5 10h11M4 14.5h16M6.5 19h11"/>',
  colors: '<path d="M12 3.2c3.8 4.3 6 7.5 6 10.6a6 6 0 0 1-12 0c0-3.1 2.2-6.3 6-10.6zM9 14.2a3 3 0 0 0 2.8 2.9"/>',
  strokes: '<path d="M4 4.5h16v5.2h-5.4V20H9.4V9.7H4z"/>',
  shapes: '<path d="M10.5 9.5H5A1.5 1.5 0 0 0 3.5 11v8A1.5 1.5 0 0 0 5 20.5h8a1.5 1.5 0 0 0 1.5-1.5v-4.7"/><circle cx="15.5" cy="8.8" r="5.3"/>',
  overlays: '<rect x="3.5" y="3.5" width="12.5" height="12.5" rx="1.5"/><path d="M19.5 8v10a1.5 1.5 0 0 1-1.5 1.5H8"/>',
  texts: '<path d="M12 4.5H6a2 2 0 0 0-2 2V18a2 2 0 0 0 2 2h11.5a2 2 0 0 0 2-2v-6M9.5 14.5l.7-3L18 3.7a1.3 1.3 0 0 1 1.9 0l.4.4a1.3 1.3 0 0 1 0 1.9l-7.8 7.8z"/>',
};

/** A white icon on a square of 24 units. */
export const icon = (name, size, drawn) => ({
  name,
  width: size,
  height: size,
  colours: 16,
  drawing: `<g transform="scale(${size / 24})" fill="none" stroke="#fff" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`,
});

/** Lines of text, each with its start and end perpendicular to the reading direction. */
const rows = (...lines) => lines.map(([from, to], row) => `<path d="M${from} ${6 + row * 4}H${to}"/>`).join('');
/**
 * The places are the x positions in reading order, and the index picks where each stroke ends:
 * columns(5, 9.5, 14) draws from y 5 down to 19, 14.5 and 17. The list of ends holds three values,
 * so a fourth place would write "undefined" into the path.
 */
const columns = (...places) => places.map((x, index) => `<path d="M${x} 5V${[19, 14.5, 17][index]}"/>`).join('');

/**
 * Each key becomes the end of a picture's name, so left gives pe_toolbar_align_left, and renaming
 * a key renames the picture. The paths use the grid of 24 units that icon scales.
 */
const alignments = {
  left: rows([4, 20], [4, 13], [4, 20], [4, 13]),
  center: rows([4, 20], [7.5, 16.5], [4, 20], [7.5, 16.5]),
  right: rows([4, 20], [11, 20], [4, 20], [11, 20]),
  // The arrow below the columns shows the direction of reading.
  vertical_left: `${columns(5, 9.5, 14)}<path d="M15 20h5M18 18l2 2-2 2"/>`,
  vertical_right: `${columns(19, 14.5, 10)}<path d="M9 20H4M6 18l-2 2 2 2"/>`,
};

/**
 * The ring inherits its stroke and its missing fill from the group in icon. With radius 10 and
 * half a stroke of 0.8 it reaches 10.8 from the centre, which leaves 1.2 units to the edge of the
 * square.
 */
const round = (drawn) => `<circle cx="12" cy="12" r="10"/>${drawn}`;

/** A white card on a light background, on which its shadow is visible. */
const shadow = (name, radius, x, y) => ({
  name: `pe_toolbar_shadow_${name}`,
  width: 32,
  height: 32,
  colours: 64,
  drawing: `
    <filter id="soft" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="${radius}"/></filter>
    <clipPath id="ground"><rect width="32" height="32" rx="5"/></clipPath>
    <g clip-path="url(#ground)">
      <rect width="32" height="32" fill="#c9cbd1"/>
      <rect x="${8.5 + x}" y="${8.5 + y}" width="15" height="15" rx="2" fill="#191a1d" fill-opacity="0.8" filter="url(#soft)"/>
    </g>
    <rect x="8.5" y="8.5" width="15" height="15" rx="2" fill="#fffffe"/>`,
});

/** A finger on a page, with an arrow for its movement. */
const hand = `
  <path fill="#fffffe" stroke="#191a1d" stroke-width="2.4" stroke-linejoin="round"
    d="M24 34V12a4.5 4.5 0 0 1 9 0v14l14.5 3.2a6 6 0 0 1 4.6 7L50 48a10 10 0 0 1-9.8 8H32a10 10 0 0 1-8-4L13 38.5a4.4 4.4 0 0 1 6.6-5.8z"/>
  <path fill="none" stroke="#191a1d" stroke-width="2" stroke-linecap="round" d="M33 27v8M40.5 29v7M47 31v6"/>`;
/**
 * A dash of 1 with round caps of 1.5 at both ends paints a dot 4 long, followed by a gap of 5. The
 * head is a path of its own because the dash pattern would break it up too.
 */
const way = `
  <path fill="none" stroke="#FED714" stroke-width="3" stroke-linecap="round" stroke-linejoin="round" stroke-dasharray="1 8" d="M156 10H24"/>
  <path fill="none" stroke="#FED714" stroke-width="3" stroke-linecap="round" stroke-linejoin="round" d="M14 3 5 10l9 7"/>`;

/**
 * The height of the book must follow the spread, or the square size from icon would replace it.
 * Its scale stays 18 / 24 = 0.75, so the path's lowest point at 24 lands on 18 and half the stroke
 * needs 0.6 more, which the height of 22 gives. In the shadows the last two numbers move the
 * blurred square: 3, 3 puts it to the lower right, -3, -3 to the upper left, and 0, 0 leaves an
 * even rim. These drawings share the ids soft and ground, so they can't be put together in one SVG
 * document.
 */
export const panels = [
  { name: 'swipe_hand', width: 60, height: 60, colours: 16, drawing: hand },
  { name: 'swipe_arrow', width: 160, height: 20, colours: 16, drawing: way },
  icon('pe_toolbar_undo', 18, '<path d="M8.5 4.5 4 9l4.5 4.5"/><path d="M4 9h10a5.5 5.5 0 0 1 0 11H8"/>'),
  icon('pe_toolbar_redo', 18, '<path d="M15.5 4.5 20 9l-4.5 4.5"/><path d="M20 9H10a5.5 5.5 0 0 0 0 11h6"/>'),
  icon('pe_toolbar_none', 20, round('<path d="M5 19 19 5"/>')),
  icon('pe_toolbar_download', 11, '<g stroke-width="2.6"><path d="M12 3v12M6.5 10 12 15.5 17.5 10M4 21h16"/></g>'),
  ...Object.entries(alignments).map(([value, drawn]) => icon(`pe_toolbar_align_${value}`, 24, drawn)),
  icon('btn_minus', 22, round('<path d="M8 12h8"/>')),
  icon('btn_add', 22, round('<path d="M8 12h8M12 8v8"/>')),
  icon('texts1', 17, '<path d="m4 20 1-4.5L16.2 4.3a1.6 1.6 0 0 1 2.3 0l1.2 1.2a1.6 1.6 0 0 1 0 2.3L8.5 19zM14 6.5 17.5 10"/>'),
  ...Object.entries(menu).map(([name, drawn]) => icon(name, 26, drawn)),
  {
    ...icon('book', 18, '<path d="M5 4.5h11a3 3 0 0 1 3 3V24H8a3 3 0 0 1-3-3zM5 21a3 3 0 0 1 3-3h11M9 9h6M9 12.5h4"/>'),
    height: 22,
  },
  shadow(1, 1.6, 3, 3),
  shadow(2, 1.6, -3, 3),
  shadow(3, 1.6, 3, -3),
  shadow(4, 1.6, -3, -3),
  shadow(5, 2.6, 0, 0),
];
