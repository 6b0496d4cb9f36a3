module.exports = api => {
  api.cache.using(() => process.env.NODE_ENV)
  return {
    presets: ['babel-preset-expo'],
    // Jest runs CommonJS, which has no `import()`.
    env: {test: {plugins: ['@babel/plugin-transform-dynamic-import']}},
  }
}
