const {withAppDelegate, withMainActivity} = require('expo/config-plugins')

const replaceOnce = require('./replaceOnce')

/**
 * Expo's projects start the component "main"; ours is registered under a name of its own. An app that starts the
 * wrong name shows a white screen.
 */
module.exports = function withMainComponent(config, {name}) {
  config = withMainActivity(config, activity => {
    activity.modResults.contents = replaceOnce(
      activity.modResults.contents,
      'getMainComponentName(): String = "main"',
      `getMainComponentName(): String = "${name}"`,
    )
    return activity
  })
  return withAppDelegate(config, delegate => {
    const factory = 'var reactNativeFactory: RCTReactNativeFactory?'
    delegate.modResults.contents = replaceOnce(
      replaceOnce(delegate.modResults.contents, 'withModuleName: "main"', `withModuleName: "${name}"`),
      factory,
      // Expo's scene delegate asks for it: with scenes, the app is no longer started here.
      `${factory}\n  var reactNativeFactoryModuleName: String { "${name}" }`,
    )
    return delegate
  })
}
