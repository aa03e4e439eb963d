import type { Tabs } from './contracts';

/** Does nothing, because a phone never has the app open more than once. */
export const tabs: Tabs = {
  exclusively: (_, step) => step(),
  hold: async () => () => undefined,
  number: async () => 0,
  openNumbers: async () => [0],
  keep: () => undefined,
  kept: () => null,
  forget: () => undefined,
};
