import { StatusBar } from 'react-native';

import type { StatusBarControl } from './contracts';

/** A browser has no such bar; there the calls do nothing. */
export const statusBar: StatusBarControl = {
  setHidden: (hidden) => StatusBar.setHidden(hidden),
  setStyle: (style) => StatusBar.setBarStyle(style),
  setBackground(color, translucent) {
    StatusBar.setBackgroundColor(color);
    StatusBar.setTranslucent(translucent);
  },
};
