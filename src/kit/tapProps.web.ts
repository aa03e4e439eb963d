import type { KeyboardEvent } from 'react';

import { tapData } from './tapPress.web';

/**
 * Marks a touchable for the click listener in `tapPress.web.ts`, which cancels the accidental second click of a double
 * tap.
 */
export const tapProps = <OnPress>(onPress: OnPress, everyTap = false) => ({ onPress, dataSet: tapData(everyTap) });

/** Returns the props of text that can be tapped. They make the text a link for keyboard users and screen readers. */
export const linkProps = <OnPress>(onPress: OnPress) => ({
  ...tapProps(onPress),
  role: 'link' as const,
  tabIndex: 0 as const,
  onKeyDown({ key, repeat, currentTarget }: KeyboardEvent<HTMLElement>) {
    if (key === 'Enter' && !repeat) currentTarget.click();
  },
});
