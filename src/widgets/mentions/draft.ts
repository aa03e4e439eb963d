/** The draft of a text that mentions users. Positions count UTF-16 code units, as text fields do. */
import { mentionMarkup, mentionName, type MentionRecord, readMentions } from '@/models/mentionMarkup';
import type { TextRange } from '@/platform/MarkedInput.types';
import { charactersOf, sharedLength } from '@/services/characters';

/** A mentioned user, and the position of the "@" and the name in the text. */
export type Mention = MentionRecord & TextRange;

export interface Draft {
  text: string;
  selection: TextRange;
  /** The mentions in the order in which the user added them. */
  mentions: readonly Mention[];
}

/** Returns the draft from a stored text. Plain text fields store a string instead of a `Draft`. */
export const keptDraft = (kept?: Draft | string) => (typeof kept === 'string' ? fromMarkup(kept) : kept);

export const emptyDraft: Draft = { text: '', selection: { start: 0, end: 0 }, mentions: [] };

const cursorAt = (index: number): TextRange => ({ start: index, end: index });

const moved = (mention: Mention, distance: number): Mention => ({
  ...mention,
  start: mention.start + distance,
  end: mention.end + distance,
});

/**
 * Replaces a range of the text. Mentions become plain text if the change overlaps them or adds text directly after
 * them.
 */
function replace({ text, mentions }: Draft, { start, end }: TextRange, inserted: string): Draft {
  return {
    text: text.slice(0, start) + inserted + text.slice(end),
    selection: cursorAt(start + inserted.length),
    mentions: mentions.flatMap((mention) => {
      if (mention.start >= end) return moved(mention, inserted.length - (end - start));
      const isBefore = inserted ? mention.end < start : mention.end <= start;
      return isBefore ? mention : [];
    }),
  };
}

/** Deletes a range of the text. If the range is a single character of a mention, the whole mention is deleted. */
function remove(draft: Draft, range: TextRange): Draft {
  const isSingle = charactersOf(draft.text.slice(range.start, range.end)).length === 1;
  const mention = isSingle && draft.mentions.find(({ start, end }) => start < range.end && range.start < end);
  return replace(draft, mention || range, '');
}

/**
 * Applies what the user has typed, deleted or pasted, and returns the new characters. `cursor` is the cursor position
 * after the change. It is needed to locate a change among identical characters.
 */
export function takeTyping(draft: Draft, text: string, cursor: number): { draft: Draft; inserted: string } {
  const shorter = Math.min(draft.text.length, text.length);
  const behind = sharedLength(draft.text, text, Math.min(shorter, text.length - cursor), true);
  const start = sharedLength(draft.text, text, shorter - behind);
  const range = { start, end: draft.text.length - behind };
  const inserted = text.slice(start, text.length - behind);
  return { draft: inserted ? replace(draft, range, inserted) : remove(draft, range), inserted };
}

/** Replaces the selected text, or inserts the text at the cursor if nothing is selected. */
export const insertText = (draft: Draft, text: string): Draft => replace(draft, draft.selection, text);

/** Does what a delete key does: deletes the selected text, or else the character before the cursor. */
export function deleteBack(draft: Draft): Draft {
  const { start, end } = draft.selection;
  if (start < end) return remove(draft, draft.selection);
  const character = charactersOf(draft.text.slice(0, start)).at(-1) ?? '';
  return character ? remove(draft, { start: start - character.length, end }) : draft;
}

/**
 * Replaces a typed "@" or the selected text with a mention. One space separates the mention from the text around it.
 */
export function insertMention({ text, mentions }: Draft, place: TextRange, user: MentionRecord): Draft {
  const head = text.slice(0, place.start).trim();
  const start = head ? head.length + 1 : 0;
  const name = mentionName(user);
  const cursor = start + name.length + 1;
  const blanksInFront = text.length - text.trimStart().length;
  return {
    text: `${head && `${head} `}${name} ${text.slice(place.end)}`,
    selection: cursorAt(cursor),
    mentions: [
      ...mentions.flatMap((mention) => {
        if (mention.end <= place.start) return moved(mention, -blanksInFront);
        return mention.start >= place.end ? moved(mention, cursor - place.end) : [];
      }),
      { ...user, start, end: cursor - 1 },
    ],
  };
}

/** Removes the text that has been sent from the draft, and keeps what the user has written after it since. */
export function withoutSent(draft: Draft, sent: string): Draft {
  if (!draft.text.startsWith(sent)) return draft;
  const { start, end } = draft.selection;
  const kept = (index: number) => Math.max(0, index - sent.length);
  return { ...replace(draft, { start: 0, end: sent.length }, ''), selection: { start: kept(start), end: kept(end) } };
}

export const inOrder = (mentions: readonly Mention[]) => [...mentions].sort((one, other) => one.start - other.start);

/** Creates a draft from a text with mentions as markup, so that the user can continue writing it. */
export function fromMarkup(markup: string): Draft {
  let text = '';
  const mentions: Mention[] = [];
  for (const piece of readMentions(markup)) {
    const start = text.length;
    text += typeof piece === 'string' ? piece : mentionName(piece);
    if (typeof piece !== 'string') mentions.push({ ...piece, start, end: text.length });
  }
  return { text, selection: cursorAt(text.length), mentions };
}

/** Returns the text to send, with its mentions as markup. */
export function toMarkup({ text, mentions }: Draft): string {
  let end = 0;
  const pieces = inOrder(mentions).map((mention) => {
    const between = text.slice(end, mention.start);
    end = mention.end;
    return between + mentionMarkup(mention);
  });
  return pieces.join('') + text.slice(end);
}
