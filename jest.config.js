const {transformIgnorePatterns} = require('jest-expo/jest-preset')

module.exports = {
  preset: 'jest-expo',
  resolver: 'react-native-worklets/jest/resolver',
  setupFiles: ['./jest.setup.ts'],
  testEnvironment: './jest.environment.js',
  moduleNameMapper: {
    '^@/(.*)$': '<rootDir>/src/$1',
    '^@react-native-vector-icons/material-design-icons$': '<rootDir>/src/ui-kit/icons/PaperIcon.tsx',
    // Their other builds are modules that Jest can't read.
    '^react-redux$': '<rootDir>/node_modules/react-redux/dist/cjs/index.js',
    '^marked$': '<rootDir>/node_modules/marked/lib/marked.umd.js',
    '^supercluster$': '<rootDir>/node_modules/supercluster/dist/supercluster.js',
  },
  // The package of the flag service, too, has to be translated before Jest can read it.
  transformIgnorePatterns: transformIgnorePatterns.map(pattern =>
    pattern.replace('(?!(', '(?!(@launchdarkly|'),
  ),
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/phone/', '/dist/', '/android/', '/ios/'],
  modulePathIgnorePatterns: ['/dist/', '/phone/build/'],
  // The first test of a file also reads all that it imports, which takes long on a busy machine.
  testTimeout: 30_000,
}
