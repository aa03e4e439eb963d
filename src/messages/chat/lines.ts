import type { PictureReference } from '@/models/pickedPictures';
import { serviceTime } from '@/platform/clock';
import type { ChatMessage } from '@/services/chat/realtime';

/** A message as the chat screen shows it. */
export interface ChatLine extends Pick<ChatMessage, 'id' | 'from' | 'text' | 'attributes'> {
  /** Identifies the message on this device. It stays the same when the service assigns an id to the message. */
  key: string;
  /** When the message was sent, in milliseconds. */
  time: number;
  /** Whether the time is shown above the message. */
  showsTime: boolean;
  /** The picture on this device. The attachment refers to the uploaded picture. */
  picture?: PictureReference;
  /**
   * The state of a message that hasn't arrived. "refused" means that the other user doesn't accept messages from this
   * user.
   */
  sending?: 'waiting' | 'failed' | 'refused';
  /** Whether the app has sent the message at least once. Its response may have been lost. */
  wasSent?: boolean;
  /** The reason for the failure, if the service has sent one. */
  failure?: string;
}

/** If messages are this far apart, their times are shown. In milliseconds. */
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

/**
 * Converts a page of the history, oldest message first. The time is shown above the first message, and again after five
 * minutes.
 */
export function linesOf(page: ChatMessage[]): ChatLine[] {
  let shown = 0;
  return page.map((message) => {
    const showsTime = Number(message.timestamp) - shown > APART;
    if (showsTime) shown = Number(message.timestamp);
    return toLine(message, showsTime);
  });
}

/**
 * Whether a message will be sent as soon as there is a connection. It has no time from the service yet, so it comes
 * after all others. Refused messages keep their position.
 */
export const isOnItsWay = ({ sending, failure }: ChatLine) =>
  sending === 'waiting' || (sending === 'failed' && !failure);

const newestFirst = (one: ChatLine, other: ChatLine) =>
  Number(isOnItsWay(other)) - Number(isOnItsWay(one)) || other.time - one.time;

/**
 * Sorts messages. A long chat can have thousands of them. They are mostly in order, and checking this is much faster
 * than sorting.
 */
function sorted(lines: ChatLine[]): ChatLine[] {
  const isInOrder = lines.every((line, index) => index === 0 || newestFirst(lines[index - 1], line) <= 0);
  return isInOrder ? lines : lines.sort(newestFirst);
}

/** Inserts messages by their time. Messages that are already in the list stay unchanged. */
export function join(held: ChatLine[], more: ChatLine[]): ChatLine[] {
  const known = new Set(held.map(({ id }) => id));
  const fresh = more.filter(({ id }) => !known.has(id)).sort(newestFirst);
  if (fresh.length === 0) return held;
  const isOlder = held.length > 0 && newestFirst(held.at(-1)!, fresh[0]) < 0;
  return isOlder ? [...held, ...fresh] : sorted([...fresh, ...held]);
}

/** Adds a message that has just been written or received. */
export function add(held: ChatLine[], message: ChatMessage, about?: Partial<ChatLine>): ChatLine[] {
  const showsTime = held.length === 0 || Number(message.timestamp) - held[0].time > APART;
  return join(held, [{ ...toLine(message, showsTime), ...about }]);
}

/** Updates the state of a message that is being sent. A refused message is placed after all earlier messages. */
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

/** Marks a message as sent. It gets its id, time and position from the service. */
export function confirm(held: ChatLine[], key: string, { id, attributes, timestamp }: ChatMessage): ChatLine[] {
  // After an interruption of the connection, the same message may also have arrived as a live event.
  const others = held.filter((line) => line.id !== id || line.key === key);
  const change = { id, attributes, time: Number(timestamp), sending: undefined, failure: undefined };
  return sorted(others.map((line) => (line.key === key ? { ...line, ...change } : line)));
}
