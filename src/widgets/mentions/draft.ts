/** A text that is being written, with the people it mentions. Places count UTF-16 units, as fields report them. */
import { mentionMarkup, mentionName, type MentionRecord, readMentions } from '@/models/mentionMarkup';
import type { TextRange } from '@/platform/MarkedInput.types';
import { charactersOf, sharedLength } from '@/services/characters';

/** Somebody, and where their "@" and name stand in the text. */
export type Mention = MentionRecord & TextRange;

export interface Draft {
  text: string;
  selection: TextRange;
  /** In the order in which they were made. */
  mentions: readonly Mention[];
}

/** An unsent text may have been written in a plain field. */
export const keptDraft = (kept?: Draft | string) => (typeof kept === 'string' ? fromMarkup(kept) : kept);

export const emptyDraft: Draft = { text: '', selection: { start: 0, end: 0 }, mentions: [] };

const cursorAt = (place: number): TextRange => ({ start: place, end: place });

const moved = (mention: Mention, distance: number): Mention => ({
  ...mention,
  start: mention.start + distance,
  end: mention.end + distance,
});

/** Mentions that the change touches, or that it writes on to, become plain text. */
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

/** A single character takes the mention with it that it belongs to. */
function remove(draft: Draft, range: TextRange): Draft {
  const isSingle = charactersOf(draft.text.slice(range.start, range.end)).length === 1;
  const mention = isSingle && draft.mentions.find(({ start, end }) => start < range.end && range.start < end);
  return replace(draft, mention || range, '');
}

/**
 * What the user typed, deleted or pasted, and the characters that are new. `cursor` is where the change
 * ended in the new text: among equal characters nothing else tells which of them it was.
 */
export function takeTyping(draft: Draft, text: string, cursor: number): { draft: Draft; inserted: string } {
  const shorter = Math.min(draft.text.length, text.length);
  const behind = sharedLength(draft.text, text, Math.min(shorter, text.length - cursor), true);
  const start = sharedLength(draft.text, text, shorter - behind);
  const range = { start, end: draft.text.length - behind };
  const inserted = text.slice(start, text.length - behind);
  return { draft: inserted ? replace(draft, range, inserted) : remove(draft, range), inserted };
}

/** Takes the place of what is selected. */
export const insertText = (draft: Draft, text: string): Draft => replace(draft, draft.selection, text);

/** What a delete key does: the selected text goes, or else the character before the cursor. */
export function deleteBack(draft: Draft): Draft {
  const { start, end } = draft.selection;
  if (start < end) return remove(draft, draft.selection);
  const character = charactersOf(draft.text.slice(0, start)).at(-1) ?? '';
  return character ? remove(draft, { start: start - character.length, end }) : draft;
}

/** Mentions somebody in place of a typed "@" or of what is selected, one blank away from the words around. */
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

/** Forgets a text that has been sent, and keeps what was written behind it since. */
export function withoutSent(draft: Draft, sent: string): Draft {
  if (!draft.text.startsWith(sent)) return draft;
  const { start, end } = draft.selection;
  const kept = (place: number) => Math.max(0, place - sent.length);
  return { ...replace(draft, { start: 0, end: sent.length }, ''), selection: { start: kept(start), end: kept(end) } };
}

export const inOrder = (mentions: readonly Mention[]) => [...mentions].sort((one, other) => one.start - other.start);

/** A text that was sent or kept, to be written on. */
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

/** The text as it is sent. */
export function toMarkup({ text, mentions }: Draft): string {
  let end = 0;
  const pieces = inOrder(mentions).map((mention) => {
    const between = text.slice(end, mention.start);
    end = mention.end;
    return between + mentionMarkup(mention);
  });
  return pieces.join('') + text.slice(end);
}
