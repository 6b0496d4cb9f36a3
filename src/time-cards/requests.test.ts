import {BuildConfig} from '@/config/BuildConfig'
import {setTokenSource} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import {getApiUrl, own, parseJWT, request} from './requests'
import {signIn, startFakeServer, tokenOf} from './testing'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))

const ENTRIES = 'GET /time-tracking/users/7/entries'

beforeEach(() => {
  signIn(7)
  Object.assign(KernelAuthentication, {isUserAuthenticated: () => true})
})

it('renews an expired token and sends the clock event again', async () => {
  const [old, fresh] = [tokenOf(7, 1), tokenOf(7, 2)]
  let valid = old
  setTokenSource(async () => valid)
  const requests = startFakeServer({
    'POST /time-tracking/users/7/events': ({token}) => {
      valid = fresh
      return {status: token === fresh ? 201 : 401}
    },
  })
  await request.post(own('/events'), {event_type_id: 2})
  expect(requests.map(({token}) => token)).toEqual([old, fresh])
})

it('makes HTML in loaded and sent texts harmless, and changes nothing else', async () => {
  const sent = {notes: 'Hose <script>x</script>', hours: 4.5, job: null}
  const safe = {notes: 'Hose &lt;script&gt;x&lt;/script&gt;', hours: 4.5, job: null}
  const plain = {notes: '5 < 6 "bar"', codes: [{name: '<a href="#" onclick="x()">1010</a>'}]}
  const requests = startFakeServer({[ENTRIES]: () => ({body: [sent, plain]})})

  expect(await request.get(own('/entries'))).toEqual([
    safe,
    {...plain, codes: [{name: '<a href="#">1010</a>'}]},
  ])
  await request.patch(own('/revisions'), sent)
  expect(requests[1].body).toEqual(safe)
})

it('leaves undefined values out of the query', async () => {
  const requests = startFakeServer()
  await request.get(own('/entries'), {start_date: '2026-12-17', end_date: undefined, event_type_ids: [1, 2]})
  expect(requests[0].name).toBe(`${ENTRIES}?start_date=2026-12-17&event_type_ids=1&event_type_ids=2`)
})

it('fails with the status and the message of the server', async () => {
  startFakeServer({[ENTRIES]: () => ({status: 404, body: {message: 'No such user'}})})
  await expect(request.get(own('/entries'))).rejects.toMatchObject({status: 404, reason: 'No such user'})
})

it('sends nothing while signed out or without an API URL', async () => {
  const requests = startFakeServer()
  signIn()
  await expect(request.get(own('/status'))).rejects.toThrow('Nobody is signed in')
  expect(() => parseJWT('no token')).toThrow()

  signIn(7)
  Object.assign(BuildConfig, {apiUrl: undefined})
  await expect(request.get(own('/status'))).rejects.toThrow('API_URL')
  expect(getApiUrl).toThrow()
  expect(requests).toEqual([])
})
