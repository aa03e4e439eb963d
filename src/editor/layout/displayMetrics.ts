import { Screen } from '@/theme/Screen';

import type { Size } from '../component';

/** The room that the photo editor's screens share out, in points. */
export const EditorLayout = {
  get toolbarHeight() {
    return 70 + (Screen.isIPhoneX ? 20 : 0);
  },
  /** The largest picture that fits between the navigation bar and the tools. */
  get mainMaxWidth() {
    return Screen.width - 30;
  },
  get mainMaxHeight() {
    return Screen.height - Screen.navBarHeight - (Screen.isIPhoneX ? 30 : 0) - 110;
  },
};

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
  const fitting = Math.min(EditorLayout.mainMaxWidth, ((EditorLayout.mainMaxHeight - buttonRoom) * width) / height);
  // Even: both sides lie on whole points, or else the ground would show as a line beside the photo.
  const even = Math.floor(fitting / 2 + 1e-6) * 2;
  // A strip can be narrower than that.
  const virtualWidth = even || fitting;
  const scale = virtualWidth / width;
  return { canvasWidth, canvasHeight, width, height, scale, virtualWidth, virtualHeight: height * scale };
}

/** A part of the shown canvas that must stay in sight, in points from the canvas's top. */
export interface Band {
  offsetY: number;
  height: number;
}

/** Points of an open panel. */
const panelHeight = 315;

/** From the lowest line that stays in sight to the panel: the canvas's own margin, and the handles. */
const panelMargin = 65;

/**
 * How far the canvas must move, up with a negative number, for a panel not to cover the band. All in points;
 * `panelTop`: where the panel's upper edge is on the screen; `canvasTop`: how much lower than usual the canvas begins.
 */
export function slideFor(
  canvasHeight: number,
  band?: Band,
  panelTop = Screen.height - panelHeight,
  canvasTop = 0,
): number {
  const { offsetY, height } = band ?? { offsetY: canvasHeight, height: 0 };
  const hidden = canvasTop + Math.min(offsetY + height, canvasHeight) - (panelTop - Screen.navBarHeight - panelMargin);
  return hidden > 0 ? -Math.min(hidden, canvasTop + Math.max(offsetY, 0)) : 0;
}
