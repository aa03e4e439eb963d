import { useEffect } from 'react';

import { keyboard } from './keyboard';

/**
 * Controls the keyboard focus in browsers, which screen readers follow (`focus.web.ts`). On phones, screen readers move
 * to a new overlay and back without help, so most of these functions do nothing.
 */

/**
 * The props of a view that can be tapped without removing the focus from a text field. Phones always keep the focus
 * there.
 */
export const keepFocus: object = {};

/**
 * Returns the props of an overlay that has the focus while it is open. Phones close the keyboard, which would cover the
 * overlay.
 */
export function useTakenFocus(isOpen: boolean, keepsKeyboard = false): object {
  useEffect(() => {
    if (isOpen && !keepsKeyboard) keyboard.dismiss();
  }, [isOpen, keepsKeyboard]);
  return {};
}

/**
 * Called before a screen is covered or a tab is left. Returns a function that restores the focus of this screen or tab.
 */
export const keepFocusOfScreen =
  (_isTab: boolean): (() => void) =>
  () =>
    undefined;

/**
 * Returns the props of the title of a new screen. In browsers the title receives the focus if the user navigates by
 * keyboard.
 */
export const useArrival = (_isWanted: () => boolean): object => ({});

/**
 * Whether a button has the keyboard focus. Pressing the button may remove it, and its focus has to move elsewhere then.
 */
export const isOnButton = (): boolean => false;
