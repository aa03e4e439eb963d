import { launchBrowser } from './launchBrowser';
import { type OpenApp, openApp } from './openApp';

/** Opens the app for scripts, which have no browser of a Jest worker, and closes it when `work` has finished. */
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
