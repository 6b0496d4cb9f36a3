const {getConfig} = require('expo/config')
const {getDefaultConfig} = require('expo/metro-config')
const path = require('path')

const config = getDefaultConfig(__dirname)
config.resolver.assetExts.push('woff2', 'wasm')

// The browser bundle contains the app config, which holds the settings of the build. So the cache must depend on them:
// otherwise a build could get the settings of an earlier build, even from another clone of this repository.
const {exp: appConfig} = getConfig(__dirname, {isPublicConfig: true})
config.cacheVersion = JSON.stringify(appConfig)

/**
 * Replaces React Native's `Text` and `TextInput` with our own versions, which render the original at a fixed font size.
 * So no text in the app grows with the phone's font size. `defaultProps` can't do this, because React ignores them on
 * function components. Changing only our own components is not enough either: the component kit, the navigators and
 * React Native itself render texts too. Browsers have no such font setting.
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

/** The icon font that react-native-paper imports. We replace it, so that its icons come from the app's own glyphs. */
const PAPER_ICON_FONT = '@react-native-vector-icons/material-design-icons'
const paperIcon = path.join(__dirname, 'src/ui-kit/icons/PaperIcon.tsx')

/** For styled-components in browsers: only the views that it needs, so that the first screen loads faster. */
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
