import { useEffect, useState } from 'react';

import { keyboard } from '@/platform/keyboard';
import { Screen } from '@/theme/Screen';

/** Returns the height of the part of the screen that the keyboard covers, in points. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(0);
  useEffect(() => keyboard.onChange((top) => setHeight(top === null ? 0 : Math.max(0, Screen.height - top))), []);
  return height;
}

/**
 * Returns the style of a view that extends to the bottom of the screen. On Android it keeps the view's text fields
 * above the keyboard.
 */
export function useKeyboardRoom(): { marginBottom: number } | undefined {
  const marginBottom = useKeyboardHeight();
  return Screen.isAndroid ? { marginBottom } : undefined;
}
