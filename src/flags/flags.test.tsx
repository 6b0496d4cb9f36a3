import {act, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {Provider} from 'react-redux'

import type {AuthUser} from '@/api-types/people'
import type {FlagClient} from '@/platform/flags.types'
import root, {resetAppState} from '@/store'
import {authSetUser} from '@/store/auth'

import {LaunchDarklyProvider, useLaunchDarklyContext} from './LaunchDarklyProvider'

const {store} = root

function FlagsThatAreOn() {
  const {flags = {}} = useLaunchDarklyContext()
  const names = Object.entries(flags).filter(([, isOn]) => isOn)
  return <Text testID="on">{names.map(([name]) => name).join(' ')}</Text>
}

/** Each configuration waits until the test answers it. */
function createClient() {
  const answers: {key: string; succeed(flags: object): Promise<void>; fail(): Promise<void>}[] = []
  let flags = {}
  const client: FlagClient = {
    close: async () => {},
    configure: (_, context) =>
      new Promise((resolve, reject) =>
        answers.push({
          key: context.key,
          succeed: answer => act(async () => void ((flags = answer), resolve())),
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

it('shows each user their own flags', async () => {
  const {client, answers} = createClient()
  await render(
    <Provider store={store}>
      <LaunchDarklyProvider client={client}>
        <FlagsThatAreOn />
      </LaunchDarklyProvider>
    </Provider>,
  )
  expectOn('')
  expect(answers).toHaveLength(0)

  await signIn(42)
  await answers[0].succeed({EnableNewRouter: true, 'a-later-flag': true})
  expect(answers[0].key).toBe('42')
  expectOn('EnableNewRouter a-later-flag')

  await signIn(42) // the same user's record, changed
  expectOn('EnableNewRouter a-later-flag')
  await answers[1].fail()
  expectOn('')

  await signIn(43)
  await signIn(44)
  await answers[3].succeed({AmbrelEditAssetV2: true})
  await answers[2].succeed({EnableNewRouter: true})
  expectOn('AmbrelEditAssetV2')

  await signOut()
  expectOn('')
})
