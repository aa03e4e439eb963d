/** Lets a mouse drag whatever fingers scroll sideways. Pagers, which stop at pages, see to that themselves. */
import { takeMouseDrags } from './pointers.web';

/** How long a strip glides on, in milliseconds at the speed of its letting go. */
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

// On the way down to the strip, which then hears of this press as well.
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
