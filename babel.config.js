// Puts only those components of react-native-paper into the bundle that the app uses. Without it, all are included.
const paper = 'react-native-paper/babel'

module.exports = api => {
  api.cache.using(() => process.env.NODE_ENV)
  return {
    presets: ['babel-preset-expo'],
    env: {
      // Jest runs CommonJS modules, where `import()` doesn't work.
      test: {plugins: ['@babel/plugin-transform-dynamic-import', paper]},
      production: {plugins: [paper]},
    },
  }
}
