/** Builds the browser app into `dist`, or into the folder given as an argument. */
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { basename, dirname, join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

import { build, type Metafile, type Plugin, transform } from 'esbuild';

import { expo } from '../app.json';
import { browserBundle, target } from './browserBundle';

/** The modules that load one after the other until the user sees the feed. */
const firstFiles = ['index.ts', 'src/home/Splash.tsx', 'src/navigation/IndexTabs.tsx', 'src/home/HomeTab.tsx'];

/** What most users open next: the other tabs and a work. */
const nextFiles = [
  'src/content/templates/TemplateList.tsx',
  'src/messages/MessagesIndex.tsx',
  'src/users/home/UserHome.tsx',
  'src/viewer/FullScreenWorks.tsx',
];

/** What the editors share with `nextFiles` is a script of its own, so that they don't load the rest of those. */
const editorFiles = ['src/editor/photo/PhotoEditorIndex.tsx', 'src/editor/markup/PhotoWorking.tsx'];

/** Returns the scripts of these modules and their dependencies, in loading order. */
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
 * The screens share their modules in about a hundred small scripts, which take half a minute to load on a slow
 * connection. Scripts that are needed together are joined into one. Other screens still import each of them by its old
 * name, and an import map in the page leads the browser to the joined script.
 *
 * `also` imports the other joined script that this one needs, so that browsers load both at the same time.
 */
async function joinScripts(
  name: string,
  files: string[],
  { outputs }: Metafile,
  also = '',
): Promise<Record<string, string>> {
  const folder = dirname(files[0]);
  const names = files.map((file) => basename(file));
  const members = files.flatMap((file) => outputs[file].exports);
  const isAlone = (member: string) => members.indexOf(member) === members.lastIndexOf(member);
  /**
   * Returns the name under which the joined script exports a member. The index of the original script is added if
   * several scripts export the same name.
   */
  const joined = (member: string, index: number) => (isAlone(member) ? member : `${member}_${index}`);
  const contents = files.map((file, index) => {
    const list = outputs[file].exports.map((member) => `${member} as ${joined(member, index)}`).join();
    return list ? `export { ${list} } from './${names[index]}';` : `import './${names[index]}';`;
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
  // Browsers without import maps, such as Safari on iOS 15, request the scripts by their old names and get small files
  // that lead to the joined one. These files keep their names when they change, so the service makes browsers
  // revalidate them.
  const leads = join(folder, '../leads/app');
  mkdirSync(leads, { recursive: true });
  const imports = files.map((file, index) => {
    const own = outputs[file].exports;
    const list = own.map((member) => `${joined(member, index)} as ${member}`).join();
    rmSync(file);
    writeFileSync(join(leads, names[index]), `export{${list}}from'${address}'`);
    // Every additional script takes longer to load than most of the joined scripts take to run.
    return [
      `/app/${names[index]}`,
      own.every(isAlone) ? address : `data:text/javascript,${also}export{${list}}from'${name}'`,
    ];
  });
  return { [name]: address, ...Object.fromEntries(imports) };
}

/** Shortens the names of the exports. They were needed until the scripts were joined. */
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

/**
 * The service sends these compressed files instead of the originals. Scripts are also compressed with Brotli, which
 * saves another sixth in browsers that support it.
 */
async function compress(folder: string) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /\.(js|html|otf|ttf|wasm)$/.test(file),
  );
  // Quality 11 takes twice as long and saves almost nothing.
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
    // Each screen's script is loaded when the screen opens, and shared modules are loaded only once.
    splitting: true,
    minifySyntax: true,
    minifyWhitespace: true,
    legalComments: 'none',
    metafile: true,
  });

  const first = scriptsOf(firstFiles, metafile);
  const later = scriptsOf(nextFiles, metafile).filter((file) => !first.includes(file));
  const editor = scriptsOf(editorFiles, metafile);
  const shared = later.filter((file) => editor.includes(file));
  const next = later.filter((file) => !editor.includes(file));
  const imports = {
    ...(await joinScripts('first', first, metafile)),
    ...(await joinScripts('shared', shared, metafile)),
    ...(await joinScripts('next', next, metafile, "import'shared';")),
  };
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
 * The previous build stays in place until the new one is complete, because a page could be loading meanwhile. `changes`
 * are additional esbuild plugins that can replace files.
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
