import { Config } from '@/services/Config';

import { nextAlmanacLine } from './almanac';

const [a, b, c] = ['出行', '久坐', '登高'].map((content, type) => ({ type, content }));

const contents = async (count: number) => {
  const lines = [];
  for (let time = 0; time < count; time++) lines.push((await nextAlmanacLine())?.content);
  return lines;
};

test.each([
  [
    'one after the other, then from the beginning',
    [{ taboo0: a, taboo1: b }, { taboo0: c }],
    -1,
    ['出行', '久坐', '登高', '出行'],
  ],
  ['past what is missing', [{ taboo0: a }, { taboo1: b }], -1, ['出行', '久坐', '出行']],
  ['from the beginning when the list has become shorter', [{ taboo0: a }, { taboo0: b }], 7, ['出行', '久坐']],
  ['none of a list that begins without one', [{ taboo1: a }, { taboo0: b }], 3, [undefined]],
  ['none of an empty list', [], 3, [undefined]],
])('gives %s', async (_, list, counter, expected) => {
  await Config.setItem('taboos', list);
  Config.tabooIdx = counter;
  expect(await contents(expected.length)).toEqual(expected);
  if (!expected[0]) expect(Config.tabooIdx).toBe(counter);
});
