import { Screen } from '@/theme/Screen';

/** The height of the emoji and attachment panels in points, until the height of the phone's keyboard is known. */
export const PANEL_HEIGHT = 315;

/** Space for the home indicator at the bottom of iPhones without a home button, in points. */
export const footHeight = Screen.isIPhoneX ? 17 : 0;

/** The maximum height of the text field in points. The field grows with its text up to five lines, and then scrolls. */
export const HIGHEST_TEXT = 100;

export function barHeight(textHeight: number): number {
  return Math.max(60, textHeight + (Screen.isAndroid ? 14 : 32));
}

/** Returns the top position of the message bar in the screen's body, directly above the keyboard or the open panel. */
export function barTop(textHeight: number, offset: number, navBarHidden = false): number {
  return (navBarHidden ? Screen.height : Screen.bodyHeight) - offset - barHeight(textHeight) - footHeight;
}
