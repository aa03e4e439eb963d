/**
 * Following a finger or the mouse in a browser. Whoever lets something be dragged begins here, so that of
 * views that lie in each other only one moves.
 */
import './trackpadPinch.web';

interface Follower {
  move(event: PointerEvent): void;
  lift(event: PointerEvent): void;
  /** The browser has taken the pointer for itself. Without this it counts as lifted. */
  cancel?(event: PointerEvent): void;
}

/** Follows what was pressed on a view, also when it leaves the view. Answers how to stop. */
export function followPointer(view: HTMLElement, { move, lift, cancel = lift }: Follower): () => void {
  const listeners = new AbortController();
  const { signal } = listeners;
  window.addEventListener('pointermove', move, { signal });
  window.addEventListener('pointerup', lift, { signal });
  window.addEventListener('pointercancel', cancel, { signal });
  view.addEventListener('dragstart', (event) => event.preventDefault(), { signal });
  return () => listeners.abort();
}

let dragged: HTMLElement | undefined;

/** To be asked once, when a press becomes a drag: false while something else is dragged. */
export function beginDrag(view: HTMLElement): boolean {
  if (dragged) return false;
  dragged = view;
  return true;
}

export function endDrag(view: HTMLElement): void {
  if (dragged === view) dragged = undefined;
}

/**
 * Lets a mouse drag what fingers do: pages sideways, lists past their top. Of nested views the
 * innermost one that can move that way takes the drag.
 */
export interface DragTarget {
  axis: 'x' | 'y';
  /** Whether the view can follow now. 1 is right or down; `pressed` is the element below the mouse. */
  begin(direction: 1 | -1, pressed: EventTarget | null): boolean;
  /** Points from where the drag began. */
  move(distance: number): void;
  /** The speed in points per millisecond. */
  end(speed: number): void;
}

/** A drag turns the page from this speed in points per millisecond, or this far in pages. */
const FLICK = 0.3;
const ENOUGH = 0.2;

/** Where a drag leads that has moved a page by this part of it, and ended at this speed: above 0 to the next page, below to the one before. */
export function turnAfter(moved: number, speed: number): number {
  if (Math.abs(speed) >= FLICK) return -speed;
  return Math.abs(moved) < ENOUGH ? 0 : moved;
}

/** Closer to the press than this it is still a click. */
const SLOP = 8;
/** The speed is that of the last moments. */
const RECENT = 100;

const ownMouse = 'input, textarea, select, [contenteditable="true"]';

/** Whether every view down to the touched one leaves the direction to those around it. */
export function isFree(touched: EventTarget | null, view: HTMLElement, axis: 'x' | 'y'): boolean {
  for (let node = touched as Element | null; node && node !== view; node = node.parentElement) {
    const { touchAction } = getComputedStyle(node);
    if (!['auto', 'manipulation', `pan-${axis}`].some((free) => touchAction.includes(free))) return false;
  }
  return true;
}

export function takeMouseDrags(view: HTMLElement, target: DragTarget): () => void {
  const along = (event: MouseEvent) => (target.axis === 'x' ? event.clientX : event.clientY);
  const across = (event: MouseEvent) => (target.axis === 'x' ? event.clientY : event.clientX);
  let release = () => {};

  function press(down: PointerEvent) {
    if (down.pointerType !== 'mouse' || down.button !== 0) return;
    if ((down.target as Element).closest(ownMouse) || !isFree(down.target, view, target.axis)) return;
    let start: number | undefined;
    let recent = [down];

    release = () => {
      stop();
      if (start === undefined) return;
      endDrag(view);
      view.style.webkitUserSelect = '';
    };

    function follow(event: PointerEvent) {
      if (start === undefined) {
        const distance = along(event) - along(down);
        if (Math.abs(across(event) - across(down)) > SLOP) return release();
        if (Math.abs(distance) <= SLOP) return;
        if (!beginDrag(view)) return release();
        if (!target.begin(distance > 0 ? 1 : -1, down.target)) {
          endDrag(view);
          return release();
        }
        start = along(event);
        // The one name that Safari knows too.
        view.style.webkitUserSelect = 'none';
        getSelection()?.removeAllRanges();
      }
      recent = [...recent.filter(({ timeStamp }) => event.timeStamp - timeStamp < RECENT), event];
      target.move(along(event) - start);
    }

    function end(event: PointerEvent) {
      if (start !== undefined) {
        const [first] = recent.filter(({ timeStamp }) => event.timeStamp - timeStamp < RECENT);
        target.end(first ? (along(event) - along(first)) / Math.max(event.timeStamp - first.timeStamp, 1) : 0);
        swallowClick();
      }
      release();
    }

    const stop = followPointer(view, { move: follow, lift: end });
  }

  view.addEventListener('pointerdown', press);
  return () => {
    release();
    view.removeEventListener('pointerdown', press);
  };
}

/** The browser ends every drag with a click on what lies below the mouse. */
export function swallowClick() {
  const listeners = new AbortController();
  const { signal } = listeners;
  const end = () => listeners.abort();
  const stop = (event: MouseEvent) => {
    event.stopPropagation();
    event.preventDefault();
  };
  window.addEventListener('click', stop, { capture: true, signal });
  // Right after a drag a timer may come later than the next press, whose click counts.
  window.addEventListener('pointerdown', end, { capture: true, signal });
  setTimeout(end);
}
