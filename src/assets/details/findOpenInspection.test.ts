import {dispatch, getState, NO_ANSWER, settle, shownToast, startFakeServer} from '@/api/thunks/fakeServer'

import {findOpenInspection} from './findOpenInspection'

jest.mock('@/platform/logError')

const LIST = 'get /work-orders'
const CREATE = 'post /work-orders'
const ASSIGN = 'post /work-orders/41/assignments'

async function inspect(answers: Parameters<typeof startFakeServer>[0], branchId?: number) {
  const server = startFakeServer(answers)
  const opened: number[] = []
  dispatch(findOpenInspection(7, branchId, id => opened.push(id)))
  await settle()
  await settle()
  return {...server, opened}
}

it("opens the asset's open inspection", async () => {
  const {opened, requests} = await inspect({[LIST]: [200, [{id: 12}, {id: 13}]]})
  expect(opened).toEqual([12])
  expect(requests).not.toContain(CREATE)
})

it('creates one where there is none, opens it, and assigns it to the user', async () => {
  const {opened, requests, bodies} = await inspect({
    [LIST]: [200, []],
    [CREATE]: [201, {id: 41}],
    [ASSIGN]: [201, {}],
  })
  expect(opened).toEqual([41])
  expect(requests.slice(0, 3)).toEqual([LIST, CREATE, ASSIGN])
  expect(bodies[1]).toEqual({
    asset_id: 7,
    description: 'Manually triggered inspection for Asset 7',
    severity_level_id: 1,
    urgency_level_id: 3,
    work_order_status_id: 1,
    work_order_type_id: 2,
  })
  expect(bodies[2]).toEqual({assignment_type_id: 1, user_id: 5})
})

it.each([
  [
    'no connection',
    [NO_ANSWER],
    'error: The inspections of this asset could not be loaded. Please try again.',
  ],
  ['a refusal', [403, {message: 'Not your asset'}], 'error: Not your asset'],
] as const)('creates nothing after %s, and says why', async (_, answer, toast) => {
  const {opened, requests} = await inspect({[LIST]: [...answer]}, 3)
  expect([opened, requests]).toEqual([[], [LIST]])
  expect(shownToast()).toBe(toast)
  expect(getState().loading.fetchesInProgress).toEqual({})
})
