/** Leaves out what packages bring along and this app never shows: the first page is there sooner without it. */
import { existsSync, readdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, resolve } from 'node:path';

import type { Loader, Plugin } from 'esbuild';

/** Packages, and what stands in for them. */
const packages: Record<string, string> = {
  // Colours made more or less clear, for which the package brings a whole science.
  color: `
    import normalize from '@react-native/normalize-colors';
    export default function Color(text) {
      const value = normalize(text) ?? 0;
      const channels = [24, 16, 8].map((place) => (value >>> place) & 255);
      return { alpha: (share) => (share === undefined ? (value & 255) / 255 : \`rgba(\${channels}, \${share})\`) };
    }`,
  // The rest is for phones.
  'react-native-screens': `
    export { default as Screen } from 'react-native-screens/lib/module/components/Screen.web.js';
    export { default as ScreenContainer } from 'react-native-screens/lib/module/components/ScreenContainer.web.js';
    export { screensEnabled } from 'react-native-screens/lib/module/core.js';`,
};

const nothing = 'export default {};';
const webPackage = resolve('node_modules/react-native-web');

/** Modules, and what stands in for them. */
const replaced: Record<string, string> = {
  // Every screen draws its own bar.
  '@react-navigation/elements/lib/module/Header/Header.js': 'export const Header = () => null;',
  // The home page has its own tabs.
  '@react-navigation/bottom-tabs/lib/module/views/BottomTabItem.js': 'export const BottomTabItem = () => null;',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedFlatList.js': nothing,
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedSectionList.js': nothing,
  'react-native-web/dist/vendor/react-native/Animated/AnimatedMock.js': nothing,
  // Fonts of pages that a server draws.
  'expo-font/build/serverContext.web.js': "export * from './serverContext.js';",
  // Its own looks for the manager among all components at once.
  '@react-navigation/stack/lib/module/views/InteractionManager.js':
    "export { InteractionManager } from 'react-native';",
};

/** Places of modules, and what stands there instead. */
const corrected: Record<string, [string, string][]> = {
  // Measuring each picture makes the browser lay out the whole page, and only these two need it.
  'react-native-web/dist/exports/Image/index.js': [
    [
      'onLayout: handleLayout',
      "onLayout: onLayout || resizeMode === 'center' || resizeMode === 'repeat' ? handleLayout : undefined",
    ],
  ],
  // Chrome before 90 and Safari before 16 would show the lines that a text leaves out, over what stands below it.
  'react-native-web/dist/exports/Text/index.js': [
    ["overflow: 'clip'", "overflow: CSS.supports('overflow', 'clip') ? 'clip' : 'hidden'"],
  ],
  // A style becomes rules of the page when a view first has it, not when its screen's script comes.
  'react-native-web/dist/exports/StyleSheet/index.js': [
    ['compiledStyles = compileAndInsertAtomic(styleObj);', "compiledStyles = 'later';"],
    [
      'staticStyleMap.get(style);',
      "staticStyleMap.get(style); if (compiledStyle === 'later') staticStyleMap.set(style, (compiledStyle = compileAndInsertAtomic(style)));",
    ],
  ],
};

/**
 * These get ES modules by `require`, as the app's own code does with pictures. Each module that such a one needs,
 * which is most of the first page, would be wrapped in a function of its own.
 */
const requiring = [
  '@react-navigation/stack/lib/module/views/Screens.js',
  '@react-navigation/bottom-tabs/lib/module/views/ScreenFallback.js',
  'expo/src/launch/AppRegistry.web.tsx',
];

function importRequired(code: string): string {
  const imports: string[] = [];
  const rest = code.replace(/\brequire\('([^']+)'\)/g, (_whole, path: string) => {
    const name = `required${imports.length}`;
    imports.push(`import ${path.endsWith('.png') ? name : `* as ${name}`} from '${path}';\n`);
    return name;
  });
  return imports.join('') + rest;
}

/** A package may give a module another place or name. What is done to it here would then be left out without a word. */
for (const module of [replaced, corrected].flatMap(Object.keys).concat(requiring)) {
  if (!existsSync(`node_modules/${module}`))
    throw new Error(`There is no ${module} any more, which scripts/leanPackages.ts names.`);
}

async function readLean(path: string): Promise<string> {
  const named = (modules: object) => Object.keys(modules).find((each) => path.endsWith(`/node_modules/${each}`));
  const other = named(replaced);
  if (other) return replaced[other];
  const module = named(corrected);
  let code = await readFile(path, 'utf8');
  for (const [before, after] of module ? corrected[module] : []) {
    if (!code.includes(before)) throw new Error(`${module} no longer has "${before}"`);
    code = code.replace(before, after);
  }
  const hasPictures = !path.includes('node_modules') && code.includes(".png')");
  return hasPictures || requiring.some((each) => path.endsWith(`/node_modules/${each}`)) ? importRequired(code) : code;
}

const components = `${webPackage}/dist/exports`;
const known = new Set(readdirSync(components));

/**
 * Names each component's own module. Through the list of all of them, a page would load whatever any
 * other screen uses.
 */
function importDirectly(code: string): string {
  const lines = /^(import|export)\s*\{([^}]*)\}\s*from\s*['"]react-native['"];?/gm;
  return code.replace(lines, (_whole, verb: string, names: string) =>
    names
      .split(',')
      .filter((each) => each.trim())
      .map((each) => {
        const [name, own = name] = each.trim().split(/\s+as\s+/);
        return known.has(name)
          ? `${verb} { default as ${own} } from '${components}/${name}/index.js';`
          : `${verb} { ${each} } from 'react-native';`;
      })
      .join(' '),
  );
}

export const leanPackages: Plugin = {
  name: 'lean packages',
  setup({ onResolve, onLoad, resolve: find }) {
    onResolve({ filter: /^(color|react-native-screens)$/ }, ({ path }) => ({ path, namespace: 'lean' }));
    // Its ES modules, for the same reason as those of `requiring`.
    onResolve({ filter: /^inline-style-prefixer\/lib\// }, ({ path, kind, resolveDir }) =>
      find(path.replace('/lib/', '/es/'), { kind, resolveDir }),
    );
    onLoad({ filter: /.*/, namespace: 'lean' }, ({ path }) => ({ contents: packages[path], resolveDir: webPackage }));

    onLoad({ filter: /\.[jt]sx?$/ }, async ({ path }) => {
      const type = extname(path).slice(1);
      return { contents: importDirectly(await readLean(path)), loader: (type === 'js' ? 'jsx' : type) as Loader };
    });
  },
};
