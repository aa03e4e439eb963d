/*
 * Checks the pure draft functions by writing each state as a text in which "|" marks the cursor.
 * `at` and `draftOf` turn such a text into a draft, one of the functions changes it, and `show`
 * turns the result back, so that a single string compares text and cursor together. Where mentions
 * matter, `toMarkup` is compared too, because a mention and the same characters as plain text look
 * alike in `show`.
 */
import type { TextRange } from '@/platform/MarkedInput.types';

import {
  deleteBack,
  type Draft,
  emptyDraft,
  insertMention,
  insertText,
  takeTyping,
  toMarkup,
  withoutSent,
} from './draft';

const lan = { id: 42, username: 'Lan' };
const mei = { id: 7, username: '梅' };

/** Parses a text in which "|" marks the cursor, or both ends of the selection. */
function at(marked: string): { text: string; selection: TextRange } {
  const start = marked.indexOf('|');
  const last = marked.lastIndexOf('|');
  // The second "|" is itself a character of the marked text, so one is subtracted. "ab|cd|ef" has
  // its marks at 2 and 5, which gives the selection 2 to 4 in "abcdef".
  return { text: marked.replaceAll('|', ''), selection: { start, end: last === start ? start : last - 1 } };
}

const show = ({ text, selection: { start, end } }: Draft) =>
  `${text.slice(0, start)}|${start === end ? '' : `${text.slice(start, end)}|`}${text.slice(end)}`;

/** Creates a draft in which every "@Lan" and "@梅" is a mention. */
function draftOf(marked: string): Draft {
  const { text, selection } = at(marked);
  const mentions = [lan, mei].flatMap((user) =>
    [...text.matchAll(new RegExp(`@${user.username}`, 'g'))].map(({ index }) => ({
      ...user,
      start: index,
      end: index + user.username.length + 1,
    })),
  );
  return { text, selection, mentions };
}

/**
 * Only the end of the marked selection is passed on, since `takeTyping` expects a single cursor
 * position after the change.
 */
const type = (draft: Draft, marked: string) => {
  const { text, selection } = at(marked);
  return takeTyping(draft, text, selection.end).draft;
};

describe('typing and deleting in the field', () => {
  it.each([
    ['moves the mentions behind it', '|嗨 @Lan ', '你好|嗨 @Lan ', '你好|嗨 @Lan ', '你好嗨 @[Lan](id:42) '],
    [
      'turns a mention into plain text when text is added directly after it',
      '@Lan| @梅',
      '@Lana| @梅',
      '@Lana| @梅',
      '@Lana @[梅](id:7)',
    ],
    ['turns a mention into plain text when text is inserted into it', '@L|an ', '@Li|an ', '@Li|an ', '@Lian '],
    ['keeps a mention when text is inserted before it', '|@Lan', '看|@Lan', '看|@Lan', '看@[Lan](id:42)'],
    ['deletes a space after a mention', '@Lan |', '@Lan|', '@Lan|', '@[Lan](id:42)'],
    ['deletes a whole mention from its end', '看 @Lan| 吗', '看 @La| 吗', '看 | 吗', '看  吗'],
    ['deletes a whole mention from its start', '@|@Lan', '@|Lan', '@|', '@'],
    ['distinguishes identical characters by the cursor position', '@|@Lan', '|@Lan', '|@Lan', '@[Lan](id:42)'],
    [
      'turns a mention into plain text when a selection deletes part of it',
      '你@La|n |@梅',
      '你@La|@梅',
      '你@La|@梅',
      '你@La@[梅](id:7)',
    ],
    ['replaces all text by pasted text', '|@Lan |', '花|', '花|', '花'],
  ])('%s', (_, before, typed, after, sent) => {
    const draft = type(draftOf(before), typed);
    expect([show(draft), toMarkup(draft)]).toEqual([after, sent]);
  });
});

describe('the keys of the emoji panel', () => {
  // Three emojis with joiners between them take up eight UTF-16 units, but one key press has to
  // remove them all.
  const family = '👩‍👩‍👧';
  it.each([
    ['inserts an emoji at the cursor', insertText, '你|好', '你😄|好'],
    ['replaces the selection with an emoji', insertText, 'ab|cd|ef', 'ab😄|ef'],
    ['deletes an emoji that consists of several emojis', deleteBack, `花${family}|好`, '花|好'],
    ['deletes all code points of a character', deleteBack, '🙅‍♀️|', '|'],
    ['deletes only the selection', deleteBack, 'ab|cd|ef', 'ab|ef'],
    ['deletes a whole mention', deleteBack, '看 @Lan|', '看 |'],
    ['deletes nothing at the beginning', deleteBack, '|你好', '|你好'],
  ])('%s', (_, press, before, after) => {
    // `deleteBack` ignores the emoji, which is passed so that both functions fit one table.
    expect(show(press(draftOf(before), '😄'))).toBe(after);
  });
});

describe('insertMention', () => {
  it.each([
    ['@|', '@梅 |', '@[梅](id:7) '],
    ['你好  @|', '你好 @梅 |', '你好 @[梅](id:7) '],
    ['  @Lan @|再见 @Lan', '@Lan @梅 |再见 @Lan', '@[Lan](id:42) @[梅](id:7) 再见 @[Lan](id:42)'],
  ])('replaces the typed "@" in %j', (before, after, sent) => {
    const draft = draftOf(before);
    const { end } = draft.selection;
    // The range covers the one character before the cursor, so each text in the table needs its
    // "|" directly after the typed "@".
    const changed = insertMention(draft, { start: end - 1, end }, mei);
    expect([show(changed), toMarkup(changed)]).toEqual([after, sent]);
  });

  it('lists the mentioned people in the order in which they were selected', () => {
    const second = insertMention(type(emptyDraft, '@|'), { start: 0, end: 1 }, mei);
    const draft = insertMention({ ...second, selection: { start: 0, end: 0 } }, { start: 0, end: 0 }, lan);
    expect(draft.mentions.map(({ id }) => id)).toEqual([7, 42]);
    expect(toMarkup(draft)).toBe('@[Lan](id:42) @[梅](id:7) ');
  });
});

// In the first row the sent text is 7 units long, so the cursor moves from 9 to 2. In the second,
// the draft no longer starts with the sent text and stays as it is.
it.each([
  ['你好 @Lan', '你好 @Lan再见|', '再见|'],
  ['你好', '你们好|', '你们好|'],
  ['', '你|好', '你|好'],
])('removes %j after it was sent, but keeps text written since', (sent, now, left) => {
  expect(show(withoutSent(draftOf(now), sent))).toBe(left);
});
