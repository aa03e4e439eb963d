import { useEffect, useState } from 'react';

import type { OrientationName, PictureSize } from '@/platform/contracts';
import { orientation } from '@/platform/orientation';
import { statusBar } from '@/platform/statusBar';
import { system } from '@/platform/system';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';

const upright = (): PictureSize => ({ width: Screen.width, height: Screen.height });

function turned(isLandscape: boolean): PictureSize {
  const { width, height } = upright();
  const [short, long] = [Math.min(width, height), Math.max(width, height)];
  return isLandscape ? { width: long, height: short } : { width: short, height: long };
}

function closeInBackground(state: 'background' | 'active') {
  // The system's permission dialog also sends the app to the background, for example when the user saves a picture for
  // the first time.
  if (state === 'background' && !Permissions.isAsking) Siblings.destroy();
}

/**
 * Returns the size of the screen for a full-screen overlay. With `mayTurn`, the user can rotate the screen while the
 * overlay is open, and all overlays close when the app goes to the background.
 */
export function useTurningScreen(mayTurn: boolean): PictureSize {
  const [size, setSize] = useState(upright);

  // In browsers, the user can resize the window at any time.
  useEffect(() => system.onWindowSize(setSize), []);

  useEffect(() => {
    if (!mayTurn) return undefined;
    function turn(name: OrientationName) {
      const isLandscape = name.startsWith('LANDSCAPE');
      EventEmitter.emit('orientation-changed', isLandscape ? 'LANDSCAPE' : 'PORTRAIT');
      setSize(turned(isLandscape));
      statusBar.setHidden(isLandscape);
    }
    orientation.unlockAll();
    const stopTurning = orientation.onChange(turn);
    EventEmitter.addListener('on-app-state', closeInBackground);
    return () => {
      stopTurning();
      orientation.lockToPortrait();
      statusBar.setHidden(false);
      EventEmitter.removeListener('on-app-state', closeInBackground);
    };
  }, [mayTurn]);

  return size;
}
