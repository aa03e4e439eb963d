import type { Locator } from 'playwright-core';

/**
 * Taps like somebody in a hurry: a tenth of a second later a second tap comes to the same place, whatever lies there. The
 * app is busy with the first one by then, and hears of it half a second late.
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
    // In an object, as nobody is to wait for it yet.
    return { isDone };
  });
  await target.click({ position });
  await second.evaluate(({ isDone }) => isDone);
}
