import {errorFromUnknown} from './errors'
import {tryExtractIdentity} from './extractIdentity'
import {isMimicLink, tryToExtractMimicPayload} from './mimicLinks'
import {API_URL, makeToken} from './testing/device'

// This address has a path, but the names of the claims must contain only its origin.
jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test/v1'}}))

const claims = {user_id: '7', company_id: 12.7, security_level_id: '1abc', user_name: '', user_email: 'a@b.c'}
const token = (own: object) =>
  makeToken(Object.fromEntries(Object.entries(own).map(([name, value]) => [`${API_URL}/cv_${name}`, value])))

it('reads the user from both tokens, and prefers the id token', async () => {
  const idToken = token({
    user_email: 'other@b.c',
    company_id: null,
    company_name: 'Corvane',
    read_only: false,
  })
  expect(await tryExtractIdentity(token(claims), idToken)).toEqual({
    userId: 7,
    companyId: 12,
    securityLevelId: 1,
    fullName: '',
    email: 'other@b.c',
    companyName: 'Corvane',
    readOnly: false,
  })
})

it.each([
  [token({...claims, user_id: 0}), 'Malformed identity - missing fields: ["userId"]'],
  [token({user_id: 'abc'}), /fields: \["email","fullName","userId","companyId","securityLevelId"\]$/],
  ['nonsense', /^Failed to decode accessToken - .*missing part #2/],
  [makeToken({}), 'Failed to decode accessToken - invalid or malformed payload'],
])('rejects an access token with missing or unreadable data: %s', async (accessToken, message) => {
  await expect(tryExtractIdentity(accessToken, makeToken({iss: 'anybody'}))).rejects.toThrow(message)
})

it.each([
  ['ambrel://mimicLink?mimicPayload=a%2Fb', true, 'a/b'],
  ['https://mimicLink?mimicPayload=', true, undefined],
  ['ambrel://mimicLink?mimicPayload=a&mimicPayload=b', true, undefined],
  ['ambrel://mimicLink/?mimicPayload=a', false, 'a'],
  ['ambrel://mimicLink?other=1', false, undefined],
  ['ambrel://mimicLink', false, undefined],
  ['', false, undefined],
])('reads the mimicry payload of a link, if it has one: "%s"', (url, isOne, payload) => {
  expect(isMimicLink(url)).toBe(isOne)
  const {mimicPayload, error} = tryToExtractMimicPayload(url)
  expect(mimicPayload).toBe(payload)
  // The message is logged. It must not contain the payload, because anybody can sign in with it.
  if (error) expect(error.message).toBe(`The provided mimic link is invalid: ${url.split('?')[0]}`)
})

const circular: {self?: object} = {}
circular.self = circular

it.each([
  ['out of fuel', 'out of fuel'],
  [{code: 7}, 'Unknown error: {"code":7}'],
  [circular, 'Unknown error: {}'],
])('converts the thrown value %p to an error', (thrown, message) => {
  expect(errorFromUnknown(thrown).message).toBe(message)
})
