import type { Page } from 'playwright-core';

export type Pointer = 'mouse' | 'finger';
export type Place = readonly [x: number, y: number];

const count = 12;

/**
 * Moves touches evenly from `from` to `to`, with a pause between the steps in milliseconds. Returns a function that
 * ends the touches.
 */
export async function touch(page: Page, from: Place[], to: Place[], pause = 0): Promise<() => Promise<unknown>> {
  const fingers = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: { x: number; y: number; id: number }[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints });
  const placesAt = (done: number) =>
    from.map(([x, y], id) => ({ id, x: x + (to[id][0] - x) * done, y: y + (to[id][1] - y) * done }));
  await send('touchStart', placesAt(0));
  for (let step = 1; step <= count; step++) {
    await send('touchMove', placesAt(step / count));
    if (pause > 0) await page.waitForTimeout(pause);
  }
  return () => send('touchEnd', []);
}

/**
 * Starts a pinch with two fingers side by side, and moves the right one until their distance is `to` pixels. Returns a
 * function that ends the touches.
 */
export function pinch(page: Page, [x, y]: Place, from: number, to: number): Promise<() => Promise<unknown>> {
  const apart = (distance: number): Place[] => [
    [x, y],
    [x + distance, y],
  ];
  return touch(page, apart(from), apart(to));
}

/**
 * Drags in small steps, with the mouse or with a finger. Returns a function that releases the mouse button or ends the
 * touch.
 */
export async function drag(page: Page, by: Pointer, from: Place, to: Place): Promise<() => Promise<unknown>> {
  if (by === 'finger') return touch(page, [from], [to]);
  await page.mouse.move(...from);
  await page.mouse.down();
  await page.mouse.move(...to, { steps: count });
  return () => page.mouse.up();
}
