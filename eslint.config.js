const expo = require('eslint-config-expo/flat')

module.exports = [
  ...expo,
  {ignores: ['dist/**', 'android/**', 'ios/**', '.expo/**', 'node_modules/**', '**/*.generated.ts']},
  {
    rules: {
      'import/no-cycle': ['error', {ignoreExternal: true}],
      'react/display-name': 'off',
    },
  },
]
