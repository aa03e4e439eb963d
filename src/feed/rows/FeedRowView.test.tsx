/*
 * Renders inserted rows in both list layouts and checks that a row without a known target or
 * without a cover produces no output instead of an error.
 */
import { render } from '@testing-library/react-native';

import type { FeedItem } from '../list/feedRows';
import { InsertedRow } from './FeedRowView';

const picture = { source: 'http://x/cover.jpg', width: 100, height: 100 };
const images = { grid: picture, row: picture };

test.each([
  ['of an unknown type', { type: 'lottery' }, false],
  ['of an unknown type with a cover', { type: 'lottery', images }, false],
  ['of a known type without a cover', { type: 'topics' }, false],
  ['of a known type with a cover', { type: 'topics', images }, true],
])('a row %s is either rendered or skipped without an error', (_, given, isShown) => {
  // The height matters in the grid, where EventFlowItem calculates the tile from it and skips a
  // row without one.
  const row = { id: 1, height: 100, title: '月色', ...given } as FeedItem;
  for (const listType of ['grid', 'card'] as const) {
    const { toJSON } = render(<InsertedRow row={row} listType={listType} />);
    expect(toJSON() !== null).toBe(isShown);
  }
});
