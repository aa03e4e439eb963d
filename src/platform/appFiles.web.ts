import type { AppFiles } from './contracts';

/** The script that this page began with. Its name changes with its content, and that of every other script. */
const firstScript = () => document.querySelector<HTMLScriptElement>('script[type="module"]')?.getAttribute('src');

export const appFiles: AppFiles = {
  async renewIfUpdated() {
    const own = firstScript();
    const page = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(5000) })
      .then((answer) => (answer.ok ? answer.text() : ''))
      .catch(() => '');
    // Another page than the app's own, such as that of a hotel's network, is no update.
    if (own && page.includes('/app/first-') && !page.includes(own)) location.reload();
  },
};
