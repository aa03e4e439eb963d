/** Builds the browser app into `dist`, or into the folder that is named. */
import { cpSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { build, type Metafile } from 'esbuild';

import { expo } from '../app.json';
import { browserBundle } from './browserBundle';

/** The scripts that the first one needs before it can run. */
function firstScripts({ outputs }: Metafile): string[] {
  const needed = new Set(Object.keys(outputs).filter((file) => outputs[file].entryPoint === 'index.ts'));
  for (const file of needed) {
    for (const { path, kind } of outputs[file].imports) if (kind === 'import-statement') needed.add(path);
  }
  return [...needed];
}

async function buildApp(folder: string) {
  rmSync(folder, { recursive: true, force: true });
  cpSync('public', folder, { recursive: true });
  cpSync(expo.web.favicon, join(folder, 'favicon.png'));
  const { metafile } = await build({
    ...browserBundle,
    entryPoints: ['index.ts'],
    outdir: join(folder, 'app'),
    publicPath: '/app',
    entryNames: '[name]-[hash]',
    chunkNames: '[name]-[hash]',
    assetNames: '[name]-[hash]',
    format: 'esm',
    // Each screen's script comes when the screen opens, and what several share only once.
    splitting: true,
    minify: true,
    legalComments: 'none',
    metafile: true,
  });

  const [first, ...others] = firstScripts(metafile).map((file) => file.slice(file.lastIndexOf('/app/')));
  const head = ['<link rel="icon" href="/favicon.png">']
    .concat(others.map((script) => `<link rel="modulepreload" href="${script}">`))
    .concat(`<script type="module" src="${first}"></script>`);
  const page = readFileSync('public/index.html', 'utf8')
    .replace('%WEB_TITLE%', expo.name)
    .replace('</head>', `${head.map((tag) => `  ${tag}\n`).join('')}  </head>`);
  writeFileSync(join(folder, 'index.html'), page);
}

void buildApp(process.argv[2] ?? 'dist');
