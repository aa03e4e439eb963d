/**
 * Lets the user drag horizontally scrolling views with the mouse. Pagers, which snap to pages, implement this
 * themselves.
 */
import { takeMouseDrags } from './pointers.web';

/**
 * How far a view continues to scroll after a drag: the distance that it would cover in this many milliseconds at its
 * last speed.
 */
const GLIDE = 250;

const isStrip = (view: Element) => {
  if (view.scrollWidth <= view.clientWidth) return false;
  const { overflowX, scrollSnapType } = getComputedStyle(view);
  return /auto|scroll/.test(overflowX) && scrollSnapType === 'none';
};

function follow(strip: HTMLElement) {
  let from = 0;
  takeMouseDrags(strip, {
    axis: 'x',
    begin(direction) {
      from = strip.scrollLeft;
      return direction > 0 ? from > 0 : from < strip.scrollWidth - strip.clientWidth - 1;
    },
    move: (distance) => void (strip.scrollLeft = from - distance),
    end: (speed) => strip.scrollBy({ left: -speed * GLIDE, behavior: 'smooth' }),
  });
}

const followed = new WeakSet<Element>();

// Listens in the capture phase, so that a listener that is added to a scrolling view now receives the same press, too.
document.addEventListener(
  'pointerdown',
  ({ target }) => {
    for (let view = target as HTMLElement | null; view; view = view.parentElement) {
      if (followed.has(view) || !isStrip(view)) continue;
      followed.add(view);
      follow(view);
    }
  },
  true,
);
