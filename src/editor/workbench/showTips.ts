import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect, useEffectEvent } from 'react';

import { backKey } from '@/platform/backKey';
import { Settings } from '@/services/Settings';
import { Siblings } from '@/services/Siblings';
import { toast } from '@/services/tools/feedback';

/** Shows the hint of a template or an element as a toast, only once per installation of the app. */
export async function showTips(
  kind: 'template' | 'element',
  { name, tips }: { name?: string; tips?: string },
): Promise<void> {
  // Templates of other users can contain any type of value here, and the toast is rendered outside of the editor.
  if (!tips || typeof tips !== 'string') return;
  const key = `${kind}-tip:${name}`;
  // If the settings can't be read, the hint is omitted: the user may have seen it already.
  if (await Settings.getItem(key).catch(() => 'unknown')) return;
  toast(tips, { position: 'center', opacity: 1 });
  await Settings.setItem(key, 'true').catch(() => undefined);
}

/**
 * Shows an overlay on top of the editor once no other overlay is open, such as a font dialogue that the user is busy
 * with. Returns a function that closes only this overlay.
 */
export function layOver(element: ReactNode): () => void {
  let shown: number | undefined;
  let isWanted = true;
  function show() {
    if (!isWanted || shown !== undefined || Siblings.hasSiblings()) return;
    shown = Siblings.show(element);
  }
  show();
  EventEmitter.addListener('on-modal-shown', show);
  return () => {
    isWanted = false;
    EventEmitter.removeListener('on-modal-shown', show);
    if (shown !== undefined) Siblings.close(shown);
  };
}

/**
 * Calls `layOver` once `isWanted` is true, and only while the screen of the calling component is visible. `onClose` is
 * called when the user closes the overlay with the back key. If it was closed in another way, for example by a tap on a
 * banner, it comes back with the screen.
 */
export function useLayOver(isWanted: boolean, element: ReactNode, onClose: () => void): void {
  const isVisible = useIsFocused();
  const show = useEffectEvent(() => {
    const takeAway = layOver(element);
    const releaseBackKey = backKey.addListener(() => {
      if (Siblings.siblings.at(-1)?.element === element) onClose();
      return false;
    });
    return () => {
      releaseBackKey();
      takeAway();
    };
  });
  useEffect(() => (isWanted && isVisible ? show() : undefined), [isWanted, isVisible]);
}
