/**
 * A stand-in for native modules and for the SDKs of other companies: analytics, push notifications and advertising. It
 * records what the app calls, and nothing is sent. The events of these modules can be fired manually. Tests can use
 * `nativeLog`, and so can developers in the console of the browser or debugger:
 *
 *     nativeLog.calls
 *     nativeLog.fire('NotificationReminder', { extras: { type: 'works', params: { id: 1 } } })
 */
import type { Unsubscribe } from './contracts';

export interface NativeCall {
  module: string;
  operation: string;
  details: unknown[];
}

type Listener = (payload: any) => void;

const remembered = 200;
const listeners = new Map<string, Set<Listener>>();

export const nativeLog = {
  /** The latest calls, oldest first. */
  calls: [] as NativeCall[],

  record(module: string, operation: string, ...details: unknown[]): void {
    this.calls.push({ module, operation, details });
    if (this.calls.length > remembered) this.calls.shift();
  },

  fire(event: string, payload?: unknown): void {
    for (const listener of [...(listeners.get(event) ?? [])]) listener(payload);
  },

  addListener(event: string, listener: Listener): Unsubscribe {
    const ofEvent = listeners.get(event) ?? new Set();
    listeners.set(event, ofEvent.add(listener));
    return () => void ofEvent.delete(listener);
  },
};

Object.assign(globalThis, { nativeLog });
