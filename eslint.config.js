const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');
const { default: regexp } = require('eslint-plugin-regexp');

/** The folders of `src`, from the bottom layer up. Each may import only from those before it, even types. */
const ground = ['api', 'platform', 'theme', 'services', 'store', 'models', 'kit', 'widgets', 'templates'];
const features = [
  ...['webpage', 'comments', 'payments', 'account', 'content', 'pickers', 'works', 'feed', 'users', 'settings'],
  ...['editor', 'publish', 'community', 'messages', 'viewer', 'home', 'waiting'],
];
const folders = [...ground, ...features, 'navigation', 'app'];

/** The folders of `src/editor`, from the bottom layer up. Each may import only from those before it. */
const editor = [
  ...['component.ts', 'layout', 'workbench', 'controls', 'retouch'],
  ...['photo', 'stamps', 'markup', 'identify', 'webPage'],
];

const inOrder = (place, names) =>
  names.slice(0, -1).map((name, at) => ({
    target: `./${place}/${name}`,
    from: names.slice(at + 1).map((above) => `./${place}/${above}`),
    message: `${name} is a lower layer, which may not import from this folder.`,
  }));

/** Returns the names of the hooks that call `useEffectEvent`, also those that call it through other hooks. */
function findEffectEvents() {
  const source = join(module.path, 'src');
  const files = readdirSync(source, { recursive: true }).filter((file) => /\.tsx?$/.test(file));
  // Only top-level declarations follow an empty line without being indented.
  const declarations = files.flatMap((file) => readFileSync(join(source, file), 'utf8').split(/\n\n(?=\S)/));
  const hooks = declarations.flatMap((code) => {
    const name = /^(?:export )?(?:default )?(?:function|const) (use[A-Z]\w*)/m.exec(code)?.[1];
    return name ? [{ name, code }] : [];
  });
  const found = new Set(['useEffectEvent']);
  // The loop also visits the names that are added during it.
  for (const called of found) {
    const call = new RegExp(`\\b${called}[<(]`);
    for (const { name, code } of hooks) if (call.test(code)) found.add(name);
  }
  return [...found];
}

module.exports = defineConfig([
  expo,
  { ignores: ['dist*/*', '.cache/*', 'android/*', 'ios/*', 'data/*'] },
  {
    plugins: { regexp },
    settings: { 'import/resolver': { typescript: { project: join(module.path, 'tsconfig.json') } } },
    rules: {
      // Strings come from other users, too. On a long string, a regular expression with excessive backtracking would
      // block the app or the service for minutes.
      'regexp/no-super-linear-backtracking': 'error',
      'regexp/no-super-linear-move': 'error',
      // The compiler already checks what the following rules check, and with them the linter would parse every file
      // again. `npm test` finds circular imports.
      'import/namespace': 'off',
      'import/no-named-as-default': 'off',
      'import/no-named-as-default-member': 'off',
      'import/export': 'off',
      'react/display-name': 'off',
      'import/order': [
        'error',
        {
          groups: ['builtin', 'external', 'internal', 'parent', 'sibling'],
          pathGroups: [
            { pattern: '@/**', group: 'internal' },
            { pattern: '~assets/**', group: 'internal', position: 'after' },
          ],
          pathGroupsExcludedImportTypes: [],
          alphabetize: { order: 'asc', caseInsensitive: true },
          'newlines-between': 'ignore',
        },
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.*'],
    rules: {
      'import/no-restricted-paths': [
        'error',
        { basePath: module.path, zones: [...inOrder('src', folders), ...inOrder('src/editor', editor)] },
      ],
      'no-restricted-syntax': [
        'error',
        {
          selector: `CallExpression[callee.name=/^(memo|forwardRef)$/][arguments.length=1] CallExpression[callee.name=/^(${findEffectEvents().join('|')})$/]`,
          message:
            'React 19.2.3 never updates the effect events of a component that `memo` wraps directly: this hook would keep the props and state of the first render. Wrap a plain component: `memo((props) => <Plain {...props} />)`.',
        },
        {
          selector:
            'JSXOpeningElement[name.name=/^(LinearGradient|RadialGradient|ClipPath|Mask|Pattern)$/i] > JSXAttribute[name.name="id"] > Literal',
          message:
            "In browsers, an id belongs to the whole page: if a hidden screen contains the same one, drawings that refer to it aren't filled, clipped or masked. Use `useId().replace(/\\W/g, '')`.",
        },
      ],
    },
  },
]);
