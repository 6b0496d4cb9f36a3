import {dispatch, startFakeServer} from '@/api/thunks/fakeServer'
import {createEvent} from '@/api/thunks/stopTime'

import {clockOutAfterCompletion} from './clockOutAfterCompletion'

it('stays clocked out if the user clocks out while a completed work order ends its time', async () => {
  startFakeServer({})
  const events: object[] = []
  let save = () => {}
  globalThis.fetch = jest.fn(async (url: string, {body}: RequestInit) => {
    if (body) {
      events.push(JSON.parse(body as string))
      await new Promise<void>(resolve => (save = resolve))
    }
    const isStatus = url.endsWith('/status')
    return Response.json(
      isStatus ? {time_tracking_state: 'ON'} : [{start_date: '2026-03-02', work_order_id: 41}],
    )
  }) as never

  jest.useFakeTimers()
  void dispatch(createEvent('OFF_DUTY'))
  const ending = dispatch(clockOutAfterCompletion(41, 'WO-41', {}))
  await jest.advanceTimersByTimeAsync(1000)
  save()
  await jest.advanceTimersByTimeAsync(1000)
  jest.useRealTimers()
  await ending
  expect(events).toEqual([expect.objectContaining({event_type_id: 2})])
})
