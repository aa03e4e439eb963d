import { spawnSync } from 'node:child_process';

import { type Browser, chromium } from 'playwright-core';

/** The first of these that is on the PATH. */
export const findProgram = (...names: string[]): string | undefined =>
  spawnSync('which', names, { encoding: 'utf8' }).stdout?.split('\n')[0] || undefined;

/**
 * The machine's own Chromium: the one named in CHROMIUM, else one on the PATH. The one without a window of its own
 * comes first: the whole browser spends four seconds of processor time on the controls around each page, unseen.
 */
export function launchBrowser(...options: string[]): Promise<Browser> {
  const executablePath = process.env.CHROMIUM ?? findProgram('chromium-headless-shell', 'chromium');
  return chromium.launch({ executablePath, args: ['--no-sandbox', ...options] });
}
