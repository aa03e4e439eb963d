import type { Page } from 'playwright-core';

/** The longest time between two frames while the action ran, in milliseconds: what an eye sees as a jerk. */
export async function longestGap(page: Page, action: () => Promise<void>): Promise<number> {
  const watch = await page.evaluateHandle(() => {
    const seen = { last: performance.now(), longest: 0, isOver: false };
    void (async () => {
      while (!seen.isOver) {
        const now = await new Promise<number>(requestAnimationFrame);
        seen.longest = Math.max(seen.longest, now - seen.last);
        seen.last = now;
      }
    })();
    return seen;
  });
  await action();
  return watch.evaluate((seen) => {
    seen.isOver = true;
    return seen.longest;
  });
}
