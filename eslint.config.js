const { readdirSync } = require('node:fs');

const expo = require('eslint-config-expo/flat');
const { defineConfig } = require('eslint/config');

const below = [['api'], ['platform'], ['theme'], ['services'], ['store'], ['models'], ['kit'], ['widgets'], ['templates']];
const above = [['navigation'], ['app']];
const folders = readdirSync(`${module.path}/src`, { withFileTypes: true }).filter((entry) => entry.isDirectory());
const features = folders.map(({ name }) => name).filter((name) => ![...below, ...above].flat().includes(name));

/** Imports run downwards: each folder may use those before it. */
const layers = [...below, features, ...above];

const upwards = layers.slice(0, -1).map((layer, place) => ({
  files: layer.map((folder) => `src/${folder}/**/*.{ts,tsx}`),
  ignores: ['**/*.test.*'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: layers
          .slice(place + 1)
          .flat()
          .map((above) => ({
            group: [`@/${above}`, `@/${above}/*`],
            allowTypeImports: true,
            message: `This folder lies below ${above}.`,
          })),
      },
    ],
  },
}));

module.exports = defineConfig([
  expo,
  { ignores: ['dist/*', '.cache/*', 'android/*', 'ios/*', 'data/*'] },
  {
    settings: { 'import/resolver': { typescript: { project: './tsconfig.json' } } },
    rules: {
      'no-var': 'off',
      // The compiler checks these, and here they would read every file once more. `npm test` looks for import rings.
      'import/namespace': 'off',
      'import/no-named-as-default': 'off',
      'import/no-named-as-default-member': 'off',
      'import/export': 'off',
      'react/display-name': 'off',
    },
  },
  ...upwards,
]);
