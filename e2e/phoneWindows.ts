import type { Browser, BrowserContext, BrowserContextOptions } from 'playwright-core';

declare global {
  /** The browser of this worker: see `browserEnvironment`. */
  var findBrowser: () => Promise<Browser>;
}

export const phone = { width: 390, height: 844 };

/** Opens browser windows the size of a phone, each with storage of its own, which end together. */
export function phoneWindows(shared: BrowserContextOptions = {}) {
  const windows: BrowserContext[] = [];
  const errors: Error[] = [];
  return {
    async open(options?: BrowserContextOptions, browser?: Browser): Promise<BrowserContext> {
      const context = await (browser ?? (await findBrowser())).newContext({ viewport: phone, ...shared, ...options });
      // tsx, which runs scripts, gives functions their names with this, also those that run in the page.
      await context.addInitScript('globalThis.__name = (named) => named');
      context.on('weberror', (error) => errors.push(error.error()));
      windows.push(context);
      return context;
    },
    /** Fails when a page had an error that nobody caught. */
    async close(): Promise<void> {
      await Promise.all(windows.map((context) => context.close()));
      if (errors.length > 0) throw errors[0];
    },
  };
}
