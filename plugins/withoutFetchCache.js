const {withAppDelegate} = require('expo/config-plugins')

const replaceOnce = require('./replaceOnce')

const START = 'let delegate = ReactNativeDelegate()'

/**
 * Turns off the disk cache of `fetch` on iPhones. Many addresses of the API are the same for all users, so the next
 * user of a phone could get the answers of the last one. Pictures are not loaded with `fetch`, and are still cached.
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
