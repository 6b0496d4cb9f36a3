import {messaging} from '@/platform/messaging'
import root, {resetAppState} from '@/store'

import {openImprovementSurvey, openSupportChat} from './openMessaging'

it.each([
  [
    'displayMessageComposer',
    openSupportChat,
    'Customer support could not be opened. Please try again later.',
  ],
  ['displaySurvey', openImprovementSurvey, 'The survey could not be opened. Please try again later.'],
] as const)('shows an error if %s fails', async (operation, open, text) => {
  jest.spyOn(console, 'warn').mockImplementation()
  root.store.dispatch(resetAppState())
  jest.spyOn(messaging, operation).mockRejectedValue(new Error('No signal'))
  await open()
  expect(root.store.getState().toast).toMatchObject({isVisible: true, message: {text, type: 'error'}})
})
