import { launchBrowser } from './launchBrowser';
import { type OpenApp, openApp } from './openApp';

/** For scripts, which have no browser of a test's: the app, open until this work is done. */
export async function withApp(work: (app: OpenApp) => Promise<void>): Promise<void> {
  const browser = await launchBrowser();
  globalThis.findBrowser = async () => browser;
  const app = await openApp();
  try {
    await work(app);
  } finally {
    await app.close();
    await browser.close();
  }
}
