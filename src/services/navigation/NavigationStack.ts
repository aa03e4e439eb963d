import type { NavigationHandle } from './NavigationHandle';

/**
 * What all Navigators share. The record holds the names of the moves asked for through them: it finds
 * earlier screens by name, but isn't the container's exact stack, which also moves by itself.
 */
export const NavigationStack = {
  stacks: [] as string[],
  /** Set for a moment after a push or pop, while which no other one is taken. */
  isPopPushing: false,
  /** The handle of the screen in front, for code that stands outside any screen. */
  navigator: null as NavigationHandle | null,

  push(name: string): void {
    if (this.stacks.at(-1) !== name) this.stacks.push(name);
  },

  pop(): void {
    this.stacks.pop();
  },

  popTop(): void {
    this.stacks = [];
  },
};
