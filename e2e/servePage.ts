import { readFileSync } from 'node:fs';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { basename } from 'node:path';

import { build } from 'esbuild';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';

import { browserBundle } from '../scripts/browserBundle';
import { launchBrowser } from './launchBrowser';
import { phone, phoneWindows } from './phoneWindows';

export interface ServedPage {
  address: string;
  /** Opens the page in its own window. `place` is appended to the URL. */
  open(options?: BrowserContextOptions, place?: string): Promise<Page>;
  /**
   * Opens the page in a browser that was started with this pixel ratio. If Playwright only emulates the ratio, browsers
   * round positions to whole points.
   */
  openSharp(density: number): Promise<Page>;
  /** Closes all windows and the server. Throws if a page had an uncaught error. */
  close(): Promise<void>;
}

const types: Record<string, string> = {
  js: 'text/javascript',
  wasm: 'application/wasm',
  png: 'image/png',
  ttf: 'font/ttf',
  otf: 'font/otf',
};

/**
 * Serves a page that contains only some modules of the app, as global variables. `imports` is the script that imports
 * them, such as `export { alerts } from '@/platform/alerts'`. `answers` are handlers for further URLs.
 */
export async function servePage(imports: string, answers: Record<string, RequestListener> = {}): Promise<ServedPage> {
  const { outputFiles } = await build({
    stdin: { contents: imports, resolveDir: process.cwd() },
    ...browserBundle,
    write: false,
    outdir: '/',
    publicPath: '/',
    format: 'iife',
    globalName: 'modules',
  });
  const files = new Map(outputFiles.map(({ path, contents }) => [`/${basename(path)}`, contents]));
  files.set('/files-worker.js', readFileSync('public/files-worker.js'));

  const server = createServer((request, response) => {
    const path = request.url!.split('?')[0];
    const file = files.get(path);
    if (answers[path]) answers[path](request, response);
    else if (file) response.setHeader('Content-Type', types[path.split('.').pop()!]).end(file);
    else if (path === '/') {
      response.setHeader('Content-Type', 'text/html; charset=utf-8');
      const style = /<style>.*?<\/style>/s.exec(readFileSync('public/index.html', 'utf8'))![0];
      response.end(
        `<!doctype html><head>${style}</head><body><script src="/stdin.js"></script><script>Object.assign(window, modules)</script>`,
      );
    } else response.writeHead(404).end();
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  const windows = phoneWindows();
  const sharpBrowsers: Browser[] = [];
  return {
    address,
    async open(options, place = '') {
      const page = await (await windows.open(options)).newPage();
      await page.goto(address + place);
      return page;
    },
    async openSharp(density) {
      const browser = await launchBrowser(`--force-device-scale-factor=${density}`);
      sharpBrowsers.push(browser);
      const page = await (await windows.open({ viewport: null }, browser)).newPage();
      const tools = await page.context().newCDPSession(page);
      await tools.send('Emulation.setDeviceMetricsOverride', {
        ...phone,
        screenWidth: phone.width,
        screenHeight: phone.height,
        deviceScaleFactor: 0,
        mobile: false,
      });
      await page.goto(address);
      return page;
    },
    async close() {
      await windows.close().finally(async () => {
        for (const browser of sharpBrowsers) await browser.close();
        server.close();
        server.closeAllConnections();
      });
    },
  };
}
