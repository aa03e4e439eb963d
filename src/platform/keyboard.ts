import { Keyboard, type KeyboardEvent } from 'react-native';

import type { KeyboardControl } from './contracts';
import { system } from './system';

const notices =
  system.os === 'ios' ? (['keyboardWillChangeFrame'] as const) : (['keyboardDidShow', 'keyboardDidHide'] as const);

/** What stays of a keyboard that has gone: at most its row of shortcuts. */
const REMAINS = 50;

export const keyboard: KeyboardControl = {
  onChange(listener) {
    const report = (notice?: KeyboardEvent) => {
      const top = notice?.endCoordinates.screenY;
      const isUp = top !== undefined && system.windowSize().height - top > REMAINS;
      listener(isUp ? top : null);
    };
    const subscriptions = notices.map((name) => Keyboard.addListener(name, report));
    return () => subscriptions.forEach((subscription) => subscription.remove());
  },
  isComposing: () => false,
  dismiss: () => Keyboard.dismiss(),
};
