import type { BrowserContext, Page } from 'playwright-core';

import type { RunningService } from '../server/service';
import { startFresh } from '../server/testCaller';
import { launchBrowser } from './launchBrowser';

export interface OpenApp extends RunningService {
  /** The app as a newcomer sees it. */
  page: Page;
  /** What the service sent by SMS, the latest last. */
  messages: { mobile: string; text: string }[];
  /** Another browser on the same service. */
  newContext(): Promise<BrowserContext>;
}

/** The built browser app on a fresh service of its own, in a window the size of a phone. */
export async function openApp(): Promise<OpenApp> {
  const messages: OpenApp['messages'] = [];
  const sendSms = (mobile: string, text: string) => void messages.push({ mobile, text });
  const running = await startFresh({ sendSms });
  const browser = await launchBrowser();
  const newContext = () => browser.newContext({ baseURL: running.address, viewport: { width: 390, height: 844 } });
  const page = await (await newContext()).newPage();
  await page.goto('/');
  return {
    ...running,
    page,
    messages,
    newContext,
    async close() {
      await browser.close();
      await running.close();
    },
  };
}

/** Takes a newcomer past the introduction and the privacy terms. */
export async function enterHome(page: Page): Promise<void> {
  await page.getByText('跳过', { exact: true }).click();
  await page.getByText('同意', { exact: true }).click();
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
}
