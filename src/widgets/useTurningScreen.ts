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
  // Whoever saves the first picture is asked whether the app may.
  if (state === 'background' && !Permissions.isAsking) Siblings.destroy();
}

/**
 * The size of the screen for an overlay that fills it. With `mayTurn` the phone turns the screen while the
 * overlay is there, and the overlays close when the app leaves the foreground.
 */
export function useTurningScreen(mayTurn: boolean): PictureSize {
  const [size, setSize] = useState(upright);

  // The window of a browser changes its size at any time.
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
