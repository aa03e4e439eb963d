import { wrapText } from './wrapText';

it.each([
  ['a full line', '一二三四五六七八九十百千', 5, '一二三四五\n六七八九十\n百千'],
  ['a mark that would begin a line takes the character before it along', '一二三四五，六', 5, '一二三四\n五，六'],
  ['so do several marks', '一二三四五。」六', 5, '一二三四\n五。」六'],
  ['a bracket never ends a line', '一二三四《五六》', 5, '一二三四\n《五六》'],
  ['a dash is not torn apart', '一二三四——五', 5, '一二三\n四——五'],
  ['a blank at the end of a line is dropped', 'abc def', 1.5, 'abc\ndef'],
  ['a blank that still fits stays', 'abc def', 2, 'abc \ndef'],
  ['a word moves down as a whole', '静夜思 by LiBai', 5, '静夜思 by \nLiBai'],
  ['a word longer than a line is broken', 'aaaaaaaa', 2, 'aaaa\naaaa'],
  ['a character wider than the line stands alone', '一二', 0.5, '一\n二'],
  ['an emoji stays whole', '一二👨‍👩‍👧三', 3, '一二\n👨‍👩‍👧三'],
  ['line breaks of the text stay', '\n一\n二', 5, '\n一\n二'],
])('%s', (_, text, wordWrapWidth, wrapped) => {
  expect(wrapText(text, { wordWrapWidth })).toBe(wrapped);
});
