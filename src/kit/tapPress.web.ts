/**
 * Tracks the current press of the mouse or finger for all tap targets in browsers. They share one set of listeners on
 * the document, so that a list can contain hundreds of targets.
 */
import { besideColumn } from '@/platform/system';

import { isSecondTap, noteTap } from './quickTaps';
import { longPress, type Limits, tapLimits } from './tapLimits';

/** Native controls that handle clicks themselves. Tap targets around them ignore these clicks. */
export const ownControls =
  'input, textarea, select, a[href], video[controls], [contenteditable="true"], [aria-disabled="true"]';

interface Press {
  x: number;
  y: number;
  startedAt: number;
  byTouch: boolean;
  /** Whether the press is the accidental second one of a double tap. Its click is cancelled. */
  isSecond: boolean;
  /** The timer that triggers the long press. Set by the innermost tap target that accepts long presses. */
  hold?: ReturnType<typeof setTimeout>;
}

let press: Press | undefined;

function distanceTo(event: MouseEvent) {
  return press ? Math.hypot(event.clientX - press.x, event.clientY - press.y) : 0;
}

/**
 * Returns whether a click is close enough to its press in time and position. Clicks from the keyboard or a screen
 * reader have no press and always count.
 */
export function isTap(click: MouseEvent, limits: Limits): boolean {
  if (!press || click.detail === 0) return true;
  return click.timeStamp - press.startedAt <= limits.duration && distanceTo(click) <= limits.distance;
}

/** Calls `onLongPress` with the position in the app if the current press becomes a long press. */
export function awaitLongPress(onLongPress: (point: { x: number; y: number }) => void): void {
  if (!press || press.hold) return;
  const point = { x: press.x - besideColumn(), y: press.y };
  press.hold = setTimeout(() => onLongPress(point), longPress.duration);
}

export const isSecondPress = () => press?.isSecond === true;

/**
 * Returns the data attribute by which a tap target declares whether it accepts several quick taps. Elements without
 * this attribute accept one.
 */
export const tapData = (takesMore: boolean) => ({ taps: takesMore ? 'all' : 'first' });

/** Receives every click before all other listeners, and cancels the accidental second one of a double tap. */
function sift(click: MouseEvent) {
  // Browsers also send a click at the end of a drag.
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

// Prevents the browser's context menu when a finger is held on a picture that has a long-press action in the app.
document.addEventListener('contextmenu', (event) => {
  if (press?.hold && press.byTouch) event.preventDefault();
});
