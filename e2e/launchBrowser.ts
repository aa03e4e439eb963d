import { spawnSync } from 'node:child_process';

import { type Browser, chromium } from 'playwright-core';

/**
 * The machine's own Chromium: the one named in CHROMIUM, else one on the PATH. The one without a window of its own
 * comes first: the whole browser spends four seconds of processor time on the controls around each page, unseen.
 */
export function launchBrowser(...options: string[]): Promise<Browser> {
  const found = spawnSync('which', ['chromium-headless-shell', 'chromium'], { encoding: 'utf8' }).stdout;
  const executablePath = process.env.CHROMIUM ?? found.split('\n')[0];
  return chromium.launch({ executablePath, args: ['--no-sandbox', ...options] });
}
