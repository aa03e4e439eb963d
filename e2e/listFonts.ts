import type { Page } from 'playwright-core';

import type { FontRecord } from '@/api/fonts';

/** Mocks the service's response with the list of fonts, for pages without a service. */
export const listFonts = (page: Page, fonts: FontRecord[]): Promise<void> =>
  page.evaluate((known) => void (globalThis.post = (async () => ({ fonts: known })) as unknown as typeof post), fonts);
