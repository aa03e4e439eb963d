/*
 * Runs two line breakers on short texts and compares the results with literal strings. The first
 * table covers filling lines greedily; the second covers the pass that reworks a paragraph's last
 * two lines when the last holds a single letter.
 */
import { wrapText, wrapWithoutOrphans } from './wrapText';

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

it.each([
  ['a character from the line before', '这次真的没救回来。', 7, '这次真的没救\n回来。'],
  ['a character from a line that is not full', '东风无力百花残。', 7, '东风无力百\n花残。'],
  ['a character if it holds only one and an emoji', '祝你生日快乐🎉', 5, '祝你生日\n快乐🎉'],
  ['a character in each paragraph', '一二三四五六\n一二三\n一二三四五六', 5, '一二三四\n五六\n一二三\n一二三四\n五六'],
  ['a whole word', 'ONE MORE TIME I', 10, 'ONE MORE\nTIME I'],
  ['a whole number', '我们花了3.5元', 5.5, '我们花了\n3.5元'],
  ['nothing if it holds a word', 'MERRY CHRISTMAS TO YOU', 8, 'MERRY \nCHRISTMAS \nTO YOU'],
  ['nothing if it holds several characters', '月亮从山后，我正好没睡', 6, '月亮从山后，\n我正好没睡'],
  ['nothing if it holds an emoji alone', '一二三四五🎉', 5, '一二三四五\n🎉'],
  ['no part of a word', 'CHRISTMAS', 6.5, 'CHRISTMA\nS'],
  ['nothing if that leaves one character before it', '一二三', 2, '一二\n三'],
  ['nothing if that takes another line', '一二三四！！！', 4, '一二三\n四！！！'],
])('gives the last line %s', (_, text, wordWrapWidth, wrapped) => {
  expect(wrapWithoutOrphans(text, { wordWrapWidth })).toBe(wrapped);
});
