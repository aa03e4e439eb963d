import type { Locator } from 'playwright-core';

/**
 * Simulates a hurried user: 100 ms after the first tap, a second one hits the same position, whatever is there by then.
 * The app is still handling the first tap, so it receives the second one half a second late.
 */
export async function tapTwice(target: Locator, position?: { x: number; y: number }): Promise<void> {
  const second = await target.evaluateHandle(() => {
    const isDone = new Promise<void>((resolve) => {
      function tapAgain({ clientX, clientY, timeStamp }: MouseEvent) {
        const place = { clientX, clientY, bubbles: true, cancelable: true, detail: 2 };
        const below = document.elementFromPoint(clientX, clientY)!;
        for (const type of ['pointerdown', 'pointerup', 'click']) {
          const event = new PointerEvent(type, { ...place, isPrimary: true, pointerType: 'mouse' });
          below.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp + 100 }));
        }
        resolve();
      }
      const answer = (first: MouseEvent) => setTimeout(tapAgain, 600, first);
      window.addEventListener('click', answer, { capture: true, once: true });
    });
    // The promise is wrapped in an object, so that `evaluateHandle` doesn't wait for it.
    return { isDone };
  });
  await target.click({ position });
  await second.evaluate(({ isDone }) => isDone);
}
