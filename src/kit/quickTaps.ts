/**
 * Detects accidental double taps. Users in a hurry tap twice, and by then another view may be under their finger. So
 * the second of two quick taps at the same position is ignored, whichever view is there, unless the view that handled
 * the first tap accepts several.
 */
import { doubleTap } from './tapLimits';

interface Point {
  x: number;
  y: number;
}

/** Two taps count as taps at the same position if their distance in points is less than this. */
const REACH = 24;

interface Tap extends Point {
  takesMore: boolean;
  time: number;
  isRecent: boolean;
}

let last: Tap[] = [];

/**
 * Returns whether a tap is the accidental second one of a double tap. Can be called when the touch begins or when the
 * tap ends. Browsers must pass the `time` of the event, because they can deliver a tap late if the app was busy. Phones
 * deliver taps and timers in the right order.
 */
export const isSecondTap = ({ x, y }: Point, time = NaN): boolean =>
  last.some(
    (tap) =>
      !tap.takesMore && (tap.isRecent || time - tap.time < doubleTap) && Math.hypot(x - tap.x, y - tap.y) < REACH,
  );

/**
 * Records a tap that was handled. With `takesMore`, the next tap at this position is handled as well, however soon it
 * comes.
 */
export function noteTap({ x, y }: Point, takesMore = false, time = NaN): void {
  const tap = { x, y, takesMore, time, isRecent: true };
  last = [...last.slice(-3), tap];
  setTimeout(() => (tap.isRecent = false), doubleTap);
}
