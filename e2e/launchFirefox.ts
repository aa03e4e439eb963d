import { spawnSync } from 'node:child_process';

import { type Browser, firefox } from 'playwright-core';

/** The machine's own Firefox: the one named in FIREFOX, else one on the PATH. */
export function findFirefox(): string | undefined {
  return (
    process.env.FIREFOX ??
    (spawnSync('which', ['firefox-esr', 'firefox'], { encoding: 'utf8' }).stdout?.split('\n')[0] || undefined)
  );
}

export async function launchFirefox(): Promise<Browser> {
  const browser: any = await firefox.launch({ executablePath: findFirefox(), channel: 'moz-firefox' });
  // The library chooses light or dark for every window, by a command that Firefox doesn't know yet.
  const session = browser._connection.toImpl(browser)._browserSession;
  const send = session.send.bind(session);
  session.send = async (command: string, values: object) =>
    command === 'emulation.setMediaFeaturesOverride' ? {} : send(command, values);
  return browser;
}
