import {SessionRefusedError} from '@/identity/errors'

import {explain} from './ApiError'
import {fetchAndValidate, safeGuardString} from './fetchAndValidate'

const JSON_TYPE = {'content-type': 'application/json'}
const auth = {apiJWT: '', apiToken: 'token'}

function serverAnswers(status: number, body: string, headers: Record<string, string> = JSON_TYPE) {
  globalThis.fetch = jest.fn().mockResolvedValue(new Response(body || null, {status, headers}))
  return fetchAndValidate('/path', auth)
}

it.each([
  ['{"id":1}', JSON_TYPE, {id: 1}],
  ['<p>done</p>', {'content-type': 'text/html; charset=utf-8'}, '<p>done</p>'],
  ['', JSON_TYPE, undefined],
])('returns the body of a successful answer: %s', async (body, headers, content) => {
  await expect(serverAnswers(200, body, headers)).resolves.toEqual(content)
})

it.each([
  [409, '"Locked"', 'Locked'],
  [400, '{"message":"Too late"}', 'Too late'],
  [422, '{"reason":5}', '{"reason":5}'],
  [502, '<html>', 'The server answered with status 502.'],
])('throws the error message of the server after a %i: %s', async (status, body, message) => {
  await expect(serverAnswers(status, body)).rejects.toMatchObject({name: 'ApiError', status, message})
})

it.each([
  [400, '{"message":"Too late"}', 'Too late'],
  [413, 'The photo is too large', 'The photo is too large'],
  [400, '{"message":{"hours":1}}', 'Not saved.'],
  [404, ' <!DOCTYPE html><p>Not here', 'Not saved.'],
  [429, '{"message":"Rate limit exceeded"}', 'Not saved. Please try again.'],
  [500, '{"message":"KeyError: id"}', 'Not saved. Please try again.'],
])(
  'explains a refusal to the user, and suggests a retry after other errors (%i %s)',
  async (status, body, text) => {
    expect(explain(await serverAnswers(status, body).catch(error => error), 'Not saved.')).toBe(text)
  },
)

it('asks the user to sign in again if the session was refused', () => {
  const text = explain(SessionRefusedError.fromUnknown('invalid_grant'), 'Not saved.')
  expect(text).toBe('Your sign-in has ended. Please log out and sign in again.')
})

it.each([
  ['', ''],
  ['  oil < 30 psi & rising > 20 \n', 'oil < 30 psi & rising > 20'],
  ['oil <30 psi, temp >200', 'oil <30 psi, temp >200'],
  ['<30 x="<script>alert(1)</script>">', '<30 x="&lt;script&gt;alert(1)&lt;/script&gt;"&gt;'],
  ['<b>leak</b>', '<b>leak</b>'],
  ['<script>alert(1)</script>', '&lt;script&gt;alert(1)&lt;/script&gt;'],
  ['<img src=x onerror=alert(1)', '<img src>'],
  ['<script src=x', '&lt;script src=x'],
])('keeps plain text and makes dangerous HTML harmless: %s', (typed, sent) => {
  expect(safeGuardString(typed)).toBe(sent)
})
