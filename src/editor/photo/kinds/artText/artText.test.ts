/*
 * Checks the calculations for art texts: line breaks, inserted dates, the layout of lines and
 * columns, glow and shadow, and where a text goes when its words, direction or size change. Most
 * cases are tables of a style and its expected result. The sizes follow from the font size and the
 * default advances, so changing one of those constants shifts many of the expected numbers.
 */
import { layOutArtText } from '@/templates/artText/layout';
import { withToday } from '@/templates/artText/today';

import {
  columnLayout,
  displayText,
  fittedWhenTurned,
  linesLayout,
  lookOf,
  placeChanged,
  textSize,
  widthOf,
} from './artText';
import { colored } from './artTextLooks';
import type { ArtTextRecord } from './record';

const traditional = { id: 1, name: '宋', traditionalChinese: true };

// A line has room for width / advance − 1 characters, but at least one. At 300 and font size 30
// that is 9. Letter spacing of 10 makes the advance 30 + 10 × 2 = 50, which leaves 5. In a column,
// 2.28 is twice the default of 1.14, so the advance is 60 and 4 characters fit.
it.each([
  ['ten characters in a line for nine', '一二三四五六七八九十', { width: 300, fontSize: 30 }, '一二三四五六七八九\n十'],
  ['at least one character per line', '春夏', { width: 40, fontSize: 30 }, '春\n夏'],
  ['no width', '一二三四五六七八九十', { width: 0, fontSize: 30 }, '一二三四五六七八九十'],
  [
    'letter spacing, at two pixels per point',
    '一二三四五六七八九',
    { width: 300, fontSize: 30, letterSpacing: 10 },
    '一二三四五\n六七八九',
  ],
  [
    'a column, with letter spacing in font sizes',
    '一二三四五六',
    { width: 300, fontSize: 30, letterSpacing: 2.28, textAlign: 'vertical_left' },
    '一二三四\n五六',
  ],
  [
    'a column, in which unseen characters take up no room',
    '\u200b一二三\u200b四五六',
    { width: 300, fontSize: 30, letterSpacing: 2.28, textAlign: 'vertical_left' },
    '一二三四\n五六',
  ],
  [
    'a date, wrapped after it has been inserted',
    '{moment([二零二五年]M月)}',
    { width: 210, fontSize: 30 },
    '二零二五年1\n月',
  ],
  ['an undefined text', undefined, { width: 300, fontSize: 30 }, ''],
])('wraps lines: %s', (_, text, style, lines) => {
  // Months count from 0, so this is January and the date placeholder gives 1月.
  jest.useFakeTimers({ now: new Date(2025, 0, 5) });
  expect(displayText(text, style)).toBe(lines);
  jest.useRealTimers();
});

it('wraps lines that are longer than the reported width', () => {
  const text = words('山重水复疑无路，\n柳暗花明又一村。', 0, 0);
  // A longest line that counts as 8 gives (8 + 1) × 40 = 360, which leaves room for exactly 8. One
  // pixel less leaves room for 7.975, so the line wraps.
  const width = widthOf({ ...text, style: { ...text.style, width: undefined } });
  expect(displayText(text.data.text, { ...text.style, width })).toBe(text.data.text);
  expect(displayText(text.data.text, { ...text.style, width: width - 1 })).not.toBe(text.data.text);
  // A width in the record is returned as it is, whatever the length of the lines.
  expect(widthOf(text)).toBe(600);
});

it.each([
  ['今天{moment(M月D日 周几)}周几', '今天3月1日 周日周几'],
  ['{moment(YYYY.MM.DD HH:mm)}，{moment(星期几)}', '2026.03.01 08:05，星期日'],
  ['没有日期', '没有日期'],
])('inserts the date into %j', (text, written) => {
  // This is a Sunday in March. The first case also has 周几 outside the braces, which has to stay as
  // it is written.
  jest.useFakeTimers({ now: new Date(2026, 2, 1, 8, 5) });
  expect(withToday(text)).toBe(written);
  jest.useRealTimers();
});

it('converts text to traditional characters for a font that has no others', () => {
  expect(displayText('无边风月', { fontSize: 30 }, traditional)).toBe('無邊風月');
});

const [lines, column] = [linesLayout, columnLayout];
it.each([
  ['two lines', lines({ textAlign: 'center', lineHeight: 1.4 }), 2, 20, { width: 104, height: 65.25, x: 52, y: 25 }],
  [
    'two lines at twice the font size',
    lines({ textAlign: 'center', lineHeight: 1.4 }),
    2,
    40,
    { width: 208, height: 130.5, x: 104, y: 50 },
  ],
  ['left lines', lines({ textAlign: 'left' }), 2, 20, { x: 12, anchor: 'start' }],
  ['right lines', lines({ textAlign: 'right' }), 2, 20, { x: 92, anchor: 'end' }],
  ['a line with a small line height, as high as its characters', lines({ lineHeight: 0.5 }), 1, 20, { height: 29.25 }],
  ['a column', column({}), 2, 20, { width: 90, height: 60.85, x: 45, anchor: 'middle' }],
])('lays out %s', (_, layout, lineCount, fontSize, box) => {
  // The text is 4 font sizes wide in all cases, so the box at twice the font size has to be
  // exactly twice as large.
  const laidOut = layOutArtText({ ...layout, lineCount, fontSize, textWidth: 4 * fontSize });
  for (const [key, value] of Object.entries(box)) {
    const at = laidOut[key as keyof typeof laidOut];
    // The sizes come from sums of decimal fractions and are compared approximately, the anchors
    // exactly.
    expect(at).toEqual(typeof value === 'number' ? expect.closeTo(value) : value);
  }
});

it.each([
  ['white text', {}, '#ffffff', '#00000080'],
  ['dark text', {}, '#7b2f3a', '#ffffff80'],
  ['text with a preset', { index: 3 }, '#ffffff', undefined],
])('gives %s a glow in the opposite shade, unless it has a preset', (_, look, color, shadowColor) => {
  // The glow starts in the same shade as the new colour, so the test fails if `colored` leaves it
  // unchanged.
  const style = { fontSize: 30, shadowColor: color === '#ffffff' ? '#ffffff80' : '#00000080', ...look };
  expect(colored(style, { color }).shadowColor).toBe(shadowColor);
  // A change without a colour passes through as it is, with no glow added.
  expect(colored(style, { fontSize: 40 })).toEqual({ fontSize: 40 });
});

it('draws a shadow only if it has a radius', () => {
  const shadow = { shadowColor: '', shadowOffsetX: 0, shadowOffsetY: -5 };
  expect(lookOf({ fontSize: 200, shadowRadius: 0, ...shadow }).shadow).toBeUndefined();
  // Radius and offsets are in hundredths of the font size: 10 becomes 20 at font size 200, and -5
  // becomes -10. An offset of 0 counts as unset and gets the default of 3, which becomes 6.
  expect(lookOf({ fontSize: 200, shadowRadius: 10, ...shadow }).shadow).toEqual({
    color: '#000000',
    radius: 20,
    x: 6,
    y: -10,
  });
});

const canvas = { width: 1080, height: 1440 };
/**
 * Builds a record with room for 600 / 40 − 1 = 14 characters in a line, so the short texts below
 * break only at their own line breaks.
 */
const words = (text: string, x: number, y: number, textAlign = 'left'): ArtTextRecord => ({
  id: 'a',
  type: 'art-text',
  data: { text },
  position: { x, y },
  style: { fontSize: 40, width: 600, textAlign },
});
/**
 * Changes only the font size, so `placeChanged` treats the text as resized and leaves its top
 * where it is.
 */
const large = (text: ArtTextRecord): ArtTextRecord => ({ ...text, style: { ...text.style, fontSize: 100 } });
/**
 * The middle of a text here is far below 720, half the height of the canvas, so it grows upwards.
 */
const low = { x: 30, y: 1300 };

// At this font size, a line is 74.5 pixels high and each further line adds 56 pixels. A column of five characters is
// 258.5 pixels high.
it.each([
  ['grows upwards in the lower half', words('一', 30, 1300), words('一\n二', 30, 1300), { ...low, y: 1244 }],
  ['grows down in the upper half', words('一', 30, 100), words('一\n二', 30, 100), { x: 30, y: 100 }],
  [
    'becomes a column above the lower edge',
    words('一二三四五', 30, 1300),
    words('一二三四五', 30, 1300, 'vertical_left'),
    { x: 30, y: 1116 },
  ],
  [
    'that is centred stays centred as a column',
    words('一', 240, 100, 'center'),
    words('一', 240, 100, 'vertical_left'),
    { x: 504, y: 100 },
  ],
  ['stays on the canvas', words('一', 900, 100, 'vertical_left'), words('一', 900, 100), { x: 480, y: 100 }],
  [
    'returns above the lower edge when it gets short again',
    words('一\n'.repeat(40), 30, 0),
    words('一', 30, 0),
    { x: 30, y: 1365.5 },
  ],
  [
    'whose columns become wider keeps the first column in place',
    words('一\n二', 900, 100, 'vertical_right'),
    large(words('一\n二', 900, 100, 'vertical_right')),
    { x: 684, y: 100 },
  ],
  [
    'in columns keeps the top of the first column, also at the bottom of the canvas',
    words('一\n二', 500, 1000, 'vertical_right'),
    words('一二三\n四\n五', 500, 1000, 'vertical_right'),
    { x: 428, y: 1000 },
  ],
  [
    'in columns from left to right keeps the top of the left column',
    words('一\n二', 500, 1000, 'vertical_left'),
    words('一二三\n四\n五', 500, 1000, 'vertical_left'),
    { x: 500, y: 1000 },
  ],
  [
    'in columns grows only up to the left edge',
    words('一', 30, 100, 'vertical_right'),
    words('一\n二', 30, 100, 'vertical_right'),
    { x: 0, y: 100 },
  ],
  ['stays where the user placed it beyond the edge', words('一', 700, 100), words('二', 700, 100), { x: 700, y: 100 }],
])('a text %s', (_, before, after, place) => {
  // The lower edge of the first text is 1300 + 74.5 = 1374.5, and two lines are 130.5 high, which
  // puts the top at 1244. The centred text keeps its middle: 240 + (600 − 72) / 2 = 504. The wider
  // columns keep their right edge: 900 + 144 − 360 = 684. The text of 41 lines is higher than the
  // canvas, so the short one is placed from the canvas's edge: 1440 − 74.5 = 1365.5.
  const { x, y } = placeChanged(before, after, canvas)!;
  expect([x, y]).toEqual([expect.closeTo(place.x), expect.closeTo(place.y)]);
});

it("shrinks when horizontal text becomes vertical only if the columns don't fit on the canvas", () => {
  const panorama = { width: 3000, height: 800 };
  const lines = large(words('山重水复疑无路\n柳暗花明又一村', 100, 100));
  // `lower` is the text on the panorama, which is only 800 high, and `higher` the one on the usual
  // canvas.
  const [lower, higher] = [panorama, canvas].map((picture) => {
    // The width becomes the length of a column. 2000 leaves room for 19 characters, so the seven
    // in each line stay together.
    const columns = { ...lines, style: { ...lines.style, textAlign: 'vertical_right', width: 2000 } };
    // The horizontal text has to be passed as the first argument, because nothing shrinks unless
    // the direction differs.
    return { ...columns, style: { ...columns.style, ...fittedWhenTurned(lines, columns, picture) } };
  });
  // Seven characters at font size 100 make a column 874.25 high. That exceeds 800, so the text
  // shrinks by 800 / 874.25, about 0.915.
  expect(textSize(lower).height).toBeCloseTo(800);
  // The width shrinks by the same factor as the font size, so the columns break where they did
  // before.
  expect(displayText(lower.data.text, lower.style)).toBe(lines.data.text);
  expect(higher.style.fontSize).toBe(100);
});
