/**
 * Extends the touch area of tap targets in browsers: a click just beside a target is redirected to it if nothing else
 * is there. The data attribute "slop" has the distances on the four sides, in the order that CSS uses.
 */
import type { Insets } from 'react-native';

// `tapPress.web` must be imported first, so that its click listener runs before the listener in this file.
import './tapPress.web';

export function slopData(slop: number | Insets): { slop: string } {
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof slop === 'number' ? { top: slop, right: slop, bottom: slop, left: slop } : slop;
  return { slop: [top, right, bottom, left].join(' ') };
}

function takes(target: HTMLElement, x: number, y: number): boolean {
  const [top, right, bottom, left] = target.dataset.slop!.split(' ').map(Number);
  const bounds = target.getBoundingClientRect();
  const isNear =
    x >= bounds.left - left && x <= bounds.right + right && y >= bounds.top - top && y <= bounds.bottom + bottom;
  if (!isNear) return false;
  // The point of the target that is nearest to the click must be visible and clickable, not covered or scrolled away.
  const nearX = Math.min(Math.max(x, bounds.left + 1), bounds.right - 1);
  const nearY = Math.min(Math.max(y, bounds.top + 1), bounds.bottom - 1);
  return target.contains(document.elementFromPoint(nearX, nearY));
}

function handOver(click: MouseEvent) {
  if (click.detail === 0 || !(click.target instanceof HTMLElement)) return;
  const { clientX, clientY, detail } = click;
  const inside = Array.from(click.target.querySelectorAll<HTMLElement>('[data-slop]'));
  const beside = inside.find((target) => takes(target, clientX, clientY));
  if (!beside) return;
  click.stopPropagation();
  beside.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, clientX, clientY, detail }));
}

document.addEventListener('click', handOver, true);
