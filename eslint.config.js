const expo = require('eslint-config-expo/flat');
const { defineConfig } = require('eslint/config');

/** Imports run downwards: each folder may use those before it. */
const layers = ['platform', 'theme', 'services', 'store', 'models', 'kit', 'widgets', 'navigation', 'app'];

const upwards = layers.slice(0, -2).map((layer, place) => ({
  files: [`src/${layer}/**/*.{ts,tsx}`],
  ignores: ['**/*.test.*'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: layers.slice(place + 1).map((above) => ({
          group: [`@/${above}`, `@/${above}/*`],
          allowTypeImports: true,
          message: `${layer} lies below ${above}.`,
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
      'import/no-cycle': 'error',
      'no-var': 'off',
      'react/display-name': 'off',
    },
  },
  ...upwards,
]);
