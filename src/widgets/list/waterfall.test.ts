import type { ListItem } from './listRows';
import { isWaterfallRow, waterfallRows } from './waterfall';

/** Arranges items "a", "b", … with these heights. If a height begins with "|", its item has the full width. */
function lay(...heights: (number | string | undefined)[]) {
  const items = heights.map((height, index): ListItem => {
    const key = String.fromCharCode(97 + index);
    return typeof height === 'string' ? { key, height: Number(height.slice(1)), itemFullSpan: true } : { key, height };
  });
  const keys = (column: ListItem[]) => column.map(({ key }) => key).join('');
  return waterfallRows(items).map((row) =>
    isWaterfallRow(row) ? [keys(row.left), keys(row.right), row.offsetLeft, row.offsetRight] : row.key,
  );
}

test.each([
  [
    'the shorter column is moved up in the next row',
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
    'after columns of equal height, the next row begins on the left',
    [50, 50, 50],
    [
      ['a', 'b', 0, 0],
      ['c', '', 0, 0],
    ],
  ],
  ['a full-width item is placed above the unfinished row', [50, '|20', 50], ['b', ['a', 'c', 0, 0]]],
  ['a single last item is placed below a full-width item', [50, '|20'], ['b', ['a', '', 0, 0]]],
  ['no column is moved up over a full-width item', [100, 50, '|60', 80], [['a', 'b', 0, 0], 'c', ['d', '', 0, 0]]],
  [
    'both columns continue in a new row below an item of unknown height',
    [50, undefined, 50, 20],
    [
      ['a', 'b', 0, 0],
      ['c', 'd', 0, 0],
    ],
  ],
  ['an empty list has no rows', [], []],
])('%s', (_, heights, rows) => {
  expect(lay(...heights)).toEqual(rows);
});

test('the id of a row consists of the ids of its items', () => {
  expect(
    waterfallRows([
      { id: 7, height: 10 },
      { key: 'banner', height: 10 },
    ]),
  ).toMatchObject([{ id: '7-banner' }]);
});
