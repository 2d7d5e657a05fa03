require('./scripts/lib/version');
require('./scripts/lib/testClock');

// worker processes need the test clock, too, because Jest's fake timers start at the time of their process
process.env.NODE_OPTIONS = `${process.env.NODE_OPTIONS ?? ''} --require ${JSON.stringify(require.resolve('./scripts/lib/testClock'))}`;

module.exports = {
  preset: 'jest-expo',
  setupFiles: [
    '<rootDir>/scripts/lib/testClock.js',
    'react-native-gesture-handler/jestSetup',
    '<rootDir>/scripts/jest/setup.ts',
  ],
  setupFilesAfterEnv: ['<rootDir>/scripts/jest/leftTimers.ts'],
  moduleNameMapper: {'^@/(.*)$': '<rootDir>/$1'},
  testPathIgnorePatterns: ['/node_modules/', '<rootDir>/e2e/', '<rootDir>/dist/', '<rootDir>/.local/'],
  modulePathIgnorePatterns: ['<rootDir>/dist/', '<rootDir>/.local/'],
  // generous, because a slow machine may build the bundles at the same time, and no test measures speed
  testTimeout: 60_000,
  transformIgnorePatterns: [
    'node_modules/(?!((jest-)?react-native|@react-native(-community)?|@react-navigation|react-redux|redux|immutable|idb-keyval|expo(nent)?|@expo(nent)?/.*|react-native-svg|@sentry/react-native))',
  ],
};
