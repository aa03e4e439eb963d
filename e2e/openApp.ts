/** Opens the built browser app with a new service of its own, signed in as the users that a test needs. */
import type { Browser, BrowserContext, BrowserContextOptions, Page } from 'playwright-core';

import { api } from '../server/endpoints';
import { pushVisitors } from '../server/features/push';
import type { RunningService } from '../server/service';
import { signInAs, startFresh, until } from '../server/testCaller';
import { phoneWindows } from './phoneWindows';
import { answerPlainly } from './plainAnswers';
import { untilStill } from './untilStill';

export interface OpenApp extends RunningService {
  /** The text messages sent by the service, the latest last. */
  messages: { mobile: string; text: string }[];
  /** Opens another browser window of the size of a phone, with its own storage and the same service. */
  newContext(options?: BrowserContextOptions, browser?: Browser): Promise<BrowserContext>;
  /** Opens the app as a new user sees it, in its own window. */
  openFirst(): Promise<Page>;
  /**
   * Opens the app in its own window without the introduction. The sample user `userId` is signed in (0 for a guest),
   * and the screen `route` is open on top of the home tab.
   */
  openAs(userId: number, route?: string, params?: object): Promise<Page>;
  /** Closes all windows and the service. Throws if a page had an uncaught error. */
  close(): Promise<void>;
}

/**
 * Starts the service and returns functions that open the app. With `isPlain`, responses contain only the fields that
 * the company's servers return, which are fewer than those of the local service.
 */
export async function openApp({ isPlain = false } = {}): Promise<OpenApp> {
  const messages: OpenApp['messages'] = [];
  const sendSms = (mobile: string, text: string) => void messages.push({ mobile, text });
  const running = await startFresh({ sendSms });
  const windows = phoneWindows({ baseURL: running.address });

  const newContext: OpenApp['newContext'] = async (...given) => {
    const context = await windows.open(...given);
    if (isPlain) await answerPlainly(context, running.service);
    return context;
  };
  async function openFirst() {
    const page = await (await newContext()).newPage();
    await page.goto('/');
    return page;
  }
  return {
    ...running,
    messages,
    newContext,
    openFirst,
    async openAs(userId, route, params) {
      const page = await openFirst();
      await enterHome(page);
      if (userId) await signIn(running, page, userId);
      if (route) await openScreen(page, route, params);
      return page;
    },
    async close() {
      await windows.close().finally(running.close);
    },
  };
}

/** Skips the introduction and accepts the privacy policy. */
export async function enterHome(page: Page): Promise<void> {
  await page.getByText('跳过', { exact: true }).click();
  await page.getByText('同意', { exact: true }).click();
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
}

/**
 * Signs in through the user model, as the sign-in screens do, which also opens the connections for live notifications.
 * Returns the user.
 */
export async function signIn(app: RunningService, page: Page, userId: number) {
  const person = signInAs(app, userId);
  const { user } = await person.ask(api.getUserInfo);
  await page.evaluate((record) => User.saveToken(record, 'login'), user);
  await page.waitForFunction(() => IMClient.connected);
  await until(() => pushVisitors(app.service).of(userId).length);
  return { ...person, mobile: user.mobile as string };
}

/** Opens a screen by its route name, as a tap on a link to it would. */
export async function openScreen(page: Page, route: string, params: object = {}): Promise<void> {
  const homeTab = page.getByRole('tab', { name: '首页', includeHidden: true });
  // Screens that are opened on top of the splash screen disappear together with it.
  await homeTab.waitFor({ state: 'attached' });
  await page.evaluate(
    ([name, given]) => {
      // The navigation object is only accessible through the props of the rendered components.
      const root = document.getElementById('root')! as any;
      const container = root[Object.keys(root).find((key) => key.startsWith('__reactContainer'))!];
      // React stores two trees of its components. `current` is the visible tree; the other tree can be outdated.
      const waiting = [container.stateNode.current];
      for (let fiber = waiting.pop(); fiber; fiber = waiting.pop()) {
        const navigation = fiber.memoizedProps?.navigation;
        if (navigation?.navigateDeprecated) return navigation.navigateDeprecated(name, given);
        waiting.push(...[fiber.sibling, fiber.child].filter(Boolean));
      }
      throw new Error('No screen is open');
    },
    [route, params] as const,
  );
  // Until the screen covers the home page, a test can find the same text there. Playwright then waits for that element
  // to become visible again. Only the names of tabs, which cover nothing, begin with a capital letter.
  if (route[0] === route[0].toLowerCase()) await homeTab.waitFor({ state: 'hidden' });
}

/** Opens a draft of the draft box in its editor, by default the newest one. */
export async function openStoredDraft(page: Page, index = 0): Promise<void> {
  await openScreen(page, 'draft');
  await page.getByText('清空', { exact: true }).waitFor();
  // The covered screen, which can contain ages as well, is invisible then.
  await untilStill(page);
  await page
    .getByText(/^(刚刚|\d+分钟以前)$/)
    .filter({ visible: true })
    .nth(index)
    .click();
}
