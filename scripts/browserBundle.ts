/** How the app's modules become scripts for browsers: all of them for the app, some for tests. */
import { existsSync, readFileSync } from 'node:fs';

import type { BuildOptions, Plugin } from 'esbuild';

/** A picture is its address and its size in points. Its sharpest file is the one that is shown. */
const pictures: Plugin = {
  name: 'pictures',
  setup({ onLoad }) {
    onLoad({ filter: /\.png$/ }, ({ path, suffix }) => {
      if (suffix) return undefined;
      const sharper = ['@3x', '@2x'].map((scale) => path.replace(/\.png$/, `${scale}.png`));
      const file = sharper.find((each) => existsSync(each)) ?? path;
      const header = readFileSync(path).subarray(16, 24);
      const size = `width: ${header.readUInt32BE(0)}, height: ${header.readUInt32BE(4)}`;
      return { contents: `module.exports = { uri: require(${JSON.stringify(`${file}?file`)}), ${size} }` };
    });
  },
};

export const browserBundle = {
  bundle: true,
  plugins: [pictures],
  define: {
    __DEV__: 'false',
    global: 'globalThis',
    'process.env': '{}',
    'process.env.EXPO_OS': '"web"',
    'process.env.NODE_ENV': '"production"',
  },
  alias: { 'react-native': 'react-native-web' },
  jsx: 'automatic',
  loader: { '.js': 'jsx', '.otf': 'file', '.png': 'file', '.ttf': 'file', '.wasm': 'file' },
  resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.js', '.json'],
} satisfies BuildOptions;
