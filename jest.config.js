const alias = { '^@/(.*)$': '<rootDir>/src/$1', '^~assets/(.*)$': '<rootDir>/assets/$1' };

/** Packages that are published as ES modules only, which Jest has to compile. */
const modules = 'yoga-layout|@noble|exifreader|content-disposition|htmlparser2|dom[a-z-]+|entities|opencc-js';
const expo = require('jest-expo/jest-preset');
const node = {
  testEnvironment: 'node',
  moduleNameMapper: alias,
  // Compiled for Node.js, so that Babel inserts no helper functions: tests pass some functions to a browser page, where
  // the helpers don't exist.
  transform: { '\\.[jt]sx?$': ['babel-jest', { caller: { platform: 'web', isServer: true } }] },
  transformIgnorePatterns: [`/node_modules/(?!(${modules})/)`],
};

const transformIgnorePatterns = expo.transformIgnorePatterns.map((pattern) =>
  pattern.replace('(?!(', `(?!(${modules}|`),
);

/**
 * Tests that run the whole app as Android or iOS starts it. iOS runs only the user flows; `zeros.test.ts` checks types,
 * which are the same on both systems.
 */
const phone = (system, tests) => ({
  preset: `jest-expo/${system}`,
  displayName: system,
  testMatch: [`<rootDir>/test/phones/${tests}.test.ts`],
  moduleNameMapper: alias,
  setupFiles: ['<rootDir>/test/hermes.ts', '<rootDir>/test/phones/setup.ts'],
  transformIgnorePatterns,
});

/**
 * Unit tests of the app run as on iOS; tests of the service and browser tests run in Node.js.
 * Jest may report at the end that a worker was "force exited". This doesn't mean that a test left something open: Jest
 * waits half a second, and a busy machine needs longer to free a worker's memory.
 */
module.exports = {
  // The time limit of each test, in milliseconds. Browsers and services are slow on a busy machine, and only a test
  // that hangs should fail.
  testTimeout: 90_000,
  projects: [
    {
      displayName: 'app',
      preset: 'jest-expo',
      testMatch: ['<rootDir>/src/**/*.test.ts?(x)'],
      moduleNameMapper: alias,
      setupFiles: ['<rootDir>/test/hermes.ts', '<rootDir>/test/setup.ts'],
      transformIgnorePatterns,
    },
    phone('android', '*'),
    phone('ios', 'walk'),
    { ...node, displayName: 'service', testMatch: ['<rootDir>/server/**/*.test.ts', '<rootDir>/test/*.test.ts'] },
    {
      ...node,
      displayName: 'browser',
      testMatch: ['<rootDir>/e2e/**/*.test.ts'],
      testEnvironment: '<rootDir>/e2e/browserEnvironment.ts',
      globalSetup: '<rootDir>/scripts/buildForTests.ts',
      globalTeardown: '<rootDir>/e2e/closeBrowser.ts',
    },
  ],
};
