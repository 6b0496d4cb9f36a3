const {withAppDelegate, withMainActivity} = require('expo/config-plugins')

/**
 * Expo's projects start the component "main"; ours is registered under a name of its own. A change in Expo's
 * template must not go by unseen: an app that starts the wrong name shows a white screen.
 */
function replaceOnce(source, before, after) {
  if (!source.includes(before)) throw new Error(`The native template has no ${before} any more`)
  return source.replace(before, after)
}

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
