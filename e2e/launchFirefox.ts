import { type Browser, firefox } from 'playwright-core';

import { findProgram } from './launchBrowser';

/** The machine's own Firefox: the one named in FIREFOX, else one on the PATH. */
export const findFirefox = () => process.env.FIREFOX ?? findProgram('firefox-esr', 'firefox');

export async function launchFirefox(): Promise<Browser> {
  const browser: any = await firefox.launch({ executablePath: findFirefox(), channel: 'moz-firefox' });
  // The library chooses light or dark for every window, by a command that Firefox doesn't know yet.
  const session = browser._connection.toImpl(browser)._browserSession;
  const send = session.send.bind(session);
  session.send = async (command: string, values: object) =>
    command === 'emulation.setMediaFeaturesOverride' ? {} : send(command, values);
  return browser;
}
