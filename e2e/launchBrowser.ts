import { spawnSync } from 'node:child_process';

import { type Browser, chromium } from 'playwright-core';

/** Returns the path of the first of these programs that is installed. */
export const findProgram = (...names: string[]): string | undefined =>
  spawnSync('which', names, { encoding: 'utf8' }).stdout?.split('\n')[0] || undefined;

/**
 * Starts the Chromium in the environment variable CHROMIUM, otherwise one on the PATH, otherwise Google Chrome, Edge or
 * the Chromium that Playwright can install. The headless shell is preferred, because the complete browser needs four
 * more seconds of processor time for its invisible user interface.
 */
export function launchBrowser(...options: string[]): Promise<Browser> {
  const args = ['--no-sandbox', ...options];
  const executablePath = process.env.CHROMIUM ?? findProgram('chromium-headless-shell', 'chromium');
  if (executablePath) return chromium.launch({ executablePath, args });
  return chromium
    .launch({ channel: 'chrome', args })
    .catch(() => chromium.launch({ channel: 'msedge', args }))
    .catch(() => chromium.launch({ args }));
}
