import {dispatch, getState, NO_ANSWER, settle, shownToast, startFakeServer} from '@/api/thunks/fakeServer'

import {findOpenInspection} from './findOpenInspection'

jest.mock('@/platform/logError')

const LIST = 'get /work-orders'
const CREATE = 'post /work-orders'
const ASSIGN = 'post /work-orders/41/assignments'
const ASSET = 'get /assets/7'
const own = {asset_id: 7, company_id: 9}

async function inspect(answers: Parameters<typeof startFakeServer>[0], branchId?: number) {
  const server = startFakeServer({[ASSET]: [200, own], ...answers})
  const opened: number[] = []
  dispatch(findOpenInspection(7, branchId, id => opened.push(id)))
  await settle()
  await settle()
  return {...server, opened}
}

it('opens the existing inspection of the asset instead of creating a new one', async () => {
  const {opened, requests} = await inspect({[LIST]: [200, [{id: 12}, {id: 13}]]})
  expect(opened).toEqual([12])
  expect(requests).not.toContain(CREATE)
})

it('creates an inspection if none is open, opens it and assigns the user', async () => {
  const {opened, requests, bodies} = await inspect({
    [LIST]: [200, []],
    [CREATE]: [201, {id: 41}],
    [ASSIGN]: [201, {}],
  })
  expect(opened).toEqual([41])
  expect(requests.slice(0, 4)).toEqual([LIST, ASSET, CREATE, ASSIGN])
  expect(bodies[2]).toEqual({
    asset_id: 7,
    description: 'Manually triggered inspection for Asset 7',
    severity_level_id: 1,
    urgency_level_id: 3,
    work_order_status_id: 1,
    work_order_type_id: 2,
  })
  expect(bodies[3]).toEqual({assignment_type_id: 1, user_id: 5})
})

it('creates no inspection for an asset that is rented from another company', async () => {
  const {opened, requests} = await inspect({
    [LIST]: [200, []],
    [ASSET]: [200, {...own, company_id: 3, rental_id: 4}],
  })
  expect([opened, requests]).toEqual([[], [LIST, ASSET]])
  expect(shownToast()).toBe('info: This asset is on rent from another company, which inspects it.')
})

it('warns if the user could not be assigned to a new inspection, and assigns them on the next press', async () => {
  const answers = {
    [LIST]: [200, []],
    [CREATE]: [201, {id: 41}],
    [ASSIGN]: [500],
    'get /work-orders/41': [200, {id: 41, user_assignments: []}],
  } as Parameters<typeof inspect>[0]
  expect((await inspect(answers)).opened).toEqual([41])
  expect(shownToast()).toBe('warning: INSP-41 is open, but you are not assigned to it.')

  const left = {id: 41, creator_user: {user_id: 5}, user_assignments: []}
  const {opened, requests} = await inspect({[LIST]: [200, [left]], [ASSIGN]: [201, {}]})
  expect(opened).toEqual([41])
  expect(requests).toContain(ASSIGN)
  expect(requests).not.toContain(CREATE)
  expect(shownToast()).toBeUndefined()
})

it('shows no error if the answer to the assignment got lost but the user was assigned', async () => {
  const seen: unknown[] = []
  const {opened} = await inspect({
    [LIST]: [200, []],
    [CREATE]: [201, {id: 41}],
    [ASSIGN]: [NO_ANSWER],
    get 'get /work-orders/41'(): [number, unknown] {
      seen.push(shownToast())
      return [200, {id: 41, user_assignments: [{user: {user_id: 5}}]}]
    },
  })
  expect([opened, seen, shownToast()]).toEqual([[41], [undefined], undefined])
})

it("shows an error if the server's answer does not contain the new inspection", async () => {
  const {opened} = await inspect({[LIST]: [200, []], [CREATE]: [201, {}]})
  expect(opened).toEqual([])
  expect(shownToast()).toBe('error: The inspection could not be opened. Please try again.')
})

it('creates only one inspection on a double tap', async () => {
  const {requests} = startFakeServer({
    [LIST]: [200, []],
    [ASSET]: [200, own],
    [CREATE]: [201, {id: 41}],
    [ASSIGN]: [201, {}],
  })
  const opened: number[] = []
  const presses = [1, 2].map(() => dispatch(findOpenInspection(7, null, id => opened.push(id))))
  expect(shownToast()).toBe('info: The inspection of this asset is still being opened.')
  await Promise.all(presses)
  expect(opened).toEqual([41])
  expect(requests.filter(request => request === CREATE)).toHaveLength(1)
})

it.each([
  ['no connection', [NO_ANSWER], 'error: The inspection could not be opened. Please try again.'],
  [
    'server error',
    [500, {message: 'KeyError'}],
    'error: The inspection could not be opened. Please try again.',
  ],
  ['refused', [403, {message: 'Not your asset'}], 'error: Not your asset'],
] as const)('shows an error and creates no inspection if loading fails: %s', async (_, answer, toast) => {
  const {opened, requests} = await inspect({[LIST]: [...answer]}, 3)
  expect([opened, requests]).toEqual([[], [LIST]])
  expect(shownToast()).toBe(toast)
  expect(getState().loading.fetchesInProgress).toEqual({})
})
