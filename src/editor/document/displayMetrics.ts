import { Screen } from '@/theme/Screen';

import { EditorLayout } from './EditorLayout';
import type { Size } from './types';

/** Points below the picture that undo and redo take. */
const buttonRoom = 35;

/** How a canvas of this size is shown: drawn in points, then scaled to the room on the screen. */
export interface DisplayMetrics {
  /** Document pixels. */
  canvasWidth: number;
  canvasHeight: number;
  /** Points. */
  width: number;
  height: number;
  scale: number;
  /** Points on the screen. */
  virtualWidth: number;
  virtualHeight: number;
}

export function displayMetrics({ width: canvasWidth, height: canvasHeight }: Size): DisplayMetrics {
  const width = canvasWidth / Screen.pixelRatio;
  const height = canvasHeight / Screen.pixelRatio;
  const scale = Math.min(EditorLayout.mainMaxWidth / width, (EditorLayout.mainMaxHeight - buttonRoom) / height);
  return { canvasWidth, canvasHeight, width, height, scale, virtualWidth: width * scale, virtualHeight: height * scale };
}
