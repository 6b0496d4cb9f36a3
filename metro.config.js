const {getConfig} = require('expo/config')
const {getDefaultConfig} = require('expo/metro-config')
const path = require('path')

const config = getDefaultConfig(__dirname)
config.resolver.assetExts.push('woff2', 'wasm')

// The browser's bundle holds the app config with the build's settings. Without them in its version, the cache hands a
// build the settings of an earlier one, also of another clone.
const {exp: appConfig} = getConfig(__dirname, {isPublicConfig: true})
config.cacheVersion = JSON.stringify(appConfig)

/**
 * No text or text input grows with the phone's font size. React ignores `defaultProps` on function components, and
 * the component kit, the navigators and React Native itself draw texts of their own: so whoever asks React Native
 * for one of these gets ours, which draws the original. A browser has no such setting.
 */
const FIXED_SIZE = [
  {
    original: require.resolve('react-native/Libraries/Text/Text.js'),
    ours: path.join(__dirname, 'src/platform/fixedSizeText/Text.js'),
  },
  {
    original: require.resolve('react-native/Libraries/Components/TextInput/TextInput.js'),
    ours: path.join(__dirname, 'src/platform/fixedSizeText/TextInput.js'),
  },
]

/** The icon font that Paper looks for. We draw its icons from the app's own glyphs. */
const PAPER_ICON_FONT = '@react-native-vector-icons/material-design-icons'
const paperIcon = path.join(__dirname, 'src/ui-kit/icons/PaperIcon.tsx')

/** A browser need not load the rest of React Native before the first screen. */
const styledViews = path.join(__dirname, 'src/platform/styledViews.ts')
const isAllOfReactNative = ({filePath}) => filePath === require.resolve('react-native-web/dist/index.js')
const isStyledComponents = file => file.includes(`${path.sep}styled-components${path.sep}`)

config.resolver.resolveRequest = (context, moduleName, platform) => {
  if (moduleName === PAPER_ICON_FONT) return {type: 'sourceFile', filePath: paperIcon}
  const resolution = context.resolveRequest(context, moduleName, platform)
  if (isStyledComponents(context.originModulePath) && isAllOfReactNative(resolution))
    return {...resolution, filePath: styledViews}
  const replaced = FIXED_SIZE.find(({original}) => original === resolution.filePath)
  return replaced && replaced.ours !== context.originModulePath
    ? {...resolution, filePath: replaced.ours}
    : resolution
}

module.exports = config
