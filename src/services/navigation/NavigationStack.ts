import type { NavigationHandle } from './NavigationHandle';

/** State that all instances of `Navigator` share. */
export const NavigationStack = {
  /**
   * The kinds of moves that were made within the last 300 ms. A second move of the same kind is ignored, because it
   * comes from a double tap.
   */
  justMoved: new Set<'push' | 'pop'>(),
  /** The navigation handle of the visible screen, for code that doesn't belong to a screen. */
  navigator: null as NavigationHandle | null,
};
