const {withAppDelegate, withMainActivity} = require('expo/config-plugins')

const replaceOnce = require('./replaceOnce')

/**
 * Makes the native projects start the app's main component. Expo's template starts a component with the name "main",
 * but ours is registered under another name. With the wrong name, the app shows a white screen.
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
      // Since iOS uses scenes, Expo's scene delegate starts the app, and reads the name from this property.
      `${factory}\n  var reactNativeFactoryModuleName: String { "${name}" }`,
    )
    return delegate
  })
}
