import { useEffect, useState } from 'react';

import { keyboard } from '@/platform/keyboard';
import { Screen } from '@/theme/Screen';

/** How much of the screen's foot the keyboard takes. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(0);
  useEffect(() => keyboard.onChange((top) => setHeight(top === null ? 0 : Math.max(0, Screen.height - top))), []);
  return height;
}

/** The style of a view that reaches the foot of its screen, for what is written in it to stay above Android's keyboard. */
export function useKeyboardRoom(): { marginBottom: number } | undefined {
  const marginBottom = useKeyboardHeight();
  return Screen.isAndroid ? { marginBottom } : undefined;
}
