import {expectSuccess, send} from './send'

const NONE = Symbol('no confirmation')

it.each([
  [201, '{"entry_id":7}', 'application/json', {entry_id: 7}],
  [200, '{"entry_id":7}', 'text/html', {entry_id: 7}],
  [200, 'Recorded', 'text/html', 'Recorded'],
  [204, '', 'application/json', null],
  [200, '', 'application/json', undefined],
  [200, '{"entry_id":7,"notes":"Chang', 'application/json', NONE],
])('reads the answer to a change unless it is cut off (%i %j %s)', async (status, body, type, expected) => {
  globalThis.fetch = async () => new Response(body || null, {status, headers: {'content-type': type}})
  const sending = send('/', {method: 'POST', headers: {}}, undefined)
  expect(await expectSuccess(sending).catch(() => NONE)).toEqual(expected)
})
