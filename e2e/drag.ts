import type { Page } from 'playwright-core';

export type Pointer = 'mouse' | 'finger';
type Place = [x: number, y: number];

/** Drags as a hand does, in small steps, and answers how to let go. */
export async function drag(page: Page, by: Pointer, [x, y]: Place, [toX, toY]: Place): Promise<() => Promise<unknown>> {
  const steps = Array.from({ length: 12 }, (_, step) => {
    const done = (step + 1) / 12;
    return { x: x + (toX - x) * done, y: y + (toY - y) * done };
  });
  if (by === 'mouse') {
    await page.mouse.move(x, y);
    await page.mouse.down();
    for (const step of steps) await page.mouse.move(step.x, step.y);
    return () => page.mouse.up();
  }
  const fingers = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [{ x, y }]);
  for (const step of steps) await touch('touchMove', [step]);
  return () => touch('touchEnd', []);
}
