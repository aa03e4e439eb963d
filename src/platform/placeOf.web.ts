import type { View } from 'react-native';

import { system } from './system';

/** The app's column stands in the middle of the window. */
export async function placeOf(view: View) {
  const { left, top, width, height } = (view as unknown as HTMLElement).getBoundingClientRect();
  return { x: left - (window.innerWidth - system.windowSize().width) / 2, y: top, width, height };
}
