const {transformIgnorePatterns} = require('jest-expo/jest-preset')

module.exports = {
  preset: 'jest-expo',
  resolver: 'react-native-worklets/jest/resolver',
  setupFiles: ['./jest.setup.ts'],
  testEnvironment: './jest.environment.js',
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/src/$1',
    '^@react-native-vector-icons/material-design-icons$': '<rootDir>/src/ui-kit/icons/PaperIcon.tsx',
    // The default builds of these packages are ES modules, which Jest can't read.
    '^react-redux$': '<rootDir>/node_modules/react-redux/dist/cjs/index.js',
    '^marked$': '<rootDir>/node_modules/marked/lib/marked.umd.js',
    '^supercluster$': '<rootDir>/node_modules/supercluster/dist/supercluster.js',
  },
  // The preset lists the packages that Babel must compile for Jest. This adds the package for feature flags.
  transformIgnorePatterns: transformIgnorePatterns.map(pattern =>
    pattern.replace('(?!(', '(?!(@launchdarkly|'),
  ),
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/phone/', '/dist/', '/android/', '/ios/'],
  modulePathIgnorePatterns: ['/dist/', '/phone/build/'],
  // The first test of a file also loads everything that the file imports. On a busy machine that takes long.
  testTimeout: 30_000,
}
