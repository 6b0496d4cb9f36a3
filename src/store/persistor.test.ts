import AsyncStorage from '@react-native-async-storage/async-storage'

import {mockLoggedInUser as dana} from '@/api-types/examples'

import {authSetJWT, authSetToken, authSetUser, authSetUserId} from './auth'
import {createAppStore} from './createAppStore'
import {resetAppState} from './rootReducer'

type App = ReturnType<typeof createAppStore>

const ike = {...dana, user_id: 5133, first_name: 'Ike'}

const signIn =
  (user: typeof dana) =>
  ({store}: App) => {
    store.dispatch(authSetToken('secret'))
    store.dispatch(authSetJWT('secret'))
    store.dispatch(authSetUser(user))
    store.dispatch(authSetUserId(user.user_id))
  }
const signOut = ({store}: App) => void store.dispatch(resetAppState())

/** Runs the app once. `early` runs before the device has answered, `late` runs afterwards. */
async function run(early: ((app: App) => void)[] = [], late: ((app: App) => void)[] = []) {
  const app = createAppStore()
  early.forEach(step => step(app))
  await app.persistor.settled()
  late.forEach(step => step(app))
  await app.persistor.settled()
  return app.store.getState().auth
}

const onDevice = () => AsyncStorage.getItem('root')

beforeEach(() => AsyncStorage.clear())

it('remembers the signed-in user after a restart, but no token', async () => {
  await run([], [signIn(dana)])
  expect(await onDevice()).not.toContain('secret')
  expect(await run()).toMatchObject({user: dana, userId: dana.user_id, apiToken: '', apiJWT: ''})
})

it.each([
  ['after a sign-out', [], [signOut], {}],
  ['who signs out before the stored data is loaded', [signOut], [], {}],
  ['after the next user has signed in', [], [signOut, signIn(ike)], ike],
  ['if the next user signs in before the stored data is loaded', [signIn(ike)], [], ike],
])('forgets a user %s', async (_, early, late, user) => {
  await run([], [signIn(dana)])
  expect((await run(early, late)).user).toEqual(user)
  expect((await run()).user).toEqual(user)
})

it('restores only the user from the data of an older version', async () => {
  const stored = {
    user: dana,
    apiToken: 'old',
    apiUrl: 'https://old.example.com',
    cdnUrl: 'https://old.example.com',
  }
  await AsyncStorage.setItem('root', JSON.stringify({auth: stored}))
  expect(await run()).toEqual({...createAppStore().store.getState().auth, user: dana})
})

it('ignores damaged stored data, and keeps stored data that the device cannot read yet', async () => {
  jest.spyOn(console, 'warn').mockImplementation()
  await AsyncStorage.setItem('root', '{"auth":')
  expect((await run()).user).toEqual({})

  await run([], [signIn(dana)])
  jest.mocked(AsyncStorage.getItem).mockRejectedValueOnce(new Error('locked'))
  expect((await run()).user).toEqual({})
  expect((await run()).user).toEqual(dana)
})
