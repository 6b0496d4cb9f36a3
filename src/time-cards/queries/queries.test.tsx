import {QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import root from '@/store'
import {authSetUserId} from '@/store/auth'

import {timeCardsQueryClient} from '../queryClient'
import {signIn, startFakeServer} from '../testing'
import {useUserActiveEntry} from './activeEntry'
import {useCreateEvent} from './clockEvents'
import {useMutateCreateUserEntryRevision} from './entryRevisions'
import {useUserEntries} from './userEntries'
import {invalidateUserStatus, useUserStatus} from './userStatus'
import {fetchCompanyPreferences, fetchWorkCodes, readUser} from './work'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))

const wrapper = ({children}: PropsWithChildren) => (
  <Provider store={root.store}>
    <QueryClientProvider client={timeCardsQueryClient}>{children}</QueryClientProvider>
  </Provider>
)

afterEach(() => timeCardsQueryClient.clear())

const PATH = '/time-tracking/users/7'
const entry = (entry_id: string, event_type: string) => ({
  entry_id,
  event_type,
  start_date: `2026-12-17T0${entry_id}:00:00Z`,
})

function useTimeCard() {
  const {data: status} = useUserStatus()
  return {
    status,
    active: useUserActiveEntry().data,
    entries: useUserEntries({startDate: '2026-12-17'}).data,
    event: useCreateEvent(),
    revision: useMutateCreateUserEntryRevision(),
  }
}

async function start(state: string, events = 201) {
  signIn(7)
  root.store.dispatch(authSetUserId(7))
  const requests = startFakeServer({
    [`GET ${PATH}/status`]: () => ({body: {time_tracking_state: state, status_date: 'long ago'}}),
    [`GET ${PATH}/entries`]: () => ({body: [entry('1', 'BREAK'), entry('2', 'ON'), entry('3', 'OFF')]}),
    [`POST ${PATH}/events`]: () => ({status: events}),
  })
  const {result} = renderHook(useTimeCard, {wrapper})
  await waitFor(() => expect([result.current.status, result.current.entries]).not.toContain(undefined))
  await act(async () => {})
  requests.length = 0
  return {card: () => result.current, requests}
}

const clockEvent = {
  eventRequest: {event_date: 'now', event_type_id: 1, source_application_id: 3, branch_id: 4, notes: 'Crane'},
  activeEntryAppends: {branch: {id: 4, name: 'Dallas'}, workCodes: []},
}

it.each([
  ['ON', '2'],
  ['BREAK', '2'],
  ['OFF', undefined],
  ['NONE', undefined],
])('finds the active entry for the clock status %s', async (state, id) => {
  const {card} = await start(state)
  await waitFor(() => expect(card().active?.entry_id).toBe(id))
})

it('updates the clock after the server has accepted a clock event', async () => {
  const {card, requests} = await start('OFF')
  act(() => card().event.mutate(clockEvent))
  await waitFor(() => expect(card().status?.time_tracking_state).toBe('ON'))

  expect(card().active).toEqual({
    ...clockEvent.eventRequest,
    event_type: 'ON',
    branch: {id: 4, name: 'Dallas'},
    work_codes: [],
  })
  expect(requests.map(({name}) => name)).toEqual([
    `POST ${PATH}/events`,
    `GET ${PATH}/entries?start_date=2026-12-17`,
  ])
  expect(requests[0].body).toEqual(clockEvent.eventRequest)

  act(() => card().event.mutate({eventRequest: {...clockEvent.eventRequest, event_type_id: 2}}))
  await waitFor(() => expect(card().status?.time_tracking_state).toBe('OFF'))
  expect(card().active).toBeNull()
})

it('ignores a late clock status that was requested before the latest clock event', async () => {
  const {card} = await start('OFF')
  let answerLate = (_: {body: object}) => {}
  startFakeServer({
    [`GET ${PATH}/status`]: () => new Promise(resolve => (answerLate = resolve)),
    [`POST ${PATH}/events`]: () => ({status: 201}),
  })
  await act(async () => void invalidateUserStatus())
  act(() => card().event.mutate(clockEvent))
  await waitFor(() => expect(card().status?.time_tracking_state).toBe('ON'))
  await act(async () => answerLate({body: {time_tracking_state: 'OFF', status_date: 'long ago'}}))
  await act(async () => answerLate({body: {time_tracking_state: 'ON'}})) // answers the request that follows
  expect(card().status?.time_tracking_state).toBe('ON')
})

it('does not change the clock and does not retry if the server refuses a clock event', async () => {
  const {card, requests} = await start('OFF', 409)
  act(() => card().event.mutate(clockEvent))
  await waitFor(() => expect(card().event.isError).toBe(true))
  expect(card().status?.time_tracking_state).toBe('OFF')
  expect(card().active).toBeNull()
  expect(requests.filter(({name}) => name.startsWith('POST'))).toHaveLength(1)
})

it.each([
  [null, {}],
  [{preferences: null}, {}],
  [
    {companyPreferences: {joined_codes: true}, preferences: {start_of_work_week: 'MONDAY'}},
    {joined_codes: true, start_of_work_week: 'MONDAY'},
  ],
])('reads the company preferences from %j', async (body, preferences) => {
  signIn(7)
  startFakeServer({'GET /time-tracking/organizations/3/preferences': () => ({body})})
  expect(await fetchCompanyPreferences()).toEqual(preferences)
})

it('returns an empty list for a company without work codes', async () => {
  signIn(7)
  startFakeServer({'GET /time-tracking/organizations/3/work-codes': () => ({body: null})})
  expect(await fetchWorkCodes()).toEqual([])
})

it.each([
  ['continues without it', 7, 1],
  ['of a previous user is dropped', 8, 0],
])('if the branch of the user loads too slowly, a change %s', async (_, nextUserId, times) => {
  jest.useFakeTimers()
  signIn(7)
  startFakeServer({'GET /companies/3/users/7': () => new Promise(() => {})})
  const getUserId = jest.spyOn(KernelAuthentication, 'getUserId').mockReturnValue(7)
  const goOn = jest.fn()
  void readUser().then(goOn)
  getUserId.mockReturnValue(nextUserId)
  await jest.advanceTimersByTimeAsync(60_000)
  expect(goOn).toHaveBeenCalledTimes(times)
  jest.useRealTimers()
  getUserId.mockRestore()
})
