/*
 * Checks that texts are split at their mentions and that joining the pieces restores the text.
 */
import { mentionMarkup, readMentions, showMentions } from './mentionMarkup';

const lan = { id: 42, username: 'Lan' };

// A name can't contain `@[`, so an unfinished mention stays text and the complete one after it is
// found.
it.each([
  ['', []],
  ['你好 @Lan', ['你好 @Lan']],
  ['你好 @[Lan](id:42) 再见', ['你好 ', lan, ' 再见']],
  ['@[Lan](id:42)@[花 [a]](id:7)', [lan, { id: 7, username: '花 [a]' }]],
  ['@[没写完 @[Lan](id:42)\n@[Lan](id:x)', ['@[没写完 ', lan, '\n@[Lan](id:x)']],
])('parses the mentions in %j', (text, pieces) => {
  expect(readMentions(text)).toEqual(pieces);
  expect(pieces.map((piece) => (typeof piece === 'string' ? piece : mentionMarkup(piece))).join('')).toBe(text);
});

it('replaces mentions with the names of the users', () => {
  expect(showMentions('你好 @[Lan](id:42) 再见')).toBe('你好 @Lan 再见');
});
