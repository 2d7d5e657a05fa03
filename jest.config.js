require('./scripts/lib/version');

// the days of the local school are those of China, wherever the tests run
process.env.TZ = 'Asia/Shanghai';

module.exports = {
  preset: 'jest-expo',
  setupFiles: ['react-native-gesture-handler/jestSetup', '<rootDir>/scripts/jest/setup.ts'],
  setupFilesAfterEnv: ['<rootDir>/scripts/jest/leftTimers.ts'],
  moduleNameMapper: {'^@/(.*)$': '<rootDir>/$1'},
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/dist/', '/.local/'],
  modulePathIgnorePatterns: ['<rootDir>/dist/', '<rootDir>/.local/'],
  // a slow, cold machine builds the bundles beside the tests; none of them measures speed
  testTimeout: 60_000,
  transformIgnorePatterns: [
    'node_modules/(?!((jest-)?react-native|@react-native(-community)?|@react-navigation|react-redux|redux|immutable|idb-keyval|expo(nent)?|@expo(nent)?/.*|react-native-svg|@sentry/react-native))',
  ],
};
