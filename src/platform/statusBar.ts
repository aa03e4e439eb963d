import { StatusBar } from 'react-native';

import type { StatusBarControl } from './contracts';

/** Controls the phone's status bar. In browsers, which have none, the calls do nothing. */
export const statusBar: StatusBarControl = {
  setHidden: (hidden) => StatusBar.setHidden(hidden),
  setStyle: (style) => StatusBar.setBarStyle(style),
  setBackground(color, translucent) {
    StatusBar.setBackgroundColor(color);
    StatusBar.setTranslucent(translucent);
  },
};
