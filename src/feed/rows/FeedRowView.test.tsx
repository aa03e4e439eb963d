import { render } from '@testing-library/react-native';

import type { FeedItem } from '../list/feedRows';
import { InsertedRow } from './FeedRowView';

const picture = { source: 'http://x/cover.jpg', width: 100, height: 100 };
const images = { grid: picture, row: picture };

test.each([
  ['of a kind that came after this app', { type: 'lottery' }, false],
  ['of such a kind with a cover', { type: 'lottery', images }, false],
  ['without a cover', { type: 'topics' }, false],
  ['with all that it needs', { type: 'topics', images }, true],
])('a row %s takes nothing else away', (_, given, isShown) => {
  const row = { id: 1, height: 100, title: '月色', ...given } as FeedItem;
  for (const listType of ['grid', 'card'] as const) {
    const { toJSON } = render(<InsertedRow row={row} listType={listType} />);
    expect(toJSON() !== null).toBe(isShown);
  }
});
