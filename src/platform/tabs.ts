import type { Tabs } from './contracts';

/** Does nothing, because a phone never has the app open more than once. */
export const tabs: Tabs = {
  exclusively: (_, step) => step(),
  hold: async () => () => undefined,
  place: async () => 0,
  openPlaces: async () => [0],
  keep: () => undefined,
  kept: () => null,
  forget: () => undefined,
};
