/**
 * Drags and pinches by touch, mouse and wheel in browsers. Only one gesture runs at a time, and the topmost view under
 * the first touch receives it.
 */
import { tapLimits } from '@/kit/tapLimits';
import { beginDrag, endDrag as endSharedDrag, followPointer, swallowClick } from '@/platform/pointers.web';

import { DelayedEdit, type PendingEdits } from '../pendingEdits';

export interface FingerTarget {
  canDrag(): boolean;
  drag(distance: { x: number; y: number }): void;
  endDrag(): void;
  canPinch(): boolean;
  pinch(scale: number): void;
  endPinch(): void;
}

/** How many points the mouse may move during a click. Touches may move as far as in any tap. */
const mouseSlop = 3;
const fingerSlop = tapLimits({}).distance;

/** A pinch with the mouse wheel ends when the wheel hasn't moved for this time, in milliseconds. */
const wheelRest = 250;

let isTaken = false;

interface Pincher {
  canPinch(): boolean;
  takePinch(fingers: PointerEvent[]): void;
}

const pinchers = new WeakMap<Element, Pincher>();

/** Returns the closest view that can be pinched: the given view or one of its ancestors. */
function findPincher(view: Element | null): Pincher | undefined {
  if (!view) return undefined;
  const pincher = pinchers.get(view);
  return pincher?.canPinch() ? pincher : findPincher(view.parentElement);
}

export function followFingers(view: HTMLElement, target: FingerTarget, edits: PendingEdits): () => void {
  const fingers = new Map<number, PointerEvent>();
  let stopFollowing = () => {};
  let dragStart: PointerEvent | undefined;
  let pinchStart = 0;

  const spread = () => {
    const [one, other] = [...fingers.values()];
    return Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);
  };

  function press(event: PointerEvent) {
    if (isTaken || event.button !== 0 || !(target.canDrag() || target.canPinch())) return;
    isTaken = true;
    fingers.set(event.pointerId, event);
    stopFollowing = followPointer(view, { move, lift });
    // In a pinch of a small view, the second finger can touch the screen outside of the view.
    window.addEventListener('pointerdown', join);
  }

  function join(event: PointerEvent) {
    if (fingers.has(event.pointerId) || fingers.size !== 1 || event.pointerType !== 'touch') return;
    const pincher = findPincher(view);
    const [first] = fingers.values();
    if (!pincher) return;
    release();
    pincher.takePinch([first, event]);
  }

  function takePinch(both: PointerEvent[]) {
    isTaken = true;
    for (const finger of both) fingers.set(finger.pointerId, finger);
    stopFollowing = followPointer(view, { move, lift });
    pinchStart = spread();
  }
  pinchers.set(view, { canPinch: target.canPinch, takePinch });

  function move(event: PointerEvent) {
    const first = fingers.get(event.pointerId);
    if (!first) return;
    if (pinchStart > 0) {
      fingers.set(event.pointerId, event);
      target.pinch(spread() / pinchStart);
    } else if (dragStart) {
      target.drag({ x: event.clientX - dragStart.clientX, y: event.clientY - dragStart.clientY });
    } else if (target.canDrag()) {
      const slop = event.pointerType === 'mouse' ? mouseSlop : fingerSlop;
      if (Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY) > slop && beginDrag(view))
        dragStart = event;
    }
  }

  function endDrag() {
    if (!dragStart) return;
    if (dragStart.pointerType === 'mouse') swallowClick();
    dragStart = undefined;
    target.endDrag();
  }

  function lift(event: PointerEvent) {
    if (!fingers.has(event.pointerId)) return;
    // If one finger stays on the screen after a pinch, it doesn't start a drag.
    release();
  }

  function release() {
    if (fingers.size === 0) return;
    stopFollowing();
    window.removeEventListener('pointerdown', join);
    endSharedDrag(view);
    fingers.clear();
    isTaken = false;
    endDrag();
    if (pinchStart > 0) {
      pinchStart = 0;
      target.endPinch();
    }
  }

  let wheelScale = 1;
  const wheelEnd = new DelayedEdit(
    () => {
      wheelScale = 1;
      target.endPinch();
    },
    wheelRest,
    edits,
  );

  /** Browsers report a pinch on a trackpad as a wheel event with the control key pressed. */
  function turnWheel(event: WheelEvent) {
    // `defaultPrevented` means that a view inside this one has handled the event.
    if (event.defaultPrevented || !target.canPinch() || !(event.ctrlKey || target.canDrag())) return;
    event.preventDefault();
    const step = Math.max(-10, Math.min(event.deltaY, 10));
    wheelScale *= Math.exp(-step / 250);
    target.pinch(wheelScale);
    wheelEnd.set(undefined);
  }

  view.addEventListener('pointerdown', press);
  view.addEventListener('wheel', turnWheel, { passive: false });
  return () => {
    release();
    wheelEnd.flush();
    view.removeEventListener('pointerdown', press);
    view.removeEventListener('wheel', turnWheel);
  };
}
