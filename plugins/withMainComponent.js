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
    delegate.modResults.contents = replaceOnce(
      delegate.modResults.contents,
      'withModuleName: "main"',
      `withModuleName: "${name}"`,
    )
    return delegate
  })
}
