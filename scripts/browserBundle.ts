/** The esbuild options for browser scripts: those of the app, and of some tests. */
import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

import type { BuildOptions, Plugin } from 'esbuild';

import { leanPackages } from './leanPackages';

/**
 * Imports a picture as its URL and its size in points, with the file of the highest resolution. Some pictures have a
 * smaller WebP file for browsers, which phone apps don't contain.
 */
const pictures: Plugin = {
  name: 'pictures',
  setup({ onLoad }) {
    onLoad({ filter: /\.png$/ }, ({ path, suffix }) => {
      if (suffix) return undefined;
      const better = ['.webp', '@3x.png', '@2x.png'].map((ending) => path.replace(/\.png$/, ending));
      const file = better.find((each) => existsSync(each)) ?? path;
      const header = readFileSync(path).subarray(16, 24);
      const size = `width: ${header.readUInt32BE(0)}, height: ${header.readUInt32BE(4)}`;
      return { contents: `import uri from ${JSON.stringify(`${file}?file`)}; export default { uri, ${size} };` };
    });
  },
};

const load = createRequire(`${process.cwd()}/package.json`);

/**
 * These packages are CommonJS. Without this plugin, each module that imports one would get its own copy of about a
 * hundred members.
 */
const shared: Plugin = {
  name: 'shared',
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /^react(\/jsx-runtime)?$/ }, ({ path, kind }) =>
      kind === 'import-statement' ? { path, namespace: 'shared' } : undefined,
    );
    onLoad({ filter: /.*/, namespace: 'shared' }, ({ path }) => ({
      contents: `const members = require('${path}');
        export default members;
        export const { ${Object.keys(load(path)).join(', ')} } = members;`,
      resolveDir: process.cwd(),
    }));
  },
};

/** The oldest supported browsers. `public/index.html` has polyfills for the APIs that they lack. */
export const target = ['chrome91', 'firefox98', 'safari15.4'];

export const browserBundle = {
  bundle: true,
  target,
  plugins: [pictures, shared, leanPackages],
  define: {
    __DEV__: 'false',
    global: 'globalThis',
    'process.env': '{}',
    'process.env.EXPO_OS': '"web"',
    'process.env.NODE_ENV': '"production"',
  },
  alias: { 'react-native': 'react-native-web' },
  jsx: 'automatic',
  loader: {
    '.jpg': 'file',
    '.js': 'jsx',
    '.otf': 'file',
    '.png': 'file',
    '.ttf': 'file',
    '.wasm': 'file',
    '.webp': 'file',
  },
  // This setting also applies to `require`, which would otherwise load the package's untrimmed version.
  mainFields: ['browser', 'module', 'main'],
  resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.js', '.json'],
} satisfies BuildOptions;
