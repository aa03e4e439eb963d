import { statusBar } from '@/platform/statusBar';
import { deviceTools } from '@/services/tools/device';
import { Screen } from '@/theme/Screen';

export interface StatusBarLook {
  /** Hides the status bar, except on phones with a notch. */
  statusBarHidden?: boolean;
  /** The status bar style, applied each time the screen gets the focus. */
  statusBarStyle?: 'default' | 'light' | 'dark' | 'hide';
}

/**
 * Applies the status bar style of the visible screen. Returns a function that cancels the change if it is still
 * pending.
 */
export function applyStatusBar({ statusBarHidden, statusBarStyle: style }: StatusBarLook): (() => void) | undefined {
  if (statusBarHidden && !Screen.isNotch && !Screen.isOldAndroid) {
    statusBar.setHidden(true);
    return undefined;
  }
  if (!style) return undefined;
  // The delay makes sure that the previous screen has finished changing the status bar.
  const timer = setTimeout(
    () => (style === 'hide' ? statusBar.setHidden(true) : deviceTools.setStatusBarStyle(style)),
    100,
  );
  return () => clearTimeout(timer);
}
