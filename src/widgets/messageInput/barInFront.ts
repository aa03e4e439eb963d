import type { NavigationContext } from '@react-navigation/native';
import type { ContextType } from 'react';

interface Bar {
  /** Where the bar stands in the navigation; an overlay stands outside. */
  readonly screen: ContextType<typeof NavigationContext>;
}

/** All bars there are, the newest last: one in an overlay comes after that of the screen below. */
export const bars = new Set<Bar>();

/** Events name no bar: they mean the newest one on the screen that the user sees. */
export function isInFront(bar: Bar): boolean {
  const visible = [...bars].filter(({ screen }) => screen?.isFocused() ?? true);
  return visible.at(-1) === bar;
}
