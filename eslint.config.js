const expo = require('eslint-config-expo/flat')

/** The layers of src/, from top to bottom. A folder may import from its own layer and from all lower layers. */
const layers = [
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

/** The layers of src/api/. */
const apiLayers = [
  ['queries', 'work-order-service'],
  ['thunks'],
  ['resources'],
  ['rules', 'cache', 'graphql', 'topics'],
  ['request'],
]

const zonesOf = (root, folders) =>
  folders.slice(1).flatMap((layer, index) =>
    layer.map(folder => ({
      target: `${root}/${folder}`,
      from: folders
        .slice(0, index + 1)
        .flat()
        .map(above => `${root}/${above}`),
      message: 'Nothing is imported from a layer above: see the layers in eslint.config.js.',
    })),
  )

const zones = [...zonesOf('./src', layers), ...zonesOf('./src/api', apiLayers)]

const scrollRule = {
  selector: ':matches(JSXAttribute[name.name=keyboardDismissMode], Property[key.name=keyboardDismissMode])',
  message: 'Take `scrollWhileTyping`: a browser would lose typed text.',
}

const collationRule = {
  selector: 'MemberExpression[property.name=localeCompare]',
  message: 'Take `compareTexts`: on phones, `localeCompare` takes seconds for a long list.',
}

/** Imports of packages come first, then `@/…`, then relative paths. `npx eslint --fix` sorts them. */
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
  {
    files: ['src/**'],
    ignores: ['src/platform/**'],
    rules: {'no-restricted-syntax': ['error', scrollRule, collationRule]},
  },
]
