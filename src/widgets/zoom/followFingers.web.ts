import { followPointer } from '@/platform/pointers.web';

import type { FingerListener } from './FingerArea.types';

/** A press that moves less than this distance is a tap, in points. */
const SLOP = 8;
/** The speed of a drag is calculated from its last part, which has this duration in milliseconds. */
const RECENT = 100;

type Finger = Pick<PointerEvent, 'clientX' | 'clientY'>;

/** Returns the centre of the fingers, and the sum of their distances from it. */
function outline(fingers: Finger[]) {
  const x = fingers.reduce((sum, { clientX }) => sum + clientX, 0) / fingers.length;
  const y = fingers.reduce((sum, { clientY }) => sum + clientY, 0) / fingers.length;
  const spread = fingers.reduce((sum, { clientX, clientY }) => sum + Math.hypot(clientX - x, clientY - y), 0);
  return { x, y, spread };
}

const isRecent = (event: Event) => (moment: { time: number }) => event.timeStamp - moment.time < RECENT;

/**
 * Converts the pointer events on an area to calls of the listener. Returns a function that removes the event listeners.
 */
export function followFingers(area: HTMLElement, listener: FingerListener): () => void {
  const fingers = new Map<number, Finger>();
  let stopFollowing = () => {};
  let isDrag = false;
  /** The latest positions of the drag, relative to its beginning. */
  let recent: { time: number; x: number; y: number }[] = [];

  function pointOf({ x, y }: { x: number; y: number }) {
    const { left, top } = area.getBoundingClientRect();
    return { x: x - left, y: y - top };
  }

  function press(event: PointerEvent) {
    if (event.button !== 0) return;
    fingers.set(event.pointerId, event);
    isDrag = fingers.size > 1;
    if (isDrag) return;
    recent = [{ time: event.timeStamp, x: 0, y: 0 }];
    listener.touch(pointOf(event));
    stopFollowing = followPointer(area, { move, lift });
  }

  function move(event: PointerEvent) {
    const finger = fingers.get(event.pointerId);
    if (!finger) return;
    if (!isDrag) {
      isDrag = Math.hypot(event.clientX - finger.clientX, event.clientY - finger.clientY) > SLOP;
      if (!isDrag) return;
      fingers.set(event.pointerId, event);
      recent = [{ time: event.timeStamp, x: 0, y: 0 }];
      return;
    }
    const before = outline([...fingers.values()]);
    fingers.set(event.pointerId, event);
    const after = outline([...fingers.values()]);
    const [dx, dy] = [after.x - before.x, after.y - before.y];
    const { x, y } = recent[recent.length - 1];
    recent = [...recent.filter(isRecent(event)), { time: event.timeStamp, x: x + dx, y: y + dy }];
    listener.pan(dx, dy);
    if (fingers.size > 1 && before.spread > 0) listener.pinch(after.spread / before.spread, pointOf(after));
  }

  function lift(event: PointerEvent) {
    if (!fingers.delete(event.pointerId) || fingers.size > 0) return;
    stopFollowing();
    if (!isDrag) return;
    const [first] = recent.filter(isRecent(event));
    const last = recent[recent.length - 1];
    const time = first ? event.timeStamp - first.time : 0;
    listener.release(time > 0 ? { x: (last.x - first.x) / time, y: (last.y - first.y) / time } : { x: 0, y: 0 });
  }

  /**
   * Zooms with the wheel. Horizontal wheel events are left to the pager, which turns pages. Browsers report a pinch on
   * a trackpad as a wheel event with the control key pressed.
   */
  function roll(event: WheelEvent) {
    if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) return;
    event.preventDefault();
    const step = event.deltaMode === WheelEvent.DOM_DELTA_PIXEL ? 1 : 30;
    const strength = event.ctrlKey ? 0.01 : 0.002;
    listener.pinch(Math.exp(-event.deltaY * step * strength), pointOf(event));
  }

  area.addEventListener('pointerdown', press);
  area.addEventListener('wheel', roll, { passive: false });
  return () => {
    stopFollowing();
    area.removeEventListener('pointerdown', press);
    area.removeEventListener('wheel', roll);
  };
}
