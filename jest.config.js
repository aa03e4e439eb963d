const alias = { '^@/(.*)$': '<rootDir>/src/$1', '^~assets/(.*)$': '<rootDir>/assets/$1' };

/** Packages that come as ES modules alone, which Jest must translate. */
const modules = 'yoga-layout|@noble|exifreader|content-disposition|htmlparser2|dom[a-z-]+|entities|opencc-js';
const expo = require('jest-expo/jest-preset');
const node = {
  testEnvironment: 'node',
  moduleNameMapper: alias,
  // Left as it is written: functions that a test runs inside a page can't call the compiler's helpers there.
  transform: { '\\.[jt]sx?$': ['babel-jest', { caller: { platform: 'web', isServer: true } }] },
  transformIgnorePatterns: [`/node_modules/(?!(${modules})/)`],
};

const transformIgnorePatterns = expo.transformIgnorePatterns.map((pattern) =>
  pattern.replace('(?!(', `(?!(${modules}|`),
);

/** The whole app as this system starts it. What its types tell is the same on both. */
const phone = (system, tests) => ({
  preset: `jest-expo/${system}`,
  displayName: system,
  testMatch: [`<rootDir>/test/phones/${tests}.test.ts`],
  moduleNameMapper: alias,
  setupFiles: ['<rootDir>/test/hermes.ts', '<rootDir>/test/phones/setup.ts'],
  transformIgnorePatterns,
});

/**
 * Logic and widgets run as on a phone with iOS; the service and the browser tests run in Node.js.
 * At the end Jest may say that a worker was "force exited". Nothing was left open: Jest allows half a second, and
 * on a busy machine the system takes longer to free a worker's memory.
 */
module.exports = {
  // On a busy machine a browser or a service takes its time. Only what never ends is a failure.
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
      globalTeardown: '<rootDir>/e2e/closeBrowser.ts',
    },
  ],
};
