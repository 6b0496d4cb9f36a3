import {logService} from '@/platform/logService'

import {logError} from './logError'

const failure = Object.assign(new Error('out of fuel'), {name: 'FuelError'})

it.each([
  ['a failure without the field "error"', 'Analytics', failure, undefined, 'Analytics'],
  ['a wrapped failure', 'Analytics', {error: failure}, 'out of fuel', 'FuelError'],
  ['an empty type', 'Analytics', {error: {message: 'm', type: '', name: 'n'}}, 'm', ''],
  [
    'a message of the context alone',
    'Analytics',
    {context: {message: 'from context'}},
    'from context',
    'Analytics',
  ],
  ['nothing at all', undefined, undefined, undefined, 'GeneralError'],
])('logs %s', (_, title, details, errorMessage, errorType) => {
  jest.spyOn(console, 'warn').mockImplementation()
  const error = jest.spyOn(logService, 'error')
  logError(title, details)
  expect(error).toHaveBeenLastCalledWith('error', {errorMessage, errorType})
})
