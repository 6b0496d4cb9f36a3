const {existsSync} = require('node:fs')
const path = require('node:path')

const config = require('../metro.config')

const REANIMATED = require.resolve('react-native-reanimated/src/ReanimatedModule/js-reanimated/index.ts')

/** On phones, animations run in a separate JavaScript engine. Here they run in the app's engine, as in browsers. */
const {resolveRequest} = config.resolver
config.resolver.resolveRequest = (context, moduleName, platform) => {
  const resolution = resolveRequest(context, moduleName, platform)
  const {filePath} = resolution
  if (filePath === REANIMATED) return {...resolution, filePath: path.join(__dirname, 'reanimated.js')}
  const plainFile = filePath?.replace('.native.', '.')
  return /react-native-worklets\/.*\.native\./.test(filePath) && existsSync(plainFile)
    ? {...resolution, filePath: plainFile}
    : resolution
}

module.exports = config
