/** Builds the browser app into `dist`, or into the folder that is named. */
import { cpSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { basename, dirname, join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

import { build, type Metafile, type Plugin } from 'esbuild';

import { expo } from '../app.json';
import { browserBundle } from './browserBundle';

/** The files that open one after the other until the user sees the feed. */
const firstFiles = ['index.ts', 'src/app/Splash.tsx', 'src/navigation/IndexTabs.tsx', 'src/app/HomeTab.tsx'];

/** Their scripts, the app's own first, and those that they need. */
function firstScripts({ outputs }: Metafile): string[] {
  const entries = Object.keys(outputs).filter((file) => firstFiles.includes(outputs[file].entryPoint ?? ''));
  const placeOf = (file: string) => firstFiles.indexOf(outputs[file].entryPoint!);
  const needed = new Set(entries.sort((one, other) => placeOf(one) - placeOf(other)));
  for (const file of needed) {
    for (const { path, kind } of outputs[file].imports) if (kind === 'import-statement') needed.add(path);
  }
  return [...needed];
}

interface FirstPage {
  script: string;
  /** Where the browser finds scripts whose name no longer tells their content. */
  imports: Record<string, string>;
}

/**
 * The screens share their modules in some hundred small scripts. Those that the first page needs come as one
 * instead, and each of them only says where its content is now, for the screens that open later. That changes with
 * every update, and browsers keep scripts for a year: so each gets a new name, which the page tells.
 */
async function joinScripts({ outputs }: Metafile, files: string[]): Promise<FirstPage> {
  const folder = dirname(files[0]);
  const names = files.map((file) => basename(file));
  const passOn = (place: number, list: (name: string, joined: string) => string) =>
    outputs[files[place]].exports.map((name) => list(name, `s${place}_${name}`)).join();
  const contents = names.map((name, place) => {
    const members = passOn(place, (own, joined) => `${own} as ${joined}`);
    return members ? `export { ${members} } from './${name}';` : `import './${name}';`;
  });
  const { metafile } = await build({
    stdin: { contents: contents.join('\n'), resolveDir: folder },
    outdir: folder,
    entryNames: 'first-[hash]',
    bundle: true,
    minify: true,
    format: 'esm',
    legalComments: 'none',
    metafile: true,
    logLevel: 'error',
    plugins: [
      {
        name: 'later scripts',
        setup({ onResolve }) {
          onResolve({ filter: /^\/app\// }, ({ path }) =>
            names.includes(basename(path)) ? { path: resolve(folder, basename(path)) } : { path, external: true },
          );
        },
      },
    ],
  });
  const joined = basename(Object.keys(metafile.outputs)[0]);
  const imports = names.map((name, place) => {
    const members = passOn(place, (own, there) => `${there} as ${own}`);
    const newName = joined.replace('first', `${place}`);
    rmSync(join(folder, name));
    writeFileSync(join(folder, newName), `export { ${members} } from '/app/${joined}';\n`);
    return [`/app/${name}`, `/app/${newName}`];
  });
  return { script: `/app/${joined}`, imports: Object.fromEntries(imports) };
}

/** The service sends these in place of the files themselves: scripts by Brotli where the browser takes it, a sixth less. */
async function compress(folder: string) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => /\.(js|html|otf|ttf|wasm)$/.test(file));
  // The best quality takes twice as long for hardly less.
  const thorough = { params: { [constants.BROTLI_PARAM_QUALITY]: 10 } };
  await Promise.all(
    files.map(async (file) => {
      const path = join(folder, file);
      const content = await readFile(path);
      await writeFile(`${path}.gz`, await promisify(gzip)(content, { level: 9 }));
      if (file.endsWith('.js')) await writeFile(`${path}.br`, await promisify(brotliCompress)(content, thorough));
    }),
  );
}

/** `changes` may put something else in the place of a file. */
export async function buildApp(folder: string, changes: Plugin[] = []) {
  rmSync(folder, { recursive: true, force: true });
  cpSync('public', folder, { recursive: true });
  cpSync(expo.web.favicon, join(folder, 'favicon.png'));
  const { metafile } = await build({
    ...browserBundle,
    plugins: [...changes, ...browserBundle.plugins],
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

  const first = await joinScripts(metafile, firstScripts(metafile));
  const head = [
    '<link rel="icon" href="/favicon.png">',
    `<script type="importmap">${JSON.stringify({ imports: first.imports })}</script>`,
    `<script type="module" src="${first.script}"></script>`,
  ];
  const page = readFileSync('public/index.html', 'utf8')
    .replace('%WEB_TITLE%', expo.name)
    .replace('</head>', `${head.map((tag) => `  ${tag}\n`).join('')}  </head>`);
  writeFileSync(join(folder, 'index.html'), page);
}

async function buildToServe(folder: string) {
  await buildApp(folder);
  await compress(folder);
}

if (process.argv[1]?.endsWith('buildBrowserApp.ts')) void buildToServe(process.argv[2] ?? 'dist');
