/**
 * The Jest environment of browser tests. Starting a browser takes longer than many tests, so all test files of a worker
 * share one browser and run sequentially. Pages that a file leaves open are closed after it.
 */
import { TestEnvironment } from 'jest-environment-node';
import type { Browser } from 'playwright-core';

import { launchBrowser } from './launchBrowser';

let browser: Promise<Browser> | undefined;

/** Returns the browser of this worker, or starts a new one if it has crashed. */
function findBrowser(): Promise<Browser> {
  const launch = () => launchBrowser();
  // The promise is stored immediately, because a test file can request two windows at the same time.
  browser = browser ? browser.then((known) => (known.isConnected() ? known : launch()), launch) : launch();
  return browser;
}

export default class BrowserEnvironment extends TestEnvironment {
  override async setup() {
    await super.setup();
    this.global.findBrowser = findBrowser;
  }

  override async teardown() {
    const contexts = (await browser?.catch(() => undefined))?.contexts() ?? [];
    await Promise.all(contexts.map((context) => context.close()));
    await super.teardown();
  }
}

/**
 * Closes the shared browser. Jest ends its workers together with their browsers, but if it runs all tests in a single
 * process, this process would never exit.
 */
export const closeBrowser = async () => void (await (await browser)?.close());
