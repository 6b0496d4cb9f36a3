const {withAppDelegate} = require('expo/config-plugins')

const replaceOnce = require('./replaceOnce')

const START = 'let delegate = ReactNativeDelegate()'

/**
 * iPhones would keep answers of the servers on disk, and give those of the last user to the next one: many an address
 * is the same for everybody. Pictures don't come by `fetch`, and are kept as before.
 */
module.exports = config =>
  withAppDelegate(config, delegate => {
    delegate.modResults.contents = replaceOnce(
      delegate.modResults.contents,
      START,
      `ExpoFetchCustomExtension.setCustomURLSessionConfigurationProvider {
      let configuration = URLSessionConfiguration.default
      configuration.urlCache = nil
      return configuration
    }

    ${START}`,
    )
    return delegate
  })
