import { build } from 'esbuild';
import type { Browser, Page } from 'playwright-core';

const address = 'http://app.test';

/**
 * Opens a page that holds nothing but some of the app's modules, bundled for browsers and set as
 * globals. `imports` is the script that fetches them: `export { alerts } from '@/platform/alerts'`.
 */
export async function openModules(browser: Browser, imports: string): Promise<Page> {
  const { outputFiles } = await build({
    stdin: { contents: imports, resolveDir: process.cwd() },
    bundle: true,
    write: false,
    format: 'iife',
    globalName: 'modules',
    define: { __DEV__: 'false' },
    resolveExtensions: ['.web.tsx', '.web.ts', '.tsx', '.ts', '.js'],
    // Modules that load when they are called stay out.
    external: ['./album'],
  });
  const context = await browser.newContext({ viewport: { width: 900, height: 800 } });
  const script = `<script>${outputFiles[0].text}; Object.assign(window, modules)</script>`;
  await context.route(`${address}/**`, (route) =>
    route.fulfill({ contentType: 'text/html; charset=utf-8', body: `<div id="root"><input></div>${script}` }),
  );
  const page = await context.newPage();
  await page.goto(`${address}/before`);
  await page.goto(`${address}/app`);
  return page;
}
