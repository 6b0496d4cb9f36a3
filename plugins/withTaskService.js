const {withMainApplication} = require('expo/config-plugins')

const replaceOnce = require('./replaceOnce')

const START = 'ApplicationLifecycleDispatcher.onApplicationCreate(this)'

/**
 * Lets Android run background tasks as long as the app lives. By itself, Expo's task service works only as long as the
 * app's first JavaScript runtime. After a restart for an update, the position was no longer reported. Expo 58 does this
 * itself.
 */
module.exports = config =>
  withMainApplication(config, application => {
    application.modResults.contents = replaceOnce(
      application.modResults.contents,
      START,
      `expo.modules.taskManager.TaskManagerPackage().getTaskServiceImpl(this)\n    ${START}`,
    )
    return application
  })
