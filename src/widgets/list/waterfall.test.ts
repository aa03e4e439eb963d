import type { ListItem } from './listRows';
import { isWaterfallRow, waterfallRows } from './waterfall';

/** Items "a", "b", … of these heights; "|" before a height makes the item span both columns. */
function lay(...heights: (number | string | undefined)[]) {
  const items = heights.map((height, place): ListItem => {
    const key = String.fromCharCode(97 + place);
    return typeof height === 'string' ? { key, height: Number(height.slice(1)), itemFullSpan: true } : { key, height };
  });
  const keys = (column: ListItem[]) => column.map(({ key }) => key).join('');
  return waterfallRows(items).map((row) =>
    isWaterfallRow(row) ? [keys(row.left), keys(row.right), row.offsetLeft, row.offsetRight] : row.key,
  );
}

test.each([
  [
    'the shorter column is pulled up in the next row',
    [100, 50, 80, 40],
    [
      ['a', 'b', 0, 0],
      ['d', 'c', 0, -50],
    ],
  ],
  [
    'a row stays open while the next item fits',
    [100, 40, 50, 30],
    [
      ['a', 'bc', 0, 0],
      ['', 'd', 0, -10],
    ],
  ],
  [
    'equal columns begin the next row on the left',
    [50, 50, 50],
    [
      ['a', 'b', 0, 0],
      ['c', '', 0, 0],
    ],
  ],
  ['a wide item goes above the open row', [50, '|20', 50], ['b', ['a', 'c', 0, 0]]],
  ['the last single item is shown below a wide one', [50, '|20'], ['b', ['a', '', 0, 0]]],
  ['nothing is pulled up onto a wide item', [100, 50, '|60', 80], [['a', 'b', 0, 0], 'c', ['d', '', 0, 0]]],
  [
    'below an item of unknown height the columns begin anew',
    [50, undefined, 50, 20],
    [
      ['a', 'b', 0, 0],
      ['c', 'd', 0, 0],
    ],
  ],
  ['nothing', [], []],
])('%s', (_, heights, rows) => {
  expect(lay(...heights)).toEqual(rows);
});

test('a row is named after its items', () => {
  expect(
    waterfallRows([
      { id: 7, height: 10 },
      { key: 'banner', height: 10 },
    ]),
  ).toMatchObject([{ id: '7-banner' }]);
});
