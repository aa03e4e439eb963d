import type { NavigationHandle } from './NavigationHandle';

/** What all Navigators share. */
export const NavigationStack = {
  /** The moves of the last moment: another one of the same kind is the second half of a double tap. */
  justMoved: new Set<'push' | 'pop'>(),
  /** The handle of the screen in front, for code that stands outside any screen. */
  navigator: null as NavigationHandle | null,
};
