import type { Page } from 'playwright-core';

/**
 * Waits until nothing on the page has moved or changed for twenty frames. During an animation of a screen or panel, a
 * click can miss its target, and the app ignores navigations and taps at the position of the previous tap.
 */
export function untilStill(page: Page): Promise<void> {
  return page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        let stillFrames = 0;
        const stir = () => (stillFrames = 0);
        const watch = new MutationObserver(stir);
        watch.observe(document, { subtree: true, childList: true, attributes: true, characterData: true });
        document.addEventListener('scroll', stir, true);

        function look() {
          if (document.getAnimations().some(({ playState }) => playState === 'running')) stir();
          if (++stillFrames <= 20) return void requestAnimationFrame(look);
          watch.disconnect();
          document.removeEventListener('scroll', stir, true);
          resolve();
        }
        look();
      }),
  );
}
