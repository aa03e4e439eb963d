import { Screen } from '@/theme/Screen';

/** The panels' height until a keyboard has shown how high it is. */
export const PANEL_HEIGHT = 315;

/** Room for the line at the foot of phones without a home button. */
export const footHeight = Screen.isIPhoneX ? 17 : 0;

/** The field grows with its text up to five lines, and scrolls from there on. */
export const HIGHEST_TEXT = 100;

export function barHeight(textHeight: number): number {
  return Math.max(60, textHeight + (Screen.isAndroid ? 14 : 32));
}

/** Where the bar starts in its screen's body, to stand on what lies below it. */
export function barTop(textHeight: number, offset: number, navBarHidden = false): number {
  return (navBarHidden ? Screen.height : Screen.bodyHeight) - offset - barHeight(textHeight) - footHeight;
}
