const withStartCode = require('./withStartCode')

/**
 * Lets Android run background tasks as long as the app lives. By itself, Expo's task service works only as long as the
 * app's first JavaScript runtime. After a restart for an update, the position was no longer reported. Expo 58 does this
 * itself.
 */
module.exports = config =>
  withStartCode(config, 'expo.modules.taskManager.TaskManagerPackage().getTaskServiceImpl(this)')
