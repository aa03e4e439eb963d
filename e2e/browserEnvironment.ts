/**
 * What browser tests run in. Starting a browser takes longer than many a test, so all files of one worker use the
 * same one, each after the other; pages that a file leaves open go with it.
 */
import { TestEnvironment } from 'jest-environment-node';
import type { Browser } from 'playwright-core';

import { launchBrowser } from './launchBrowser';

let browser: Promise<Browser> | undefined;

/** The browser of this worker; a new one when the last has crashed. */
function findBrowser(): Promise<Browser> {
  const launch = () => launchBrowser();
  // Set at once: a file may ask for two windows at the same time.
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

/** Workers end with theirs; a single process would wait for it for ever. */
export const closeBrowser = async () => void (await (await browser)?.close());
