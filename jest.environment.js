const {testEnvironment} = require('jest-expo/jest-preset')
const {setFlagsFromString} = require('v8')
const {runInNewContext} = require('vm')

setFlagsFromString('--expose-gc')
const collectGarbage = runInNewContext('gc')

/**
 * Jest gives its workers half a second to end, and else speaks of tests that left something open. A worker that still holds
 * what its tests have used takes longer to give that back.
 */
module.exports = class extends require(testEnvironment) {
  async teardown() {
    await super.teardown()
    collectGarbage()
  }
}

// Nor needs it to tidy up what is left. This event doesn't come as long as anything is open.
process.once('beforeExit', () => process.exit())
