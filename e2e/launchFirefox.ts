import { type Browser, firefox } from 'playwright-core';

import { findProgram } from './launchBrowser';

/**
 * Returns the path of the installed Firefox: the one in the environment variable FIREFOX, otherwise one on the PATH.
 */
export const findFirefox = () => process.env.FIREFOX ?? findProgram('firefox-esr', 'firefox');

export async function launchFirefox(): Promise<Browser> {
  const browser: any = await firefox.launch({ executablePath: findFirefox(), channel: 'moz-firefox' });
  // Playwright sets the colour scheme of every window with a command that Firefox doesn't support yet, so this command
  // is skipped.
  const session = browser._connection.toImpl(browser)._browserSession;
  const send = session.send.bind(session);
  session.send = async (command: string, values: object) =>
    command === 'emulation.setMediaFeaturesOverride' ? {} : send(command, values);
  return browser;
}
