import type { PictureReference } from '@/models/pickedPictures';
import { serviceTime } from '@/platform/clock';
import type { ChatMessage } from '@/services/chat/realtime';

/** A message as the chat shows it. */
export interface ChatLine extends Pick<ChatMessage, 'id' | 'from' | 'text' | 'attributes'> {
  /** Stays when the service gives the message an id of its own. */
  key: string;
  /** Milliseconds. */
  time: number;
  /** The time stands above the message. */
  showsTime: boolean;
  /** A picture of this phone; the attachment has the one that was sent. */
  picture?: PictureReference;
  /** Of a message that hasn't arrived yet. "refused": the partner takes none from this user. */
  sending?: 'waiting' | 'failed' | 'refused';
  /** Why it failed, when somebody said so. */
  failure?: string;
}

/** Messages so long apart have their times above them. */
const APART = 5 * 60_000;

export const isFor = (userId: number, { attributes }: Pick<ChatMessage, 'attributes'>) =>
  !attributes.deleteBy?.includes(userId);

const toLine = ({ id, from, text, attributes, timestamp }: ChatMessage, showsTime: boolean): ChatLine => ({
  key: id,
  id,
  from,
  text,
  attributes,
  time: Number(timestamp),
  showsTime,
});

/** A page of the history, oldest first. A time stands above the first message, and again after five minutes. */
export function linesOf(page: ChatMessage[]): ChatLine[] {
  let shown = 0;
  return page.map((message) => {
    const showsTime = Number(message.timestamp) - shown > APART;
    if (showsTime) shown = Number(message.timestamp);
    return toLine(message, showsTime);
  });
}

/** It goes out as soon as the line is good, and has no time of the service yet. What was refused stays where it is. */
export const isOnItsWay = ({ sending, failure }: ChatLine) =>
  sending === 'waiting' || (sending === 'failed' && !failure);

const newestFirst = (one: ChatLine, other: ChatLine) =>
  Number(isOnItsWay(other)) - Number(isOnItsWay(one)) || other.time - one.time;

/** Thousands may be held when somebody scrolls back. Mostly they are in order, which phones see much sooner than they sort. */
function sorted(lines: ChatLine[]): ChatLine[] {
  const isInOrder = lines.every((line, place) => place === 0 || newestFirst(lines[place - 1], line) <= 0);
  return isInOrder ? lines : lines.sort(newestFirst);
}

/** Puts messages in their places. Those that are there already stay as they are. */
export function join(held: ChatLine[], more: ChatLine[]): ChatLine[] {
  const known = new Set(held.map(({ id }) => id));
  const fresh = more.filter(({ id }) => !known.has(id)).sort(newestFirst);
  if (fresh.length === 0) return held;
  const isOlder = held.length > 0 && newestFirst(held.at(-1)!, fresh[0]) < 0;
  return isOlder ? [...held, ...fresh] : sorted([...fresh, ...held]);
}

/** A message that has just been said. */
export function add(held: ChatLine[], message: ChatMessage, about?: Partial<ChatLine>): ChatLine[] {
  const showsTime = held.length === 0 || Number(message.timestamp) - held[0].time > APART;
  return join(held, [{ ...toLine(message, showsTime), ...about }]);
}

/** The sending of a message has come further. One that was refused takes its place after all that was said before. */
export function follow(held: ChatLine[], key: string, change: Partial<ChatLine>): ChatLine[] {
  const newest = held.find((line) => line.key !== key && !isOnItsWay(line));
  return sorted(
    held.map((line) => {
      if (line.key !== key || !line.sending) return line;
      const changed = { ...line, ...change };
      return isOnItsWay(changed) ? changed : { ...changed, time: Math.max(serviceTime(), (newest?.time ?? 0) + 1) };
    }),
  );
}

/** The message has arrived: it takes the service's id and time, and its place among the others. */
export function confirm(held: ChatLine[], key: string, { id, attributes, timestamp }: ChatMessage): ChatLine[] {
  // It may have come back as news, after a break.
  const others = held.filter((line) => line.id !== id || line.key === key);
  const change = { id, attributes, time: Number(timestamp), sending: undefined, failure: undefined };
  return sorted(others.map((line) => (line.key === key ? { ...line, ...change } : line)));
}
