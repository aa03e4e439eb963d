import type { Point } from '../layout/rotation';

/** Where the menu below a corner lies, and the arrow that points to it: within the screen's width. */
export function menuPlace(corner: Point, menuWidth: number, screenWidth: number) {
  return {
    top: corner.y + 23,
    left: Math.max(Math.min(corner.x - menuWidth / 2, screenWidth - menuWidth - 35), 5),
    arrowTop: corner.y + 6,
    arrowLeft: Math.min(Math.max(corner.x - 8, 10), screenWidth - 60),
  };
}
