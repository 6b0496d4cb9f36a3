import root, {resetAppState} from '@/store'
import {authSetUserId} from '@/store/auth'
import type {AppThunk} from '@/store/thunks'
import {setActiveTimeTrackingEntry} from '@/store/timeTracking'

import {stopTime} from './stopTime'
import {addOnce, clockOnce} from './timeOnce'
import {addTimeRevision, clockIn, startOnce, updateTimeRevision} from './timeTracking'

const {dispatch} = root.store

/** Resolves to whether time is saved. */
const save = async (saving: AppThunk<Promise<string | undefined>>) => (await dispatch(saving)) === undefined

/** A server that writes down everything it gets, even if it comes twice. */
function startServer(entries: Record<string, any>[] = []) {
  const server = {
    entries,
    state: 'ON',
    connection: 'up' as
      | 'up'
      | 'confirms nothing'
      | 'lists nothing'
      | 'breaks after the next change'
      | 'takes no change'
      | 'down',
  }

  function change(method: string, path: string, body: Record<string, any>) {
    const entry = {start_date: body.event_date, end_date: null, ...body}
    const running = entries.find(({end_date}) => !end_date)
    if (path.endsWith('/events') && running) running.end_date = body.event_date
    if (method === 'PATCH') Object.assign(entries[body.entry_id - 1], body)
    else entries.push({...entry, entry_id: String(entries.length + 1)})
  }

  globalThis.fetch = (async (url: string, {method = 'GET', body}: RequestInit) => {
    if (server.connection === 'down') throw new TypeError('offline')
    if (server.connection === 'lists nothing' && method === 'GET') return new Promise(() => {})
    if (url.endsWith('/status')) return Response.json({time_tracking_state: server.state})
    if (method === 'GET') return url.includes('/entries') ? Response.json(entries) : Response.json({})
    if (server.connection === 'takes no change') return new Response(null, {status: 503})
    change(method, url, JSON.parse(body as string))
    if (['up', 'lists nothing'].includes(server.connection)) return Response.json({})
    if (server.connection === 'confirms nothing') return new Response('')
    server.connection = 'down'
    throw new TypeError('connection lost')
  }) as typeof fetch
  dispatch(resetAppState())
  dispatch(authSetUserId(5))
  return server
}

const hours = {startTime: new Date('2026-03-02T08:00Z'), endTime: new Date('2026-03-02T09:00Z')}

it.each([
  {
    what: 'a clock-in',
    open: () => {
      const start = startOnce()
      return (notes: string) => save(clockIn({workOrderId: 12, notes}, start))
    },
    // The first entry had already begun. What was typed later makes a second entry.
    afterChange: [{notes: 'Pump'}, {notes: 'Pump, valve', end_date: null}],
  },
  {
    what: 'past time',
    open: () => {
      const add = addOnce()
      return (notes: string) =>
        save(addTimeRevision({eventType: 'ON_DUTY', workOrderId: 12, ...hours, notes}, add))
    },
    afterChange: [{notes: 'Pump, valve'}],
  },
])('saves $what only once if the user retries after a lost answer', async form => {
  const server = startServer()
  server.connection = 'breaks after the next change'
  const press = form.open()
  expect(await press('Pump')).toBe(false)
  expect(await press('Pump')).toBe(false)
  server.connection = 'up'
  expect(await press('Pump')).toBe(true)
  expect(server.entries).toMatchObject([{notes: 'Pump'}])

  server.entries.length = 0
  server.connection = 'breaks after the next change'
  const pressInNextForm = form.open()
  expect(await pressInNextForm('Pump')).toBe(false)
  server.connection = 'up'
  expect(await pressInNextForm('Pump, valve')).toBe(true)
  expect(server.entries).toMatchObject(form.afterChange)
})

it('clocks in again if an earlier clock-in with a lost answer has already ended', async () => {
  const server = startServer()
  server.connection = 'breaks after the next change'
  const start = startOnce()
  expect(await save(clockIn({workOrderId: 12}, start))).toBe(false)
  server.connection = 'up'
  server.entries[0].end_date = new Date().toISOString()
  expect(await save(clockIn({workOrderId: 12}, start))).toBe(true)
  expect(server.entries).toHaveLength(2)
})

it('reports time as not saved even if an older entry has the same hours', async () => {
  const old = {
    entry_id: '1',
    start_date: hours.startTime.toISOString(),
    end_date: hours.endTime.toISOString(),
    event_type_id: 1,
  }
  const server = startServer([old])
  server.connection = 'takes no change'
  const time = {eventType: 'ON_DUTY', workOrderId: 12, ...hours, notes: 'Pump'} as const
  expect(await save(addTimeRevision(time))).toBe(false)
})

it('checks the clock before a clock-in, unless an earlier try has reached the server', async () => {
  const server = startServer()
  const clock = clockOnce()
  const begin = (work_order_id: number) =>
    dispatch(
      clock({event_type_id: 1, event_date: new Date().toISOString(), work_order_id}, async () => {
        if (server.entries.some(({end_date}) => !end_date)) throw new Error('You are clocked in by now.')
      }),
    )
  server.connection = 'breaks after the next change'
  await expect(begin(12)).rejects.toThrow('connection lost')
  server.connection = 'up'
  await begin(13)
  expect(server.entries).toMatchObject([{work_order_id: 12}, {work_order_id: 13}])
  await expect(begin(14)).rejects.toThrow('You are clocked in by now.')
})

it('starts a job that failed to start before, even after another job was started', async () => {
  const server = startServer()
  const clock = clockOnce()
  const begin = (job_id: number) =>
    dispatch(clock({event_type_id: 1, event_date: new Date().toISOString(), job_id}))
  server.connection = 'takes no change'
  await expect(begin(1)).rejects.toMatchObject({status: 503})
  server.connection = 'up'
  await begin(2)
  await begin(1)
  expect(server.entries.map(({job_id}) => job_id)).toEqual([2, 1])
})

it('checks the clock before a clock-in even if an earlier clock-out has failed', async () => {
  const server = startServer()
  const clock = clockOnce()
  const event_date = new Date().toISOString()
  server.connection = 'takes no change'
  await expect(dispatch(clock({event_type_id: 2, event_date}))).rejects.toMatchObject({status: 503})
  server.connection = 'up'
  server.state = 'OFF'
  const check = () => Promise.reject(new Error('You are clocked out by now.'))
  await expect(dispatch(clock({event_type_id: 1, event_date}, check))).rejects.toThrow('clocked out')
  expect(server.entries).toEqual([])
})

it('clocks out at a retry even if the time entries cannot be loaded', async () => {
  const server = startServer()
  const clock = clockOnce()
  const leave = () => dispatch(clock({event_type_id: 2, event_date: new Date().toISOString()}))
  server.connection = 'takes no change'
  await expect(leave()).rejects.toMatchObject({status: 503})
  server.connection = 'lists nothing'
  jest.useFakeTimers()
  const leaving = leave()
  await jest.advanceTimersByTimeAsync(5000)
  jest.useRealTimers()
  await leaving
  expect(server.entries).toMatchObject([{event_type_id: 2}])
})

it('retries unsaved time even if the office has added an entry for the same hours', async () => {
  const server = startServer()
  server.connection = 'takes no change'
  const add = addOnce()
  const press = (notes: string) =>
    save(addTimeRevision({eventType: 'ON_DUTY', workOrderId: 12, ...hours, notes}, add))
  expect(await press('Pump')).toBe(false)
  const [start_date, end_date] = [hours.startTime, hours.endTime].map(date => date.toISOString())
  const ofOffice = {entry_id: '1', start_date, end_date, event_type_id: 1, work_order_id: 12, notes: 'Crane'}
  server.entries.push({...ofOffice})
  server.connection = 'up'
  await press('Pump')
  expect(server.entries).toMatchObject([ofOffice, {notes: 'Pump'}]) // A real server refuses the second one.
})

it('does not save details for time that no longer runs on the work order', async () => {
  const server = startServer([{entry_id: '1', work_order_id: 13, start_date: '2026-03-02T08:00:00Z'}])
  expect(await save(clockIn({workOrderId: 12}, startOnce(true)))).toBe(false)
  expect(server.entries).toHaveLength(1)
})

it.each([
  ['confirms nothing', 'Pump', true],
  ['takes no change', 'Pump', false],
  ['takes no change', 'Dry', true], // an earlier try had reached the server
] as const)('when the server %s, checks if the note "%s" was saved', async (connection, notes, isSaved) => {
  const entry = {
    entry_id: 1, // A work order lists the same id as a text.
    event_type_id: 1,
    start_date: '2026-03-02T08:00:00Z',
    end_date: '2026-03-02T09:00:00Z',
    work_order_id: 12,
    notes: 'Dry',
  }
  startServer([entry]).connection = connection
  const revision = {eventType: 'ON_DUTY', workOrderId: 12, ...hours, notes, entryId: '1'} as const
  expect(await save(updateTimeRevision(revision))).toBe(isSaved)
})

it('fills the gap between two time entries to the exact second', async () => {
  const server = startServer([
    {start_date: '2026-03-02T07:00:10Z', end_date: '2026-03-02T08:00:40Z'},
    {start_date: '2026-03-02T09:00:20Z', end_date: '2026-03-02T10:00:00Z'},
  ])
  await save(addTimeRevision({eventType: 'ON_DUTY', ...hours}))
  expect(server.entries.at(-1)).toMatchObject({
    start_date: '2026-03-02T08:00:40.000Z',
    end_date: '2026-03-02T09:00:20.000Z',
  })
})

it('adds time after 5 seconds even if the list of entries does not load', async () => {
  const server = startServer()
  server.connection = 'lists nothing'
  jest.useFakeTimers()
  const adding = save(addTimeRevision({eventType: 'ON_DUTY', ...hours}))
  await jest.advanceTimersByTimeAsync(5000)
  jest.useRealTimers()
  expect(await adding).toBe(true)
  expect(server.entries).toHaveLength(1)
})

it('stops time only once, and never the time on another work order', async () => {
  const onWorkOrder = {entry_id: '1', work_order_id: 12, start_date: '2026-03-02T08:00:00Z', end_date: null}
  const server = startServer([{...onWorkOrder}])
  dispatch(setActiveTimeTrackingEntry(onWorkOrder))
  server.connection = 'breaks after the next change'
  expect(await dispatch(stopTime({}))).toBe(false)
  server.connection = 'up'
  expect(await dispatch(stopTime({}))).toBe(true)
  expect(server.entries).toHaveLength(2)

  // On another device, the user has gone on with another work order.
  dispatch(setActiveTimeTrackingEntry(onWorkOrder))
  server.entries.push({...onWorkOrder, work_order_id: 13, start_date: new Date(Date.now() + 1).toISOString()})
  expect(await dispatch(stopTime({}))).toBe(true)
  expect(server.entries).toHaveLength(3)
  expect(root.store.getState().workOrders.timeTrackingStatus.activeEntry).toMatchObject({work_order_id: 13})
})
