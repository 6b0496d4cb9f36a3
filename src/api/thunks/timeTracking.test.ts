import type {TimeTrackingJob} from '@/api-types/time'
import {SIGN_IN_ENDED} from '@/identity/errors'
import root, {resetAppState} from '@/store'
import {authSetUserId} from '@/store/auth'
import {setActiveTimeTrackingEntry} from '@/store/timeTracking'

import {SOON_MS} from '../request/withTimeout'
import {filterAndSortJobs} from '../rules/jobSorting'
import {loadClock, NOT_CONFIRMED, showClock} from './clock'
import {shownToast} from './fakeServer'
import {fetchWorkCodes} from './jobsAndWorkCodes'
import {clockOutOfWorkOrderConditionally, createEvent, stopTime} from './stopTime'
import {postEvent, TIME_FAILED} from './timeRequests'
import {clockIn, fetchTimeTrackingStatus, updateTimeRevision} from './timeTracking'

const {dispatch, getState} = root.store
const clock = () => getState().workOrders.timeTrackingStatus
const NO_ANSWER = 0

type Answer = [status: number, body?: unknown]

/** A server with answers by the end of the path. It records the requests, and the bodies that were sent. */
function startServer(answers: Record<string, Answer | Promise<Answer>>) {
  const asked: string[] = []
  const events: object[] = []
  globalThis.fetch = jest.fn(async (url: string, {body}: RequestInit) => {
    const path = url.replace(/^.*\/users\/5/, '')
    asked.push(path)
    if (body) events.push(JSON.parse(body as string))
    const [status, content] = (await answers[path.split('?')[0]]) ?? [200, body && {}]
    if (status === NO_ANSWER) throw new TypeError('offline')
    return new Response(content === undefined ? null : JSON.stringify(content), {status})
  }) as never
  dispatch(resetAppState())
  dispatch(authSetUserId(5))
  return {asked, events}
}

beforeEach(() => jest.useFakeTimers({now: new Date('2026-03-03T01:00:00Z')}))
afterEach(() => jest.useRealTimers())

const older = {entry_id: '1', start_date: '2026-03-01T08:00:00+00:00', work_order_id: 40}
const newer = {
  entry_id: '2',
  start_date: '2026-03-02T08:00:00.000Z',
  work_order_id: 41,
  end_date: '2026-03-02T09:00:00Z',
}

it('loads the newest time entry if the user is not clocked out', async () => {
  const {asked} = startServer({
    '/status': [200, {time_tracking_state: 'BREAK'}],
    '/entries': [200, [older, newer]],
  })
  await dispatch(fetchTimeTrackingStatus())
  expect(asked).toEqual(['/status', '/entries?start_date=2026-03-01'])
  expect(clock()).toMatchObject({activeEntry: newer, fetching: false})
})

it.each([
  ['the user is clocked out', {time_tracking_state: 'OFF'}, 'OFF'],
  ['the server has no clock for the user', undefined, 'NONE'],
])('does not load time entries if %s', async (_, status, time_tracking_state) => {
  const {asked} = startServer({'/status': [200, status]})
  expect(await dispatch(fetchTimeTrackingStatus())).toBe(true)
  expect(asked).toEqual(['/status'])
  expect(clock()).toMatchObject({activeEntry: null, fetching: false, status: {time_tracking_state}})
})

it.each(['/status', '/entries'])(
  'shows an error and keeps the time entry on screen if %s fails',
  async path => {
    startServer({'/status': [200, {time_tracking_state: 'ON'}], [path]: [502]})
    dispatch(showClock('ON', newer))
    expect(await dispatch(fetchTimeTrackingStatus())).toBe(false)
    expect(clock()).toMatchObject({activeEntry: newer, fetching: false})
    expect(shownToast()).toBe('error: There was a problem getting the users time tracking status.')
  },
)

it('reloads the clock if a change was sent during the load, even if its answer got lost', async () => {
  let answer = () => {}
  const answers: Parameters<typeof startServer>[0] = {
    '/status': new Promise(resolve => (answer = () => resolve([200, {time_tracking_state: 'ON'}]))),
    '/events': [NO_ANSWER],
  }
  startServer(answers)
  const loading = dispatch(loadClock())
  await expect(dispatch(postEvent({}))).rejects.toThrow('offline')
  answers['/status'] = [200, {time_tracking_state: 'OFF'}]
  answer()
  await loading
  expect(clock().status).toEqual({time_tracking_state: 'OFF'})
})

const position = {latitude: 1, longitude: 2}

it('clocks in on a work order, and makes HTML in the notes harmless', async () => {
  const {events} = startServer({'/events': [201, {}]})
  const selectedWorkCodes = [{work_code_id: 8, name: 'Repair', custom_id: '8'}]
  await dispatch(
    clockIn({...position, branchId: 3, workOrderId: 12, selectedWorkCodes, notes: ' <script>"</script> '}),
  )
  expect(events).toEqual([
    {
      ...position,
      branch_id: 3,
      work_order_id: 12,
      work_code_ids: [8],
      notes: '&lt;script&gt;"&lt;/script&gt;',
      event_date: '2026-03-03T01:00:00.000Z',
      event_type_id: 1,
      source_application_id: 3,
    },
  ])
  expect(clock()).toMatchObject({
    status: {time_tracking_state: 'ON'},
    saving: false,
    savingError: null,
    activeEntry: {work_order_id: 12},
  })
})

it.each([
  [409, {}, expect.stringContaining('Locked pay period')],
  [400, {message: 'Time must end after it starts.'}, 'Time must end after it starts.'],
  [401, {message: 'jwt expired'}, TIME_FAILED],
  [401, {message: SIGN_IN_ENDED}, SIGN_IN_ENDED],
  [429, {}, TIME_FAILED],
  [500, {}, TIME_FAILED],
  [NO_ANSWER, {}, NOT_CONFIRMED],
])('shows the right reason if time is not saved (%i %j)', async (status, answer, savingError) => {
  startServer({'/events': [status, answer]})
  await dispatch(clockIn({workOrderId: 12}))
  expect(clock()).toMatchObject({saving: false, savingError, activeEntry: null})
})

const job = {job_id: 6, name: 'Site'}

it('removes cleared fields from a time entry, and shows no error if only the reload fails', async () => {
  const {events} = startServer({'/status': [502]})
  const [startTime, endTime] = [new Date('2026-03-02T08:00Z'), new Date('2026-03-02T09:00Z')]
  await dispatch(
    updateTimeRevision({entryId: '7', eventType: 'ON_BREAK', workOrderId: 12, startTime, endTime}),
  )
  expect(events).toEqual([
    {
      entry_id: '7',
      work_order_id: 12,
      job_id: null,
      work_code_ids: null,
      notes: '',
      start_date: '2026-03-02T08:00:00.000Z',
      end_date: '2026-03-02T09:00:00.000Z',
      event_type_id: 3,
      source_application_id: 3,
    },
  ])
  await jest.runAllTimersAsync()
  expect(shownToast()).toBeUndefined()
})

const onWorkOrder = {...newer, job_id: 6, work_codes: []}
const BY_WORK_ORDER: Answer = [200, {preferences: {consuming_product_type: 'WORK_ORDERS'}}]
const working: Record<string, Answer> = {
  '/status': [200, {time_tracking_state: 'ON'}],
  '/entries': [200, [onWorkOrder]],
}

const goingOn = {job_id: 6, work_code_ids: []}

it.each<[string, Answer, string, object]>([
  ['clocks out if the company tracks time by work order', BY_WORK_ORDER, 'ON', {event_type_id: 2}],
  ['stays clocked in if time cards are used', [200, {preferences: {}}], 'ON', {event_type_id: 1, ...goingOn}],
  ['stays clocked in if there are no preferences', [404], 'ON', {event_type_id: 1, ...goingOn}],
  ['stays on break', [404], 'BREAK', {event_type_id: 3, ...goingOn}],
])('stops time on a work order and %s', async (_, preferences, event_type, event) => {
  const entries = [{...onWorkOrder, event_type}]
  const {events} = startServer({...working, '/entries': [200, entries], '/preferences': preferences})
  dispatch(setActiveTimeTrackingEntry(onWorkOrder))
  await dispatch(stopTime(position))
  expect(events).toEqual([{...position, ...event, event_date: expect.any(String), source_application_id: 3}])
  expect(clock()).toMatchObject({activeEntry: null, saving: false})
})

it.each<[string, Parameters<typeof startServer>[0]]>([
  ['loading the clock fails', {'/status': [502]}],
  ['loading the clock gets no connection', {'/status': [NO_ANSWER]}],
  ['loading the clock never ends', {'/status': new Promise<never>(() => {})}],
  ['entries fail to load on a break', {'/status': [200, {time_tracking_state: 'BREAK'}], '/entries': [502]}],
])('stops running time even if %s', async (_, answers) => {
  const {events} = startServer({...answers, '/preferences': BY_WORK_ORDER})
  dispatch(setActiveTimeTrackingEntry(onWorkOrder))
  const stopping = dispatch(stopTime(position))
  await jest.advanceTimersByTimeAsync(SOON_MS)
  expect(events).toEqual([expect.objectContaining({event_type_id: 2})])
  await stopping
  expect(clock()).toMatchObject({status: {time_tracking_state: 'OFF'}, activeEntry: null, saving: false})
})

it('stays on a break that began on another device when time is stopped, even if entries fail to load', async () => {
  const onBreak: Answer = [200, {time_tracking_state: 'BREAK'}]
  const {events} = startServer({'/status': onBreak, '/entries': [502], '/preferences': [404]})
  dispatch(showClock('ON', onWorkOrder))
  await dispatch(stopTime(position))
  expect(events).toEqual([expect.objectContaining({event_type_id: 3})])
})

it('shows an error and does not stop time if the preferences cannot be loaded', async () => {
  const {events} = startServer({...working, '/preferences': [NO_ANSWER]})
  dispatch(setActiveTimeTrackingEntry(onWorkOrder))
  await dispatch(stopTime(position))
  expect(events).toEqual([])
  expect(clock()).toMatchObject({saving: false, savingError: null})
  expect(shownToast()).toBe('error: There was a problem stopping time on this work order.')
})

it('ends time on a completed work order, but stays clocked in on the job', async () => {
  const {events} = startServer({})
  expect(dispatch(clockOutOfWorkOrderConditionally(position))).toBeNull()

  // If the finished JSON were cleaned, its quotes would be taken for those of the attribute in the notes.
  const notes = '<font color="red">a "b"</font>'
  const entry = {work_order_id: 41, job, work_codes: null, asset_id: 7, notes}
  dispatch(setActiveTimeTrackingEntry(entry))
  expect(dispatch(clockOutOfWorkOrderConditionally(position, 40))).toBeNull()
  await dispatch(clockOutOfWorkOrderConditionally(position, 41))
  expect(events).toEqual([
    expect.objectContaining({
      ...position,
      asset_id: 7,
      job_id: 6,
      work_code_ids: [],
      work_order_id: null,
      notes,
    }),
  ])
  expect(clock().activeEntry).toBeNull()
})

it('clocks out with a completed work order if the company tracks time by work order', async () => {
  const {events} = startServer({'/preferences': BY_WORK_ORDER})
  dispatch(setActiveTimeTrackingEntry(onWorkOrder))
  await dispatch(clockOutOfWorkOrderConditionally(position, 41))
  expect(events).toEqual([expect.objectContaining({event_type_id: 2})])
})

it.each([
  ['shows no error if the answer failed but time has stopped', null, false],
  ['shows an error if the answer failed and time is still running', 41, true],
])('%s', async (_, work_order_id, isTold) => {
  const entries = [{start_date: '2025-03-04', work_order_id}]
  startServer({...working, '/events': [502], '/entries': [200, entries]})
  dispatch(setActiveTimeTrackingEntry({work_order_id: 41}))
  await dispatch(clockOutOfWorkOrderConditionally(position, 41, 'Your time is still running.'))
  expect(shownToast()).toBe(isTold ? 'error: Your time is still running.' : undefined)
})

it('shows an error if the server cannot save a clock event', async () => {
  startServer({'/events': [500]})
  await dispatch(createEvent('ON_DUTY'))
  expect(shownToast()).toBe(`error: ${TIME_FAILED}`)
})

it('leaves unknown values out of the query for work codes', async () => {
  const {asked} = startServer({})
  await dispatch(fetchWorkCodes({branch_id: 4, job_id: undefined}))
  expect(asked[0]).toMatch(/work-codes\?branch_id=4$/)
})

it('sorts jobs by name, each followed by its phases, and filters them by work code', () => {
  const phase = (job_id: number) => ({job_id, name: 'A phase', parent_job_id: 1})
  const code = (work_code_id: number) => [{work_code_id, name: '', custom_id: ''}]
  const jobs: TimeTrackingJob[] = [
    {job_id: 3, name: 'a road'},
    {job_id: 1, name: 'Zoo', child_jobs: [phase(12), phase(11)], work_codes: code(5)},
    phase(12),
    {job_id: 2, name: 'Bridge', work_codes: code(6)},
  ]
  const order = (ids?: number[]) => filterAndSortJobs(jobs, ids).map(({job_id}) => job_id)
  expect(order()).toEqual([2, 1, 12, 11, 3])
  expect(order([5])).toEqual([1, 12, 11])
  expect(filterAndSortJobs(undefined)).toBeUndefined()
})
