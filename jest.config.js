const alias = { '^@/(.*)$': '<rootDir>/src/$1', '^~assets/(.*)$': '<rootDir>/assets/$1' };

/** Logic and widgets run as on a phone with iOS; the service and the browser tests run in Node.js. */
module.exports = {
  projects: [
    {
      displayName: 'app',
      preset: 'jest-expo',
      testMatch: ['<rootDir>/src/**/*.test.ts?(x)'],
      moduleNameMapper: alias,
      setupFiles: ['<rootDir>/test/setup.ts'],
    },
    {
      displayName: 'service',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/server/**/*.test.ts'],
      moduleNameMapper: alias,
      transform: { '\\.tsx?$': 'babel-jest' },
    },
    {
      displayName: 'browser',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/e2e/**/*.test.ts'],
      moduleNameMapper: alias,
      transform: { '\\.tsx?$': 'babel-jest' },
    },
  ],
};
