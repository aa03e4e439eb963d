import type { Locator } from 'playwright-core';

/** Taps like somebody in a hurry: a tenth of a second later a second tap comes to the same place, whatever lies there. */
export async function tapTwice(target: Locator): Promise<void> {
  const second = await target.evaluateHandle(() => {
    function tapAgain({ clientX, clientY }: MouseEvent) {
      const place = { clientX, clientY, bubbles: true, cancelable: true, detail: 2 };
      const below = document.elementFromPoint(clientX, clientY)!;
      for (const type of ['pointerdown', 'pointerup', 'click'])
        below.dispatchEvent(new PointerEvent(type, { ...place, isPrimary: true, pointerType: 'mouse' }));
    }
    const isDone = new Promise<void>((resolve) => {
      const answer = (first: MouseEvent) => setTimeout(() => resolve(tapAgain(first)), 100);
      window.addEventListener('click', answer, { capture: true, once: true });
    });
    // In an object, as nobody is to wait for it yet.
    return { isDone };
  });
  await target.click();
  await second.evaluate(({ isDone }) => isDone);
}
