import type { Page } from 'playwright-core';

/**
 * Holds back the response to the next request of an endpoint, as a slow connection does, until `release` is called.
 * `isAsked` resolves when the service has carried out the request.
 */
export async function holdAnswer(page: Page, endpoint: string) {
  let release!: () => void;
  const line = new Promise<void>((resolve) => (release = resolve));
  let ask!: () => void;
  const isAsked = new Promise<void>((resolve) => (ask = resolve));
  await page.route(
    `**${endpoint}`,
    async (route) => {
      const response = await route.fetch();
      ask();
      await line;
      await route.fulfill({ response });
    },
    { times: 1 },
  );
  return { isAsked, release };
}
