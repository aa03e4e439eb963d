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
  time: number;
  isRecent: boolean;
}

let last: Tap[] = [];

/**
 * To be asked when the finger comes down, or when the tap is over. `time` is that of its event: in a browser a tap may
 * be heard late that has waited while the app was busy. Phones tell of taps and timers in their order.
 */
export const isSecondTap = ({ x, y }: Point, time = NaN): boolean =>
  last.some(
    (tap) =>
      !tap.takesMore && (tap.isRecent || time - tap.time < doubleTap) && Math.hypot(x - tap.x, y - tap.y) < REACH,
  );

/** Notes a tap that counts. `takesMore`: so does the next one, however soon it comes. */
export function noteTap({ x, y }: Point, takesMore = false, time = NaN): void {
  const tap = { x, y, takesMore, time, isRecent: true };
  last = [...last.slice(-3), tap];
  setTimeout(() => (tap.isRecent = false), doubleTap);
}
