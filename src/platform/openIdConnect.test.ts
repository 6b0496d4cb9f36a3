import {createHash} from 'node:crypto'

import {createOpenIdClient, userCancelled} from './openIdConnect'

jest.mock('expo-crypto', () => {
  const {createHash, randomBytes} = jest.requireActual('node:crypto')
  return {
    CryptoDigestAlgorithm: {SHA256: 'SHA-256'},
    CryptoEncoding: {BASE64: 'base64'},
    getRandomBytes: (count: number) => new Uint8Array(randomBytes(count)),
    digestStringAsync: async (_: string, text: string) => createHash('sha256').update(text).digest('base64'),
  }
})

const redirectUri = 'com.corvane.ambrel://signed-in'
const fetchMock = jest.fn()
const close = jest.fn()
/** The address that was opened on the provider's page, and the answer of the provider. */
let asked: URL
let answer: (state: string) => Record<string, string>

const client = createOpenIdClient({
  redirectUri,
  open: () => ({
    async load(url) {
      asked = new URL(url)
      return `${redirectUri}?${new URLSearchParams(answer(asked.searchParams.get('state')!))}`
    },
    close,
  }),
})('http://127.0.0.1:4000/identity/', 'client-1')

const request = {audience: 'https://api', scope: 'openid', prompt: 'login'}
const respond = (status: number, body: unknown) =>
  fetchMock.mockResolvedValue({
    ok: status < 400,
    status,
    json: async () => JSON.parse(body as string),
  })
const sentFields = () => Object.fromEntries(new URLSearchParams(fetchMock.mock.lastCall[1].body))
const challengeFor = (verifier: string) => createHash('sha256').update(verifier).digest('base64url')

beforeEach(() => {
  jest.resetAllMocks()
  globalThis.fetch = fetchMock
  answer = state => ({code: 'code-1', state})
  respond(200, '{"access_token":"a","id_token":"i","refresh_token":"r","expires_in":60}')
})

it('exchanges the sign-in code and its verifier for tokens', async () => {
  await expect(client.authorize(request)).resolves.toEqual({
    accessToken: 'a',
    idToken: 'i',
    refreshToken: 'r',
    expires_in: 60,
  })
  expect(asked.href).toMatch(/^http:\/\/127\.0\.0\.1:4000\/identity\/authorize\?/)
  const {code_verifier, ...fields} = sentFields()
  expect(fields).toEqual({
    grant_type: 'authorization_code',
    client_id: 'client-1',
    code: 'code-1',
    redirect_uri: redirectUri,
  })
  expect(challengeFor(code_verifier)).toBe(asked.searchParams.get('code_challenge'))
  expect(close).toHaveBeenCalled()
})

async function leavePage(parameters?: Record<string, string>) {
  answer = () => {
    throw userCancelled()
  }
  await expect(client.authorize({...request, parameters})).rejects.toThrow('closed')
  const {state, code_challenge} = Object.fromEntries(asked.searchParams)
  answer = () => ({code: 'code-1', state})
  return code_challenge
}

it('signs in with the page of the last sign-in if the phone shows that one again', async () => {
  const challenge = await leavePage()
  await client.authorize(request)
  expect(challengeFor(sentFields().code_verifier)).toBe(challenge)
})

it('does not sign in with the page of a link that is for another user', async () => {
  await leavePage({mimicPayload: 'anna'})
  await expect(client.authorize(request)).rejects.toMatchObject({error: 'invalid_state'})
})

it('lets a sign-in link add parameters, but not replace those of the app', async () => {
  const evil = {
    ...{client_id: 'x', redirect_uri: 'x', scope: 'x', audience: 'x', state: 'x', code_challenge: 'x'},
    ...{code_challenge_method: 'plain', response_type: 'token', request_uri: 'x'},
  }
  await client.authorize({...request, parameters: {...evil, mimicPayload: 'anna'}})
  const {state, code_challenge, ...sent} = Object.fromEntries(asked.searchParams)
  expect(sent).toEqual({
    ...{client_id: 'client-1', redirect_uri: redirectUri, scope: 'openid', audience: 'https://api'},
    ...{code_challenge_method: 'S256', response_type: 'code', prompt: 'login', mimicPayload: 'anna'},
  })
  expect([state, code_challenge]).not.toContain('x')

  await client.refresh('r', {...evil, refresh_token: 'x', mimicPayload: 'anna'})
  expect(sentFields()).toEqual({
    ...{client_id: 'client-1', grant_type: 'refresh_token', refresh_token: 'r', mimicPayload: 'anna'},
  })
})

it.each([
  ['an answer with the wrong state', () => ({code: 'code-1', state: 'other'}), {error: 'invalid_state'}],
  [
    'a refusal',
    (state: string) => ({state, error: 'access_denied', error_description: 'Blocked'}),
    {error: 'access_denied', error_description: 'Blocked'},
  ],
  [
    'a press on "Cancel"',
    (state: string) => ({
      ...{state, error: 'access_denied'},
      error_description: 'User did not authorize the request',
    }),
    {error: 'a0.session.user_cancelled'},
  ],
])('does not request tokens after %s', async (_, given, error) => {
  answer = given
  await expect(client.authorize(request)).rejects.toMatchObject(error)
  expect(fetchMock).not.toHaveBeenCalled()
  expect(close).toHaveBeenCalled()
})

it.each([
  [
    'a refusal',
    403,
    '{"error":"invalid_grant"}',
    {error: 'invalid_grant', error_description: 'invalid_grant'},
  ],
  ['a busy provider', 429, '{"error":"too_many_requests","error_description":"Slow down"}', {status: 429}],
  ['a broken provider', 503, '{"error":"temporarily_unavailable"}', {status: 503}],
  ['an HTML page', 200, '<html>', {status: 200}],
])('distinguishes a refused token renewal from a temporary error: %s', async (_, status, body, error) => {
  respond(status, body)
  const failure = await client.refresh('r').catch(thrown => thrown)
  expect(failure).toMatchObject(error)
  expect('error' in failure).toBe('error' in error)
})

it('aborts a token renewal if the answer stops halfway', async () => {
  jest.useFakeTimers()
  fetchMock.mockResolvedValueOnce({ok: true, status: 200, json: () => new Promise(() => {})})

  const renewal = expect(client.refresh('r')).rejects.not.toHaveProperty('error')
  await jest.advanceTimersByTimeAsync(30_000)
  await renewal
  expect(fetchMock.mock.lastCall[1].signal.aborted).toBe(true)

  await client.refresh('r')
  await jest.advanceTimersByTimeAsync(30_000)
  expect(fetchMock.mock.lastCall[1].signal.aborted).toBe(false)
  jest.useRealTimers()
})
