import { Keyboard, type KeyboardEvent } from 'react-native';

import type { KeyboardControl } from './contracts';
import { system } from './system';

/** What stays of a keyboard that has gone: at most its row of shortcuts. */
const REMAINS = 50;

/** iPhones that fade instead of sliding say 0 for a keyboard that goes. */
const topOf = ({ endCoordinates: { screenY } }: KeyboardEvent) =>
  screenY > 0 && system.windowSize().height - screenY > REMAINS ? screenY : null;

export const keyboard: KeyboardControl = {
  onChange(listener) {
    const subscriptions =
      system.os === 'ios'
        ? [Keyboard.addListener('keyboardWillChangeFrame', (notice) => listener(topOf(notice)))]
        : [
            Keyboard.addListener('keyboardDidShow', (notice) => listener(topOf(notice))),
            // Its place is of no use: the status bar is taken off it.
            Keyboard.addListener('keyboardDidHide', () => listener(null)),
          ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  },
  isComposing: () => false,
  callFor(field) {
    // Android's back key closes the keyboard and leaves the focus, and a field that has it brings no other.
    if (system.os === 'android' && !Keyboard.isVisible() && field?.isFocused()) field.blur();
    field?.focus();
  },
  dismiss: () => Keyboard.dismiss(),
};
