/**
 * What the signed-in user has changed last: whom they follow, which works they like, and whether they have blocked or
 * unblocked somebody. A response to a request that was sent before such a change doesn't know it, and can arrive after
 * it on a slow connection. The caches therefore keep the user's own change until no such response can arrive any more.
 */
import { elapsed } from '@/platform/clock';

/** The timeout of a request, in milliseconds. */
const LONGEST = 20_000;

const changes = new Map<string, { isOn: boolean; time: number }>();

export const ownChanges = {
  note: (key: string, isOn: boolean): void => void changes.set(key, { isOn, time: elapsed() }),

  /** Called when the service has refused a change. */
  undo: (key: string): void => void changes.delete(key),

  /** Returns the user's latest change, or undefined if every response contains it by now. */
  get(key: string): boolean | undefined {
    const change = changes.get(key);
    return change && elapsed() - change.time < LONGEST ? change.isOn : undefined;
  },

  /** Called when somebody signs in or out. */
  clear: (): void => changes.clear(),
};
