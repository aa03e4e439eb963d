import type { NavigationHandle } from './NavigationHandle';

/** What all Navigators share. */
export const NavigationStack = {
  /** Set for a moment after a push or pop, while which no other one is taken. */
  isPopPushing: false,
  /** The handle of the screen in front, for code that stands outside any screen. */
  navigator: null as NavigationHandle | null,
};
