/*
 * Checks how art text is broken into lines, laid out and given its shadow. The layout cases pass
 * the result of `linesLayout` or `columnLayout` on to `layOutArtText`, as a drawing needs both.
 */
import { layOutArtText } from '@/templates/artText/layout';

import { columnLayout, displayText, linesLayout, lookOf } from './artText';

const traditional = { id: 1, name: '宋', traditionalChinese: true };

// In the wrapped cases a line holds one character fewer than fit by plain division, but at least
// one: 300 / 30 gives 9, and with a spacing of 2, 300 / 32 gives 8.
it.each([
  ['ten characters in room for nine', '一二三四五六七八九十', { width: 300, fontSize: 30 }, '一二三四五六七八九\n十'],
  ['one to a line at least', '春夏', { width: 40, fontSize: 30 }, '春\n夏'],
  ['no width', '一二三四五六七八九十', { width: 0, fontSize: 30 }, '一二三四五六七八九十'],
  ['spacing that takes room', '一二三四五六七八九', { width: 300, fontSize: 30, letterSpacing: 2 }, '一二三四五六七八\n九'],
  ['a date that is wrapped once it is written', '{moment([二零二五年]M月)}', { width: 210, fontSize: 30 }, '二零二五年1\n月'],
  ['nothing', undefined, { width: 300, fontSize: 30 }, ''],
])('writes lines: %s', (_, text, style, lines) => {
  // The date case needs a fixed clock. Months count from 0, so this is January and `M` writes 1.
  jest.useFakeTimers({ now: new Date(2025, 0, 5) });
  expect(displayText(text, style)).toBe(lines);
  jest.useRealTimers();
});

it('writes traditional characters in a font that has only these', () => {
  expect(displayText('无边风月', { fontSize: 30 }, traditional)).toBe('無邊風月');
});

const [lines, column] = [linesLayout, columnLayout];
// The text is four letters wide, 80 at size 20. The width of 104 leaves 12 on either side, hence x
// 12 for left lines, 92 for right ones and 52 for the centre. Two lines of 28 and 9.25 more make
// 65.25; the narrow line counts as 20, not 10, and makes 29.25.
it.each([
  ['two lines', lines({ textAlign: 'center', lineHeight: 1.4 }), 2, 20, { width: 104, height: 65.25, x: 52, y: 25 }],
  ['the same in twice the size', lines({ textAlign: 'center', lineHeight: 1.4 }), 2, 40, { width: 208, height: 130.5, x: 104, y: 50 }],
  ['left lines', lines({ textAlign: 'left' }), 2, 20, { x: 12, anchor: 'start' }],
  ['right lines', lines({ textAlign: 'right' }), 2, 20, { x: 92, anchor: 'end' }],
  ['a narrow line, as high as its letters', lines({ lineHeight: 0.5 }), 1, 20, { height: 29.25 }],
  ['a column', column({}), 2, 20, { width: 90, height: 60.85, x: 45, anchor: 'middle' }],
])('lays out %s', (_, layout, lineCount, fontSize, box) => {
  const laidOut = layOutArtText({ ...layout, lineCount, fontSize, textWidth: 4 * fontSize });
  // Compares only the values that a case names, numbers with a tolerance for rounding.
  for (const [key, value] of Object.entries(box)) {
    const at = laidOut[key as keyof typeof laidOut];
    expect(at).toEqual(typeof value === 'number' ? expect.closeTo(value) : value);
  }
});

it('draws a shadow only where it has a radius', () => {
  const shadow = { shadowColor: '', shadowOffsetX: 0, shadowOffsetY: -5 };
  // The offset of -5 alone doesn't bring a shadow.
  expect(lookOf({ fontSize: 200, shadowRadius: 0, ...shadow }).shadow).toBeUndefined();
  // At this font size the radius and the y offset are doubled, while an x offset of 0 comes out as
  // 6.
  expect(lookOf({ fontSize: 200, shadowRadius: 10, ...shadow }).shadow).toEqual({ color: '#000000', radius: 20, x: 6, y: -10 });
});
