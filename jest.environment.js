const {testEnvironment} = require('jest-expo/jest-preset')

// A worker that clears all its memory before it ends takes longer than the half second that Jest gives it, and Jest then
// speaks of tests that left something open. If they did, this event doesn't come.
process.once('beforeExit', () => process.exit())

module.exports = require(testEnvironment)
