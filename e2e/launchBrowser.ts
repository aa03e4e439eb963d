import { execFileSync } from 'node:child_process';

import { type Browser, chromium } from 'playwright-core';

/** The machine's own Chromium: the one named in CHROMIUM, else the one on the PATH. */
export function launchBrowser(...options: string[]): Promise<Browser> {
  const executablePath = process.env.CHROMIUM ?? execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim();
  return chromium.launch({ executablePath, args: ['--no-sandbox', ...options] });
}
