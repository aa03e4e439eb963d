/**
 * The press that the pointer is making, for the tap targets of the browser. One set of listeners on
 * the document serves them all, so that a list may hold hundreds.
 */
import { besideColumn } from '@/platform/system';

import { isSecondTap, noteTap } from './quickTaps';
import { longPress, type Limits, tapLimits } from './tapLimits';

/** Controls of the browser that keep a tap to themselves. */
export const ownControls =
  'input, textarea, select, a[href], video[controls], [contenteditable="true"], [aria-disabled="true"]';

interface Press {
  x: number;
  y: number;
  startedAt: number;
  byTouch: boolean;
  /** It only repeats a tap, and ends without a click. */
  isSecond: boolean;
  /** Runs out when the press becomes a long one; set by the innermost target that takes those. */
  hold?: ReturnType<typeof setTimeout>;
}

let press: Press | undefined;

function distanceTo(event: MouseEvent) {
  return press ? Math.hypot(event.clientX - press.x, event.clientY - press.y) : 0;
}

/** Whether a click came soon and near enough after its press. One without a pointer always did. */
export function isTap(click: MouseEvent, limits: Limits): boolean {
  if (!press || click.detail === 0) return true;
  return click.timeStamp - press.startedAt <= limits.duration && distanceTo(click) <= limits.distance;
}

/** Calls back with the place in the app when the press under way turns into a long one. */
export function awaitLongPress(onLongPress: (point: { x: number; y: number }) => void): void {
  if (!press || press.hold) return;
  const point = { x: press.x - besideColumn(), y: press.y };
  press.hold = setTimeout(() => onLongPress(point), longPress.duration);
}

export const isSecondPress = () => press?.isSecond === true;

/** What takes taps says whether it takes several: `tapData`. What doesn't say so takes one. */
export const tapData = (takesMore: boolean) => ({ taps: takesMore ? 'all' : 'first' });

/** All taps come by here, whatever is to hear of them. */
function sift(click: MouseEvent) {
  // Browsers end a drag with a click, too.
  if (click.detail === 0 || distanceTo(click) > tapLimits({}).distance) return;
  const point = { x: click.clientX, y: click.clientY };
  if (press?.isSecond ?? isSecondTap(point, click.timeStamp)) {
    click.stopPropagation();
    click.preventDefault();
    return;
  }
  const taker = (click.target as Element).closest<HTMLElement>(`[data-taps], ${ownControls}`);
  noteTap(point, taker !== null && taker.dataset.taps !== 'first', click.timeStamp);
}

function endHold() {
  clearTimeout(press?.hold);
}

const options = { capture: true, passive: true };

document.addEventListener(
  'pointerdown',
  (event) => {
    endHold();
    press = undefined;
    if (!event.isPrimary || event.button !== 0) return;
    const byTouch = event.pointerType === 'touch';
    const point = { x: event.clientX, y: event.clientY };
    const startedAt = event.timeStamp;
    press = { ...point, startedAt, byTouch, isSecond: isSecondTap(point, startedAt) };
  },
  options,
);
document.addEventListener(
  'pointermove',
  (event) => {
    if (press?.hold && distanceTo(event) > longPress.distance) endHold();
  },
  options,
);
document.addEventListener('pointerup', endHold, options);
document.addEventListener('pointercancel', endHold, options);
document.addEventListener('click', sift, true);

// A finger held on a picture would open the browser's own menu in place of the app's.
document.addEventListener('contextmenu', (event) => {
  if (press?.hold && press.byTouch) event.preventDefault();
});
