// Else the first component of Paper brings all the others with it.
const paper = 'react-native-paper/babel'

module.exports = api => {
  api.cache.using(() => process.env.NODE_ENV)
  return {
    presets: ['babel-preset-expo'],
    env: {
      // Jest runs CommonJS, which has no `import()`.
      test: {plugins: ['@babel/plugin-transform-dynamic-import', paper]},
      production: {plugins: [paper]},
    },
  }
}
