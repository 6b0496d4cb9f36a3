import {act, renderHook} from '@testing-library/react-native'

import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {clearPendingChanges, trackChange} from '@/api/request/pendingChanges'
import {shownToast} from '@/api/thunks/fakeServer'
import {useAuth} from '@/identity/useAuth'
import {dialogs} from '@/platform/dialogs'
import root from '@/store'
import {dismissToast} from '@/store/toast'

import {useLogout} from './useLogout'

jest.mock('@/identity/useAuth')

const after = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))
const [STAY, LEAVE] = [0, 1]

type Case = {savedAfter?: number; failsAfter?: number; choice?: number}

it.each<[string, Case, string[]]>([
  ['logs out after a running change is saved', {savedAfter: 500}, ['logout']],
  ['does not log out if a running change fails', {failsAfter: 500}, [`error: ${CHANGE_FAILED}`]],
  ['logs out during a long save if the user agrees', {savedAfter: 5000, choice: LEAVE}, ['asked', 'logout']],
  ['does not log out during a long save if the user declines', {savedAfter: 5000, choice: STAY}, ['asked']],
])('%s', async (_, {savedAfter, failsAfter, choice}, expected) => {
  jest.useFakeTimers()
  clearPendingChanges()
  root.store.dispatch(dismissToast())
  const events: unknown[] = []
  jest.mocked(useAuth).mockReturnValue({logout: () => events.push('logout')} as never)
  // Phones can't close the question when the change has ended. The user's answer counts nevertheless.
  jest.spyOn(dialogs, 'ask').mockImplementation(async () => {
    events.push('asked')
    await after(10_000)
    return choice!
  })
  const {result} = renderHook(useLogout)

  const change = after(savedAfter ?? failsAfter!)
  void trackChange(failsAfter ? change.then(() => Promise.reject(new Error('refused'))) : change)
  void result.current()
  await act(() => jest.advanceTimersByTimeAsync(20_000))
  expect([...events, shownToast()].filter(Boolean)).toEqual(expected)
})
