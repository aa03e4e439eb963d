import type { KeyboardEvent } from 'react';

import { tapData } from './tapPress.web';

/** In browsers the second tap is stopped before anything hears of it. */
export const tapProps = <OnPress>(onPress: OnPress, everyTap = false) => ({ onPress, dataSet: tapData(everyTap) });

/** For a text that takes taps: a link to the keyboard and to screen readers, too. */
export const linkProps = <OnPress>(onPress: OnPress) => ({
  ...tapProps(onPress),
  role: 'link' as const,
  tabIndex: 0 as const,
  onKeyDown({ key, repeat, currentTarget }: KeyboardEvent<HTMLElement>) {
    if (key === 'Enter' && !repeat) currentTarget.click();
  },
});
