const expo = require('eslint-config-expo/flat')

/** The floors of the house, from the roof down. Each folder of src/ may import those below its own floor. */
const floors = [
  ['app'],
  ['rentals'],
  ['work-orders'],
  ['time-cards', 'inventory', 'add-asset'],
  ['assets'],
  ['uploads', 'bluetooth'],
  ['components', 'api', 'analytics', 'activity-feed', 'flags'],
  ['identity', 'store'],
  ['ui-kit', 'utils', 'kernel'],
  ['config'],
  ['platform', 'api-types'],
]

/** The folders of one floor may use each other. Nobody imports from above. */
const zones = floors.slice(1).flatMap((floor, index) =>
  floor.map(folder => ({
    target: `./src/${folder}`,
    from: floors
      .slice(0, index + 1)
      .flat()
      .map(above => `./src/${above}`),
    message: 'Imports run down the house: see the floors in eslint.config.js.',
  })),
)

const scrollRule = {
  selector: ':matches(JSXAttribute[name.name=keyboardDismissMode], Property[key.name=keyboardDismissMode])',
  message: 'Take `scrollWhileTyping`: a browser would lose typed text.',
}

/** What comes from packages, from elsewhere in the house, and from near by. `npx eslint --fix` sorts it. */
const importOrder = {
  groups: [['builtin', 'external'], 'internal', 'parent', ['sibling', 'index']],
  pathGroups: [{pattern: '@/**', group: 'internal'}],
  alphabetize: {order: 'asc', caseInsensitive: true},
}

module.exports = [
  ...expo.map(config =>
    config.files?.includes('**/*.ts') ? {...config, files: [...config.files, '**/*.mts']} : config,
  ),
  {
    ignores: [
      'dist/**',
      'phone/build/**',
      'android/**',
      'ios/**',
      '.expo/**',
      'node_modules/**',
      '**/*.generated.ts',
    ],
  },
  {
    rules: {
      'import/no-restricted-paths': ['error', {zones}],
      'import/order': ['error', importOrder],
      'no-restricted-imports': [
        'error',
        {
          name: '@react-navigation/native-stack',
          importNames: ['createNativeStackNavigator'],
          message: 'Use createStack of src/components: its screens fail one by one.',
        },
      ],
      'react/display-name': 'off',
    },
  },
  {files: ['src/**'], ignores: ['src/platform/**'], rules: {'no-restricted-syntax': ['error', scrollRule]}},
]
