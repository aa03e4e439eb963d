/**
 * People tap twice when they are in a hurry, and by then something else may lie under their finger. So a tap right
 * after another one at the same place is none, whatever is there, unless what took the first one takes several.
 */
import { doubleTap } from './tapLimits';

interface Point {
  x: number;
  y: number;
}

/** Whether a finger that means the same place may come down at both. */
export const isSamePlace = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y) < 24;

interface Tap extends Point {
  takesMore: boolean;
}

/** On phones: the taps of the last moment. */
const recent = new Set<Tap>();

/** To be asked when the finger comes down, or when the tap is over. */
export const isSecondTap = (point: Point): boolean =>
  [...recent].some((tap) => !tap.takesMore && isSamePlace(tap, point));

/** Notes a tap that counts. `takesMore`: so does the next one, however soon it comes. */
export function noteTap({ x, y }: Point, takesMore = false): void {
  const tap = { x, y, takesMore };
  recent.add(tap);
  // Phones hand on taps and timers in their order: those that have waited while the app was busy come before this.
  setTimeout(() => recent.delete(tap), doubleTap);
}
