import { statusBar } from '@/platform/statusBar';
import { deviceTools } from '@/services/tools/device';
import { Screen } from '@/theme/Screen';

export interface StatusBarLook {
  /** Hides the status bar where the phone has no notch. */
  statusBarHidden?: boolean;
  /** Taken at every focus. */
  statusBarStyle?: 'default' | 'light' | 'dark' | 'hide';
}

/** Gives the status bar the look that a screen in front asks for. The answer calls off what hasn't happened yet. */
export function applyStatusBar({ statusBarHidden, statusBarStyle: style }: StatusBarLook): (() => void) | undefined {
  if (statusBarHidden && !Screen.isNotch && !Screen.isOldAndroid) {
    statusBar.setHidden(true);
    return undefined;
  }
  if (!style) return undefined;
  // The screen before gives up its own first.
  const timer = setTimeout(
    () => (style === 'hide' ? statusBar.setHidden(true) : deviceTools.setStatusBarStyle(style)),
    100,
  );
  return () => clearTimeout(timer);
}
