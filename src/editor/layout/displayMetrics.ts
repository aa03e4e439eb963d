import { Screen } from '@/theme/Screen';

import type { Size } from '../component';

/** The sizes of the areas of the photo editor's screen, in points. */
export const EditorLayout = {
  get toolbarHeight() {
    return 70 + (Screen.isIPhoneX ? 20 : 0);
  },
  /** The largest size of the picture between the navigation bar and the tools. */
  get mainMaxWidth() {
    return Screen.width - 30;
  },
  get mainMaxHeight() {
    return Screen.height - Screen.navBarHeight - (Screen.isIPhoneX ? 30 : 0) - 110;
  },
};

/** The height of the undo and redo buttons below the picture, in points. */
const buttonRoom = 35;

/** How a canvas is displayed: it is rendered at its full size in points, then scaled down to fit the screen. */
export interface DisplayMetrics {
  /** The size of the canvas in document pixels. */
  canvasWidth: number;
  canvasHeight: number;
  /** The size of the canvas in points, before it is scaled to the screen. */
  width: number;
  height: number;
  scale: number;
  /** The size of the canvas on the screen after scaling, in points. */
  virtualWidth: number;
  virtualHeight: number;
}

export function displayMetrics({ width: canvasWidth, height: canvasHeight }: Size): DisplayMetrics {
  const width = canvasWidth / Screen.pixelRatio;
  const height = canvasHeight / Screen.pixelRatio;
  const fitting = Math.min(EditorLayout.mainMaxWidth, ((EditorLayout.mainMaxHeight - buttonRoom) * width) / height);
  // Rounds the width to an even number, so that both sides of the centred canvas are on whole points. Otherwise the
  // background would show as a thin line beside the photo.
  const even = Math.floor(fitting / 2 + 1e-6) * 2;
  // If the canvas is so narrow that its width rounds to 0, the exact width is used.
  const virtualWidth = even || fitting;
  const scale = virtualWidth / width;
  return { canvasWidth, canvasHeight, width, height, scale, virtualWidth, virtualHeight: height * scale };
}

/** The part of the displayed canvas that an open panel must not cover, in points from the top of the canvas. */
export interface Band {
  offsetY: number;
  height: number;
}

/** The height of an open panel, in points. */
const panelHeight = 315;

/**
 * The smallest distance between the visible part of the canvas and the panel, in points: the canvas's own margin and
 * the selection handles.
 */
const panelMargin = 65;

/**
 * How far the canvas must move so that a panel doesn't cover the band; negative numbers move it up. All lengths are in
 * points. `panelTop` is the position of the panel's upper edge on the screen, `canvasTop` is how much lower than usual
 * the canvas starts.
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
