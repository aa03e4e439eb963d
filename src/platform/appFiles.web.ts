import type { AppFiles } from './contracts';

/** Returns the address of the page's first script. Its name changes whenever any script of the app changes. */
const firstScript = () => document.querySelector<HTMLScriptElement>('script[type="module"]')?.getAttribute('src');

export const appFiles: AppFiles = {
  async renewIfUpdated() {
    const own = firstScript();
    const page = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(5000) })
      .then((answer) => (answer.ok ? answer.text() : ''))
      .catch(() => '');
    // Only reloads if the response is a page of this app. It may be another one, such as the login page of a hotel's
    // network.
    if (own && page.includes('/app/first-') && !page.includes(own)) location.reload();
  },
};
