import sharp from 'sharp';

import { findSentences } from './findSentences';
import { tagsOf } from './pictureTags';

const paint = (background: string) => sharp({ create: { width: 80, height: 60, channels: 3, background } }).jpeg().toBuffer();

it.each([
  ['#0a0d1c', '夜色'],
  ['#f6f7f8', '雪山'],
  ['#4a8f3c', '花草'],
  ['#2f74c9', '海边'],
  ['#e06a9c', '国风'],
  ['#7d7d7d', '城市'],
])('finds words of a picture in %s: %s', async (colour, word) => {
  const tags = await tagsOf(await paint(colour), 12);
  const words = tags.map(({ tag_name }) => tag_name);
  expect(words).toContain(word);
  expect(findSentences(tags, '')[0].tags!.split(',').some((tag) => words.includes(tag))).toBe(true);
});

it('has something to offer for any picture, and finds words by a keyword', async () => {
  expect(findSentences([], '').length).toBeGreaterThan(50);
  expect(findSentences('nonsense', '李白').every(({ author }) => author === '李白')).toBe(true);
});
