import type { Tabs } from './contracts';

/** A phone has the app open once. */
export const tabs: Tabs = {
  exclusively: (_, step) => step(),
  hold: async () => () => undefined,
  place: async () => 0,
  openPlaces: async () => [0],
  keep: () => undefined,
  kept: () => null,
  forget: () => undefined,
};
