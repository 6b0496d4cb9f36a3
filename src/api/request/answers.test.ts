import {readConfirmation} from './answers'

const NONE = Symbol('no confirmation')

it.each([
  [201, '{"entry_id":7}', 'application/json', {entry_id: 7}],
  [200, '{"entry_id":7}', 'text/html', {entry_id: 7}],
  [200, 'Recorded', 'text/html', 'Recorded'],
  [204, '', 'application/json', undefined],
  [200, '', 'application/json', NONE],
  [200, '{"entry_id":7,"notes":"Chang', 'application/json', NONE],
])('reads whether a change has happened from a %i with %j as %s', async (status, body, type, expected) => {
  const response = new Response(body || null, {status, headers: {'content-type': type}})
  expect(await readConfirmation(response).catch(() => NONE)).toEqual(expected)
})
