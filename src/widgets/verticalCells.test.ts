/*
 * Checks the cells made from short texts, then how a line of cells is divided into columns.
 */
import { columnsOf, verticalCells } from './verticalCells';

/**
 * With a font size of 10, the shifts are easy to check: 0.12 of it is 1.2, and 0.15 is 1.5.
 */
const look = { fontSize: 10, fromRight: false, keepsMarks: false };
const fromRight = { ...look, fromRight: true };
/**
 * Joins cells with a space, so a cell that is itself a space shows up as three spaces in a row.
 */
const texts = (text: string) => verticalCells(text, look).map((cells) => cells.map((cell) => cell.text).join(' '));

test('each character has a cell; the first hyphen loses its spaces, and all hyphens become vertical', () => {
  expect(texts('春 - 秋 - 冬\n𠮷👨‍👩‍👧')).toEqual(['春 | 秋   |   冬', '𠮷 👨‍👩‍👧']);
});

test.each([
  ['《', fromRight, [{ rotate: '-90deg' }, { translateY: 1.2 }, { translateX: 1.5 }]],
  ['「', fromRight, [{ rotate: '-90deg' }]],
  ['「', look, [{ rotate: '90deg' }]],
  ['，', look, [{ translateX: 2 }, { translateY: -5 }]],
  ['，', fromRight, [{ translateX: -2 }, { translateY: -5 }]],
  ['？', look, [{ translateX: 2 }]],
  ['…', look, [{ translateX: 2 }, { rotate: '90deg' }]],
  ['，', { ...look, keepsMarks: true }, []],
  ['字', fromRight, []],
])('%s is rotated and moved in its cell', (text, wanted, transform) => {
  // The order of the entries matters too, since a shift after a rotation follows the rotated axes.
  expect(verticalCells(text, wanted)[0][0].transform).toEqual(transform);
});

test('unseen characters have no cells', () => {
  expect(texts('\u200b春，\u200b江\u2060')).toEqual(['春 ， 江']);
});

test('a comma hangs below a full column', () => {
  const [cells] = verticalCells('春江潮水，海上明月。？', look);
  // The comma and the full stop each become a fifth cell. The question mark isn't among the marks
  // that may hang, so it starts a new column.
  expect(columnsOf(cells, 4).map((column) => column.map(({ text }) => text).join(''))).toEqual([
    '春江潮水，',
    '海上明月。',
    '？',
  ]);
});
