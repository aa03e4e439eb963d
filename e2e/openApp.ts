/** The built browser app on a fresh service of its own, opened as the people whom a test needs. */
import type { Browser, BrowserContext, BrowserContextOptions, Page } from 'playwright-core';

import { api } from '../server/endpoints';
import { pushVisitors } from '../server/features/push';
import type { RunningService } from '../server/service';
import { signInAs, startFresh, until } from '../server/testCaller';
import { phoneWindows } from './phoneWindows';
import { answerPlainly } from './plainAnswers';

export interface OpenApp extends RunningService {
  /** What the service sent by SMS, the latest last. */
  messages: { mobile: string; text: string }[];
  /** Another browser on the same service, in a window the size of a phone. */
  newContext(options?: BrowserContextOptions, browser?: Browser): Promise<BrowserContext>;
  /** The app as a newcomer sees it, in a browser of its own. */
  openFirst(): Promise<Page>;
  /**
   * The app in a browser of its own, past the introduction, with this sample person signed in (0: nobody)
   * and this screen open over the home tab.
   */
  openAs(userId: number, route?: string, params?: object): Promise<Page>;
  /** Ends all. Fails when a page had an error that nobody caught. */
  close(): Promise<void>;
}

/** `isPlain`: the app is answered as by the company's servers, which tell less than the local service. */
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

/** Takes a newcomer past the introduction and the privacy terms. */
export async function enterHome(page: Page): Promise<void> {
  await page.getByText('跳过', { exact: true }).click();
  await page.getByText('同意', { exact: true }).click();
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
}

/** Through the model, as the sign-in screens do it; the person hears of events from then on. Answers who it is. */
export async function signIn(app: RunningService, page: Page, userId: number) {
  const person = signInAs(app, userId);
  const { user } = await person.ask(api.getUserInfo);
  await page.evaluate((record) => User.saveToken(record, 'login'), user);
  await page.waitForFunction(() => IMClient.connected);
  await until(() => pushVisitors(app.service).of(userId).length);
  return { ...person, mobile: user.mobile as string };
}

/** Opens a screen by its name, as a tap on something that leads there would. */
export async function openScreen(page: Page, route: string, params: object = {}): Promise<void> {
  // What opens over the splash screen goes with it.
  await page.getByRole('tab', { name: '首页', includeHidden: true }).waitFor({ state: 'attached' });
  await page.evaluate(
    ([name, given]) => {
      // The screens' own way to others hangs on the component that draws them.
      const root = document.getElementById('root')! as any;
      const container = root[Object.keys(root).find((key) => key.startsWith('__reactContainer'))!];
      // Of React's two trees the one that is shown: the other one may lack what has changed since.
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
}
