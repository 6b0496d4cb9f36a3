import {act, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {Provider} from 'react-redux'

import type {AuthUser} from '@/api-types/people'
import type {FlagClient} from '@/platform/flags.types'
import root, {resetAppState} from '@/store'
import {authSetUser} from '@/store/auth'

import {LaunchDarklyProvider, useFlagsAtOpening, useLaunchDarklyContext} from './LaunchDarklyProvider'

const {store} = root
const mockNetwork = {type: 'wifi'}
jest.mock('@/platform/networkState', () => ({networkState: {useNetworkState: () => mockNetwork}}))

const namesOf = (flags = {}) =>
  Object.entries(flags)
    .filter(([, isOn]) => isOn)
    .map(([name]) => name)
    .join(' ')

const FlagsThatAreOn = () => <Text testID="on">{namesOf(useLaunchDarklyContext().flags)}</Text>
const Form = () => <Text testID="form">{namesOf(useFlagsAtOpening())}</Text>

/** Makes a client whose `configure` waits until the test answers it. */
function createClient() {
  const answers: {key: string; succeed(flags: object): Promise<void>; fail(): Promise<void>}[] = []
  let flags = {}
  const client: FlagClient = {
    close: async () => {},
    configure: (_, context) =>
      new Promise<boolean>((resolve, reject) =>
        answers.push({
          key: context.key,
          succeed: answer => act(async () => void ((flags = answer), resolve(true))),
          fail: () => act(async () => reject(new Error('No signal'))),
        }),
      ),
    allFlags: async () => flags,
  }
  return {client, answers}
}

const signIn = (user_id: number) =>
  act(async () => void store.dispatch(authSetUser({user_id, first_name: 'Ann'} as AuthUser)))
const signOut = () => act(async () => void store.dispatch(resetAppState()))
const expectOn = (names: string) => expect(screen.getByTestId('on')).toHaveTextContent(names)

const draw = (client: FlagClient, isFormOpen = false) => (
  <Provider store={store}>
    <LaunchDarklyProvider client={client}>
      <FlagsThatAreOn />
      {isFormOpen && <Form />}
    </LaunchDarklyProvider>
  </Provider>
)

it('loads the flags once per sign-in, and never shows the flags of another user', async () => {
  const {client, answers} = createClient()
  render(draw(client))
  expectOn('')
  expect(answers).toHaveLength(0)

  await signIn(42)
  await signIn(42) // a newer record of user 42
  await answers[0].succeed({EnableNewRouter: true, 'a-later-flag': true})
  expect(answers.map(({key}) => key)).toEqual(['42'])
  expectOn('EnableNewRouter a-later-flag')

  await signOut()
  expectOn('')
  await signIn(42)
  await answers[1].fail()
  expectOn('EnableNewRouter a-later-flag')

  await signIn(43)
  expectOn('')
  await signIn(44)
  await answers[3].succeed({AmbrelEditAssetV2: true})
  await answers[2].succeed({EnableNewRouter: true})
  expectOn('AmbrelEditAssetV2')
  await signOut()
})

it('loads the flags again after a failure when the network is back', async () => {
  const {client, answers} = createClient()
  const {rerender} = render(draw(client))
  const loseNetwork = () =>
    ['none', 'wifi'].forEach(type => {
      mockNetwork.type = type
      rerender(draw(client))
    })
  await signIn(42)
  await answers[0].fail()
  loseNetwork()
  await answers[1].succeed({EnableNewRouter: true})
  expectOn('EnableNewRouter')
  loseNetwork()
  expect(answers).toHaveLength(2)
  await signOut()
})

it('does not change an open form when new flags arrive', async () => {
  const {client, answers} = createClient()
  const {rerender} = render(draw(client, true))
  await signIn(42)
  await answers[0].succeed({AmbrelEditAssetV2: true})
  expectOn('AmbrelEditAssetV2')
  expect(screen.getByTestId('form')).toHaveTextContent('')

  rerender(draw(client))
  rerender(draw(client, true))
  expect(screen.getByTestId('form')).toHaveTextContent('AmbrelEditAssetV2')
})
