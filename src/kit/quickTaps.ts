/**
 * People tap twice when they are in a hurry, and by then something else may lie under their finger. So a tap right
 * after another one at the same place is none, whatever is there, unless what took the first one takes several.
 */
import { doubleTap } from './tapLimits';

interface Point {
  x: number;
  y: number;
}

/** Points within which a finger comes down again. */
const REACH = 24;

interface Tap extends Point {
  takesMore: boolean;
}

/** The taps of the last moment. */
const recent = new Set<Tap>();

/** To be asked when the finger comes down, or when the tap is over. */
export const isSecondTap = ({ x, y }: Point): boolean =>
  [...recent].some((tap) => !tap.takesMore && Math.hypot(x - tap.x, y - tap.y) < REACH);

/** Notes a tap that counts. `takesMore`: so does the next one, however soon it comes. */
export function noteTap({ x, y }: Point, takesMore = false): void {
  const tap = { x, y, takesMore };
  recent.add(tap);
  // Taps that have waited while the app was busy come before this, whatever a clock would say.
  setTimeout(() => recent.delete(tap), doubleTap);
}
