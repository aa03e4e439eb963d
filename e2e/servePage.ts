import { readFileSync } from 'node:fs';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { basename } from 'node:path';

import { build } from 'esbuild';

import { browserBundle } from '../scripts/browserBundle';

export interface ServedPage {
  address: string;
  close(): void;
}

const types: Record<string, string> = {
  js: 'text/javascript',
  wasm: 'application/wasm',
  png: 'image/png',
  ttf: 'font/ttf',
  otf: 'font/otf',
};

/**
 * Serves a page that holds nothing but some of the app's modules, set as globals. `imports` is the script
 * that fetches them: `export { alerts } from '@/platform/alerts'`. `answers` are further addresses.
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
      response.end('<!doctype html><body><script src="/stdin.js"></script><script>Object.assign(window, modules)</script>');
    } else response.writeHead(404).end();
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}
