const {withMainApplication} = require('expo/config-plugins')

const replaceOnce = require('./replaceOnce')

const START = 'ApplicationLifecycleDispatcher.onApplicationCreate(this)'

/** Lets Android run this Kotlin code at the start of the app, before that of Expo. */
module.exports = (config, code) =>
  withMainApplication(config, application => {
    const {modResults} = application
    modResults.contents = replaceOnce(modResults.contents, START, `${code}\n    ${START}`)
    return application
  })
