/*
 * Checks how `nextAlmanacLine` walks through the stored lines, with `Config.tabooIdx` carrying the
 * position from call to call.
 */
import { Config } from '@/services/Config';

import { nextAlmanacLine } from './almanac';

const [a, b, c] = ['出行', '久坐', '登高'].map((content, type) => ({ type, content }));

/**
 * The calls run one after another because each one advances the shared counter.
 */
const contents = async (count: number) => {
  const lines = [];
  for (let time = 0; time < count; time++) lines.push((await nextAlmanacLine())?.content);
  return lines;
};

// A counter of -1 makes index 0 the first. With 7 and two lines, 8 is out of range, so the walk
// restarts at 0.
test.each([
  [
    'the lines in order, then from the beginning',
    [{ taboo0: a, taboo1: b }, { taboo0: c }],
    -1,
    ['出行', '久坐', '登高', '出行'],
  ],
  ['the next line if an entry lacks one', [{ taboo0: a }, { taboo1: b }], -1, ['出行', '久坐', '出行']],
  ['from the beginning when the list has become shorter', [{ taboo0: a }, { taboo0: b }], 7, ['出行', '久坐']],
  ['no line if the first entry lacks one', [{ taboo1: a }, { taboo0: b }], 3, [undefined]],
  ['no line of an empty list', [], 3, [undefined]],
])('returns %s', async (_, list, counter, expected) => {
  await Config.setItem('taboos', list);
  Config.tabooIdx = counter;
  expect(await contents(expected.length)).toEqual(expected);
  // Without a line, the counter must stay as it was.
  if (!expected[0]) expect(Config.tabooIdx).toBe(counter);
});
