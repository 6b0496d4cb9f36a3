const {testEnvironment} = require('jest-expo/jest-preset')
const {setFlagsFromString} = require('v8')
const {runInNewContext} = require('vm')

setFlagsFromString('--expose-gc')
const collectGarbage = runInNewContext('gc')

/**
 * Frees the memory of each test file as soon as it ends. At the end, Jest gives its workers half a second to exit, and
 * otherwise warns that tests left something open. A worker whose memory is still full needs longer than that.
 */
module.exports = class extends require(testEnvironment) {
  async teardown() {
    await super.teardown()
    collectGarbage()
  }
}

// Exits at once, without cleaning up the remaining memory. This hides no mistake: if a test has left something open,
// Node doesn't emit this event.
process.once('beforeExit', () => process.exit())
