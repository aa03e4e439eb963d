import * as ScreenOrientation from 'expo-screen-orientation';

import type { Orientation, OrientationName } from './contracts';
import { isLargeWindow, system } from './system';

const names: Partial<Record<ScreenOrientation.Orientation, OrientationName>> = {
  [ScreenOrientation.Orientation.PORTRAIT_UP]: 'PORTRAIT',
  [ScreenOrientation.Orientation.PORTRAIT_DOWN]: 'PORTRAIT-UPSIDEDOWN',
  [ScreenOrientation.Orientation.LANDSCAPE_LEFT]: 'LANDSCAPE-LEFT',
  [ScreenOrientation.Orientation.LANDSCAPE_RIGHT]: 'LANDSCAPE-RIGHT',
};

/** Ignores that a device can't lock or unlock its orientation. The app then stays as it is. */
function ignoreRefusal() {}

export const orientation: Orientation = {
  lockToPortrait() {
    ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP).catch(ignoreRefusal);
  },
  unlockAll() {
    const { ALL, DEFAULT } = ScreenOrientation.OrientationLock;
    // iPhones that don't support the upside-down orientation reject `ALL` (`ScreenOrientationModule.swift`); their
    // `DEFAULT` allows the other three. On Android, `DEFAULT` would depend on whether the user has enabled
    // auto-rotation.
    ScreenOrientation.lockAsync(system.os === 'ios' ? DEFAULT : ALL).catch(ignoreRefusal);
  },
  onChange(listener) {
    const subscription = ScreenOrientation.addOrientationChangeListener(({ orientationInfo }) => {
      const name = names[orientationInfo.orientation];
      // In large windows the app stays upright, whatever the orientation of the device.
      if (name && !isLargeWindow()) listener(name);
    });
    return () => subscription.remove();
  },
};
