import type { Browser, BrowserContext, BrowserContextOptions } from 'playwright-core';

declare global {
  /** Returns the browser of this Jest worker, see `browserEnvironment.ts`. */
  var findBrowser: () => Promise<Browser>;
}

export const phone = { width: 390, height: 844 };

/**
 * Closes a window. Requests can still be on their way then, and their route handlers would throw outside of any test,
 * which fails the whole file.
 */
async function closeWindow(context: BrowserContext) {
  if (context.isClosed()) return;
  const routed = [context, ...context.pages()];
  await Promise.all(routed.map((owner) => owner.unrouteAll({ behavior: 'ignoreErrors' })));
  await context.close();
}

/** Opens browser windows of the size of a phone, each with its own storage. They are closed together. */
export function phoneWindows(shared: BrowserContextOptions = {}) {
  const windows: BrowserContext[] = [];
  const errors: Error[] = [];
  return {
    async open(options?: BrowserContextOptions, browser?: Browser): Promise<BrowserContext> {
      const context = await (browser ?? (await findBrowser())).newContext({ viewport: phone, ...shared, ...options });
      // tsx, which runs the scripts, inserts calls of `__name` into functions, including those that Playwright runs in
      // the page.
      await context.addInitScript('globalThis.__name = (named) => named');
      context.on('weberror', (error) => errors.push(error.error()));
      windows.push(context);
      return context;
    },
    /** Closes all windows. Throws if a page had an uncaught error. */
    async close(): Promise<void> {
      await Promise.all(windows.map(closeWindow));
      if (errors.length > 0) throw errors[0];
    },
  };
}
