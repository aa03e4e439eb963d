import * as ScreenOrientation from 'expo-screen-orientation';

import type { Orientation, OrientationName } from './contracts';
import { isLargeWindow, system } from './system';

const names: Partial<Record<ScreenOrientation.Orientation, OrientationName>> = {
  [ScreenOrientation.Orientation.PORTRAIT_UP]: 'PORTRAIT',
  [ScreenOrientation.Orientation.PORTRAIT_DOWN]: 'PORTRAIT-UPSIDEDOWN',
  [ScreenOrientation.Orientation.LANDSCAPE_LEFT]: 'LANDSCAPE-LEFT',
  [ScreenOrientation.Orientation.LANDSCAPE_RIGHT]: 'LANDSCAPE-RIGHT',
};

/** A device that can't turn the screen refuses; the app then stays as it is. */
function ignoreRefusal() {}

export const orientation: Orientation = {
  lockToPortrait() {
    ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP).catch(ignoreRefusal);
  },
  unlockAll() {
    const { ALL, DEFAULT } = ScreenOrientation.OrientationLock;
    // iPhones that never turn upside down refuse "all"; their default is the other three ways. Android's leaves it to
    // the user's settings whether the screen turns.
    ScreenOrientation.lockAsync(system.os === 'ios' ? DEFAULT : ALL).catch(ignoreRefusal);
  },
  onChange(listener) {
    const subscription = ScreenOrientation.addOrientationChangeListener(({ orientationInfo }) => {
      const name = names[orientationInfo.orientation];
      // In a large window the app stays upright, however that is turned.
      if (name && !isLargeWindow()) listener(name);
    });
    return () => subscription.remove();
  },
};
