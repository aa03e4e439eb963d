/** Leaves out parts of packages that this app never uses, so that the first page loads faster. */
import { existsSync, readdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, resolve, sep } from 'node:path';

import type { Loader, Plugin } from 'esbuild';

/** The names of packages, each with the source code that replaces the package. */
const packages: Record<string, string> = {
  // The app only changes the opacity of colours. The package `color` contains far more than that needs.
  color: `
    import normalize from '@react-native/normalize-colors';
    export default function Color(text) {
      const value = normalize(text) ?? 0;
      const channels = [24, 16, 8].map((place) => (value >>> place) & 255);
      return { alpha: (share) => (share === undefined ? (value & 255) / 255 : \`rgba(\${channels}, \${share})\`) };
    }`,
  // In browsers, the app uses only these parts of the package `react-native-screens`.
  'react-native-screens': `
    export { default as Screen } from 'react-native-screens/lib/module/components/Screen.web.js';
    export { default as ScreenContainer } from 'react-native-screens/lib/module/components/ScreenContainer.web.js';
    export { screensEnabled } from 'react-native-screens/lib/module/core.js';`,
};

const nothing = 'export default {};';
const webPackage = resolve('node_modules/react-native-web');

/** The paths of modules, each with the source code that replaces the module. */
const replaced: Record<string, string> = {
  // React Navigation's header isn't needed, because every screen renders its own navigation bar.
  '@react-navigation/elements/lib/module/Header/Header.js': 'export const Header = () => null;',
  // React Navigation's tab bar isn't needed, because the home page renders its own tabs.
  '@react-navigation/bottom-tabs/lib/module/views/BottomTabItem.js': 'export const BottomTabItem = () => null;',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedFlatList.js': nothing,
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedSectionList.js': nothing,
  'react-native-web/dist/vendor/react-native/Animated/AnimatedMock.js': nothing,
  // This module is only used for server-side rendering.
  'expo-font/build/serverContext.web.js': "export * from './serverContext.js';",
  // These two modules contain `eval`, which keeps esbuild from shortening the names around it. The first one only
  // prepares the page for scripts that Metro has built.
  'expo/src/Expo.fx.web.tsx': nothing,
  'expo-modules-core/src/uuid/index.web.ts': 'export default { v4: () => crypto.randomUUID() };',
  // The original module finds `InteractionManager` in a namespace import of all React Native components, which would
  // include them all in the bundle.
  '@react-navigation/stack/lib/module/views/InteractionManager.js':
    "export { InteractionManager } from 'react-native';",
};

/** Changes to the source of modules: a string, and its replacement. */
const corrected: Record<string, [string, string][]> = {
  // Measuring each picture triggers a layout of the whole page, and only these two resize modes need it.
  'react-native-web/dist/exports/Image/index.js': [
    [
      'onLayout: handleLayout',
      "onLayout: onLayout || resizeMode === 'center' || resizeMode === 'repeat' ? handleLayout : undefined",
    ],
  ],
  // Chrome before 90 and Safari before 16 don't support `overflow: clip`. They would show truncated lines over the
  // content below.
  'react-native-web/dist/exports/Text/index.js': [
    ["overflow: 'clip'", "overflow: CSS.supports('overflow', 'clip') ? 'clip' : 'hidden'"],
    // Explained below, at "react-dom".
    [
      'pickProps(rest);',
      `pickProps(rest);
       if (Array.isArray(props.children)) {
         var parts = props.children.flat(Infinity).filter((part) => part || part === 0);
         if (parts.every((part) => typeof part !== 'object')) {
           supportedProps.children = parts.filter((part) => part !== true).join('\\0');
         }
       }`,
    ],
  ],
  // Allows `translate="no"` on views and texts.
  'react-native-web/dist/modules/forwardedProps/index.js': [['children: true,', 'children: true, translate: true,']],
  // The translators of browsers replace text nodes, and React would fail to change or remove these. It can still replace
  // the whole content of an element. So texts such as `{count}条评论` are passed to it as one string, in which a null
  // character separates the text nodes, and text beside other elements gets a `span`. An SVG can't contain a `span`.
  'react-dom/cjs/react-dom-client.production.js': [
    [
      'function setTextContent(node, text) {',
      `function createText(text) {
         if (contextStackCursor.current) return document.createTextNode(text);
         var element = document.createElement('span');
         element.textContent = text;
         return element;
       }
       function setTextContent(node, text) {
         if (text.includes('\\0')) return node.replaceChildren(...text.split('\\0'));`,
    ],
    ['getOwnerDocumentFromRootContainer(current).createTextNode(', 'createText('],
    // Events in a `span` belong to the component around it, as events in a text node do.
    ['(current[internalInstanceKey] = workInProgress),', ''],
    ['current.nodeValue = flags;', 'current.textContent = flags;'],
    ['wasHidden.stateNode.nodeValue = ', 'wasHidden.stateNode.textContent = '],
  ],
  // The function has another name in the index than its module, so `importDirectly` doesn't find it.
  'react-native-svg/lib/module/web/WebShape.js': [
    [
      "unstable_createElement as createElement } from 'react-native'",
      "default as createElement } from 'react-native-web/dist/exports/createElement/index.js'",
    ],
  ],
  // Styles are added to the page when a view first uses them, and not when the screen's script loads.
  'react-native-web/dist/exports/StyleSheet/index.js': [
    ['compiledStyles = compileAndInsertAtomic(styleObj);', "compiledStyles = 'later';"],
    [
      'staticStyleMap.get(style);',
      "staticStyleMap.get(style); if (compiledStyle === 'later') staticStyleMap.set(style, (compiledStyle = compileAndInsertAtomic(style)));",
    ],
  ],
};

/**
 * These modules load ES modules with `require`, as the app's own code does with pictures. esbuild would wrap every
 * module that they need, which is most of the first page, in its own function.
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

/** Fails if a package has renamed or moved one of these modules. Otherwise the change would silently have no effect. */
for (const module of [replaced, corrected].flatMap(Object.keys).concat(requiring)) {
  if (!existsSync(`node_modules/${module}`))
    throw new Error(`There is no ${module} any more, which scripts/leanPackages.ts names.`);
}

async function readLean(path: string): Promise<string> {
  const isModule = (name: string) => path.replaceAll(sep, '/').endsWith(`/node_modules/${name}`);
  const named = (modules: object) => Object.keys(modules).find(isModule);
  const other = named(replaced);
  if (other) return replaced[other];
  const module = named(corrected);
  let code = await readFile(path, 'utf8');
  for (const [before, after] of module ? corrected[module] : []) {
    if (!code.includes(before)) throw new Error(`${module} no longer has "${before}"`);
    code = code.replace(before, after);
  }
  const hasPictures = !path.includes('node_modules') && code.includes(".png')");
  return hasPictures || requiring.some(isModule) ? importRequired(code) : code;
}

const components = 'react-native-web/dist/exports';
const known = new Set(readdirSync(`node_modules/${components}`));

/**
 * Imports each component of React Native Web from its own module. Importing them from the index would load every
 * component that any screen uses.
 */
function importDirectly(code: string): string {
  const lines = /^(import|export)\s*\{([^}]*)\}\s*from\s*['"]react-native['"];?/gm;
  return code.replace(lines, (_whole, verb: string, names: string) =>
    names
      .split(',')
      .filter((each) => each.trim())
      .map((each) => {
        const [name, , own = name] = each.trim().split(/\s+/);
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
    // Uses the ES modules of the package, for the same reason as for `requiring`.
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
