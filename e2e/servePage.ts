import { readFileSync } from 'node:fs';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { basename } from 'node:path';

import { build } from 'esbuild';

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
 * Serves a page of some of the app's modules from a host of its own, for what needs a real one: stored
 * files, downloads, other hosts. `imports` is as for `openModules`; `answers` are further addresses.
 */
export async function servePage(imports: string, answers: Record<string, RequestListener> = {}): Promise<ServedPage> {
  const { outputFiles } = await build({
    stdin: { contents: imports, resolveDir: process.cwd() },
    bundle: true,
    write: false,
    outdir: '/',
    publicPath: '/',
    format: 'iife',
    globalName: 'modules',
    define: { __DEV__: 'false', global: 'globalThis', 'process.env.EXPO_OS': '"web"', 'process.env.NODE_ENV': '"production"' },
    alias: { 'react-native': 'react-native-web' },
    jsx: 'automatic',
    loader: { '.js': 'jsx', '.otf': 'file', '.png': 'file', '.ttf': 'file', '.wasm': 'file' },
    resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.js', '.json'],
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
