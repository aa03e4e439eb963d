import { useEffect } from 'react';

import { keyboard } from './keyboard';

/**
 * Where the keyboard and the screen reader of a browser are. Screen readers of phones go to what comes to the front by
 * themselves, and back.
 */

/** Props of a view in which a press leaves the focus where it is, in a text field. Phones always do so. */
export const keepFocus: object = {};

/** Props of a view that comes over others and has the focus while it is open. The keyboard would lie in front of it. */
export function useTakenFocus(isOpen: boolean, keepsKeyboard = false): object {
  useEffect(() => {
    if (isOpen && !keepsKeyboard) keyboard.dismiss();
  }, [isOpen, keepsKeyboard]);
  return {};
}

/** For a screen that is being covered, or a tab that is being left: answers what gives the focus back to it. */
export const keepFocusOfScreen =
  (_isTab: boolean): (() => void) =>
  () =>
    undefined;

/** Props of what a new screen begins with. */
export const useArrival = (_isWanted: () => boolean): object => ({});

/** Whether a button has it, which may go with its press. */
export const isOnButton = (): boolean => false;
