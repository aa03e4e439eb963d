import { wrapText } from './wrapText';

it.each([
  ['breaks a full line', '一二三四五六七八九十百千', 5, '一二三四五\n六七八九十\n百千'],
  ['never starts a line with a punctuation mark', '一二三四五，六', 5, '一二三四\n五，六'],
  ['never starts a line with several punctuation marks', '一二三四五。」六', 5, '一二三四\n五。」六'],
  ['never ends a line with an opening bracket', '一二三四《五六》', 5, '一二三四\n《五六》'],
  ['never splits a dash', '一二三四——五', 5, '一二三\n四——五'],
  ['drops a space at a line break', 'abc def', 1.5, 'abc\ndef'],
  ['keeps a space that still fits', 'abc def', 2, 'abc \ndef'],
  ['moves a word down as a whole', '静夜思 by LiBai', 5, '静夜思 by \nLiBai'],
  ['breaks a word that is longer than a line', 'aaaaaaaa', 2, 'aaaa\naaaa'],
  ['puts a character that is wider than the line on a line of its own', '一二', 0.5, '一\n二'],
  ['never splits an emoji', '一二👨‍👩‍👧三', 3, '一二\n👨‍👩‍👧三'],
  ['keeps the line breaks of the text', '\n一\n二', 5, '\n一\n二'],
])('%s', (_, text, wordWrapWidth, wrapped) => {
  expect(wrapText(text, { wordWrapWidth })).toBe(wrapped);
});
