/** Builds the browser app into `dist`, or into the folder that is named. */
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { basename, dirname, join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

import { build, type Metafile, type Plugin, transform } from 'esbuild';

import { expo } from '../app.json';
import { browserBundle, target } from './browserBundle';

/** The files that open one after the other until the user sees the feed. */
const firstFiles = ['index.ts', 'src/home/Splash.tsx', 'src/navigation/IndexTabs.tsx', 'src/home/HomeTab.tsx'];

/** What most people open next: the other tabs and a work. */
const nextFiles = [
  'src/content/templates/TemplateList.tsx',
  'src/messages/MessagesIndex.tsx',
  'src/users/home/UserHome.tsx',
  'src/viewer/FullScreenWorks.tsx',
];

/** The scripts of these files in their order, and those that they need. */
function scriptsOf(sources: string[], { outputs }: Metafile): string[] {
  const entries = sources.map((source) => {
    const entry = Object.keys(outputs).find((file) => outputs[file].entryPoint === source);
    if (!entry) throw new Error(`No script begins with ${source}, which scripts/buildBrowserApp.ts names.`);
    return entry;
  });
  const needed = new Set(entries);
  for (const file of needed) {
    for (const { path, kind } of outputs[file].imports) if (kind === 'import-statement') needed.add(path);
  }
  return [...needed];
}

/**
 * The screens share their modules in some hundred small scripts, which take half a minute on a bad line. Those that
 * are needed together come as one instead. Other screens go on naming each of them, and the page tells the browser
 * where its content is now.
 */
async function joinScripts(name: string, files: string[], { outputs }: Metafile): Promise<Record<string, string>> {
  const folder = dirname(files[0]);
  const names = files.map((file) => basename(file));
  const members = files.flatMap((file) => outputs[file].exports);
  const isAlone = (member: string) => members.indexOf(member) === members.lastIndexOf(member);
  /** Two scripts may each have a member of this name. */
  const joined = (member: string, place: number) => (isAlone(member) ? member : `${member}_${place}`);
  const contents = files.map((file, place) => {
    const list = outputs[file].exports.map((member) => `${member} as ${joined(member, place)}`).join();
    return list ? `export { ${list} } from './${names[place]}';` : `import './${names[place]}';`;
  });
  const { metafile } = await build({
    stdin: { contents: contents.join('\n'), resolveDir: folder },
    outdir: folder,
    entryNames: `${name}-[hash]`,
    bundle: true,
    target,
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
  const address = `/app/${basename(Object.keys(metafile.outputs)[0])}`;
  // Browsers that know nothing of the page's list, such as those of iPhones with iOS 15, ask for the scripts by their old
  // names and are led on. These files change under their names: the service has browsers ask for them anew.
  const leads = join(folder, '../leads/app');
  mkdirSync(leads, { recursive: true });
  const imports = files.map((file, place) => {
    const own = outputs[file].exports;
    const list = own.map((member) => `${joined(member, place)} as ${member}`).join();
    rmSync(file);
    writeFileSync(join(leads, names[place]), `export{${list}}from'${address}'`);
    // Each script between takes browsers longer than most of what stands in the others.
    return [`/app/${names[place]}`, own.every(isAlone) ? address : `data:text/javascript,export{${list}}from'${name}'`];
  });
  return { [name]: address, ...Object.fromEntries(imports) };
}

/** Names had to stay until scripts were joined by them. */
async function shortenNames(folder: string) {
  const files = readdirSync(folder).filter((file) => file.endsWith('.js'));
  await Promise.all(
    files.map(async (file) => {
      const path = join(folder, file);
      const { code } = await transform(await readFile(path, 'utf8'), { target, minify: true, legalComments: 'none' });
      await writeFile(path, code);
    }),
  );
}

/** The service sends these in place of the files themselves: scripts by Brotli where the browser takes it, a sixth less. */
async function compress(folder: string) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /\.(js|html|otf|ttf|wasm)$/.test(file),
  );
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

async function buildAppInto(folder: string, changes: Plugin[]) {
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
    minifySyntax: true,
    minifyWhitespace: true,
    legalComments: 'none',
    metafile: true,
  });

  const first = scriptsOf(firstFiles, metafile);
  const next = scriptsOf(nextFiles, metafile).filter((file) => !first.includes(file));
  const imports = { ...(await joinScripts('first', first, metafile)), ...(await joinScripts('next', next, metafile)) };
  await shortenNames(join(folder, 'app'));
  const head = [
    '<link rel="icon" href="/favicon.png">',
    `<script type="importmap">${JSON.stringify({ imports })}</script>`,
    `<script type="module" src="${imports.first}"></script>`,
  ];
  const page = readFileSync('public/index.html', 'utf8')
    .replace('%WEB_TITLE%', expo.name)
    .replace('</head>', `${head.map((tag) => `  ${tag}\n`).join('')}  </head>`);
  writeFileSync(join(folder, 'index.html'), page);
}

/**
 * The old app stays in its place until the new one is whole: a page may be loaded meanwhile. `changes` may put
 * something else in the place of a file.
 */
export async function buildApp(folder: string, changes: Plugin[] = []) {
  const [next, last] = [`${folder}.next`, `${folder}.last`];
  for (const each of [next, last]) rmSync(each, { recursive: true, force: true });
  await buildAppInto(next, changes);
  await compress(next);
  if (existsSync(folder)) renameSync(folder, last);
  renameSync(next, folder);
  rmSync(last, { recursive: true, force: true });
}

if (process.argv[1]?.endsWith('buildBrowserApp.ts')) void buildApp(process.argv[2] ?? 'dist');
