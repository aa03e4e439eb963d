import type { View } from 'react-native';

import { besideColumn } from './system';

export async function placeOf(view: View) {
  const { left, top, width, height } = (view as unknown as HTMLElement).getBoundingClientRect();
  return { x: left - besideColumn(), y: top, width, height };
}
