import { Keyboard, type KeyboardEvent, TextInput } from 'react-native';

import type { KeyboardControl } from './contracts';
import { system } from './system';

/** The largest height of the shortcut bar that a closed keyboard may leave on the screen, in points. */
const REMAINS = 50;

/**
 * Returns the upper edge of the keyboard, or null if the keyboard is closing. iPhones that are set to cross-fade
 * instead of slide report 0 for a closing keyboard.
 */
const topOf = ({ endCoordinates: { screenY } }: KeyboardEvent) =>
  screenY > 0 && system.windowSize().height - screenY > REMAINS ? screenY : null;

export const keyboard: KeyboardControl = {
  onChange(listener) {
    const subscriptions =
      system.os === 'ios'
        ? [Keyboard.addListener('keyboardWillChangeFrame', (notice) => listener(topOf(notice)))]
        : [
            Keyboard.addListener('keyboardDidShow', (notice) => listener(topOf(notice))),
            // The position in the event `keyboardDidHide` can't be used, because the height of the status bar has been
            // subtracted from it.
            Keyboard.addListener('keyboardDidHide', () => listener(null)),
          ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  },
  isComposing: () => false,
  isWriting: () => TextInput.State.currentlyFocusedInput() != null,
  callFor(field) {
    // Android's back key closes the keyboard but leaves the focus in the text field, and focusing a field again that
    // already has the focus doesn't open the keyboard.
    if (system.os === 'android' && !Keyboard.isVisible() && field?.isFocused()) field.blur();
    field?.focus();
  },
  dismiss: () => Keyboard.dismiss(),
  sendOnEnter: () => ({}),
};
