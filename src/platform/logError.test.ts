import {logService} from '@/platform/logService'

import {logError} from './logError'

const failure = Object.assign(new Error('out of fuel'), {name: 'FuelError'})

it.each([
  ['only the title of an error that is not wrapped', 'Analytics', failure, undefined, 'Analytics'],
  ['the message and name of a wrapped error', 'Analytics', {error: failure}, 'out of fuel', 'FuelError'],
  ['an empty type instead of the name', 'Analytics', {error: {message: 'm', type: '', name: 'n'}}, 'm', ''],
  [
    'the message of the context if there is no error',
    'Analytics',
    {context: {message: 'from context'}},
    'from context',
    'Analytics',
  ],
  ['a general error if there are no details', undefined, undefined, undefined, 'GeneralError'],
])('logs %s', (_, title, details, errorMessage, errorType) => {
  jest.spyOn(console, 'warn').mockImplementation()
  const error = jest.spyOn(logService, 'error')
  logError(title, details)
  expect(error).toHaveBeenLastCalledWith('error', {errorMessage, errorType})
})
