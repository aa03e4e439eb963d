/**
 * Tracks the finger or the mouse in browsers. Everything that can be dragged uses this file, so that of nested views
 * only one moves.
 */
import './trackpadPinch.web';

interface Follower {
  move(event: PointerEvent): void;
  lift(event: PointerEvent): void;
  /** Called when the browser takes over the pointer, for example to scroll. By default, `lift` is called instead. */
  cancel?(event: PointerEvent): void;
}

/**
 * Tracks the pointer that has pressed a view, even when it leaves the view. Returns a function that stops tracking it.
 */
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

/**
 * Registers a view as being dragged. Call this once, when a press becomes a drag. Returns false while another view is
 * being dragged.
 */
export function beginDrag(view: HTMLElement): boolean {
  if (dragged) return false;
  dragged = view;
  return true;
}

export function endDrag(view: HTMLElement): void {
  if (dragged === view) dragged = undefined;
}

/**
 * A view that can be dragged with the mouse as with a finger: pages sideways, or lists past their top. Of nested views,
 * the innermost one that can move in this direction is dragged. A drag that begins on text selects the text instead,
 * unless the text is on a button.
 */
export interface DragTarget {
  axis: 'x' | 'y';
  /**
   * Returns whether the view can move now. `direction` is 1 for right or down, and -1 for left or up. `pressed` is the
   * element under the mouse.
   */
  begin(direction: 1 | -1, pressed: EventTarget | null): boolean;
  /** Called with the distance from the start of the drag, in points. */
  move(distance: number): void;
  /** Called at the end of the drag with its speed, in points per millisecond. */
  end(speed: number): void;
}

/**
 * A drag turns the page if its speed is at least `FLICK`, in points per millisecond, or if it has moved at least
 * `ENOUGH`, a fraction of the page.
 */
const FLICK = 0.3;
const ENOUGH = 0.2;

/**
 * Returns where a drag leads: a positive number for the next page, a negative one for the previous page, and 0 for the
 * same page. `moved` is a fraction of the page, `speed` is in points per millisecond.
 */
export function turnAfter(moved: number, speed: number): number {
  if (Math.abs(speed) >= FLICK) return -speed;
  return Math.abs(moved) < ENOUGH ? 0 : moved;
}

/** How far the mouse may move during a click, in points. */
const SLOP = 8;
/** The time over which the speed at the end of a drag is measured, in milliseconds. */
const RECENT = 100;

const ownMouse = 'input, textarea, select, [contenteditable="true"]';

/**
 * Whether the touched element and its ancestors inside `view` leave movements along `axis` to `view`, according to
 * their CSS property `touch-action`.
 */
export function isFree(touched: EventTarget | null, view: HTMLElement, axis: 'x' | 'y'): boolean {
  for (let node = touched as Element | null; node && node !== view; node = node.parentElement) {
    const { touchAction } = getComputedStyle(node);
    if (!['auto', 'manipulation', `pan-${axis}`].some((free) => touchAction.includes(free))) return false;
  }
  return true;
}

/** Whether the user can select the text of an element, according to the CSS property `user-select`. */
function isSelectable(element: Element): boolean {
  const { webkitUserSelect } = getComputedStyle(element);
  // In Firefox, the value `auto` isn't resolved.
  if (webkitUserSelect !== 'auto' || !element.parentElement) return webkitUserSelect !== 'none';
  return isSelectable(element.parentElement);
}

/** Whether a press is on text that the user can select, or at most half a character beside it. */
function isOnText({ target, clientX: x, clientY: y }: PointerEvent): boolean {
  // react-native-web sets this attribute on every text.
  const text = (target as Element).closest('[dir="auto"]');
  if (!text || text.closest('[tabindex="0"]') || !isSelectable(text)) return false;
  const content = document.createRange();
  content.selectNodeContents(text);
  return Array.from(content.getClientRects()).some(({ left, right, top, bottom, height }) => {
    const margin = height / 2;
    return x > left - margin && x < right + margin && y > top - margin && y < bottom + margin;
  });
}

/**
 * Keeps a pager on its page while the user selects text, until the mouse is released. When the mouse leaves a view,
 * browsers scroll it. Lists may scroll then, but a pager would turn through all its pages.
 */
function keepPage(view: HTMLElement): () => void {
  if (getComputedStyle(view).scrollSnapType === 'none') return () => undefined;
  const { scrollLeft: left, scrollTop: top } = view;
  const turnBack = () => view.scrollTo({ left, top, behavior: 'instant' });
  // Listens in the capture phase, so that the pager's own listener doesn't notice the movement.
  view.addEventListener('scroll', turnBack, true);
  // Beside the pager, the mouse is closer to the next page. If that page had visible text, the selection would extend
  // to it.
  const hiddenPages = view.querySelectorAll<HTMLElement>(':scope > [inert]');
  for (const { style } of hiddenPages) style.visibility = 'hidden';

  const release = () => {
    stop();
    view.removeEventListener('scroll', turnBack, true);
    for (const { style } of hiddenPages) style.visibility = '';
  };
  const stop = followPointer(view, { move: () => undefined, lift: release });
  return release;
}

export function takeMouseDrags(view: HTMLElement, target: DragTarget): () => void {
  const along = (event: MouseEvent) => (target.axis === 'x' ? event.clientX : event.clientY);
  const across = (event: MouseEvent) => (target.axis === 'x' ? event.clientY : event.clientX);
  let release = () => {};

  function press(down: PointerEvent) {
    // With the control key, Macs open the context menu and don't report the release of the button.
    if (down.pointerType !== 'mouse' || down.button !== 0 || down.ctrlKey) return;
    if ((down.target as Element).closest(ownMouse) || !isFree(down.target, view, target.axis)) return;
    if (isOnText(down)) {
      release = keepPage(view);
      return;
    }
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
        // Safari only supports the prefixed name of `userSelect`.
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

/** Suppresses the click event that browsers fire after every drag. */
export function swallowClick() {
  const listeners = new AbortController();
  const { signal } = listeners;
  const end = () => listeners.abort();
  const stop = (event: MouseEvent) => {
    event.stopPropagation();
    event.preventDefault();
  };
  window.addEventListener('click', stop, { capture: true, signal });
  // Stops suppressing clicks at the next press, because on a busy device the timer below may run after this press,
  // whose click counts.
  window.addEventListener('pointerdown', end, { capture: true, signal });
  setTimeout(end);
}
