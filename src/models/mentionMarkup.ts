/** Mentions of users within a text: "@[Lan](id:42)" is displayed as "@Lan". */

export interface MentionRecord {
  id: number;
  username: string;
}

export const mentionMarkup = ({ id, username }: MentionRecord) => `@[${username}](id:${id})`;

export const mentionName = ({ username }: MentionRecord) => `@${username}`;

const markup = /@\[((?:(?!@\[).)+?)\]\(id:(\d+)\)/g;

/** Splits a text into strings and mentions, in their order. */
export function readMentions(text: string): (string | MentionRecord)[] {
  const pieces: (string | MentionRecord)[] = [];
  let end = 0;
  for (const mention of text.matchAll(markup)) {
    if (mention.index > end) pieces.push(text.slice(end, mention.index));
    pieces.push({ id: Number(mention[2]), username: mention[1] });
    end = mention.index + mention[0].length;
  }
  if (end < text.length) pieces.push(text.slice(end));
  return pieces;
}

/** Replaces the mentions in a text by the users' names, for places where they aren't links. */
export function showMentions(text: string): string {
  return readMentions(text)
    .map((piece) => (typeof piece === 'string' ? piece : mentionName(piece)))
    .join('');
}
