import {CHANGE_FAILED} from '../request/FetchWrapper'
import {Kernel} from '../request/Kernel'
import {dispatch, getState, NO_ANSWER, settle, shownToast, startFakeServer} from './fakeServer'
import {createWorkOrder, updateWorkOrder} from './unusedWorkOrders'
import {
  addAssignment,
  addTag,
  addTime,
  endAssignment,
  fetchWorkOrder,
  fetchWorkOrders,
  loadWorkOrder,
  removeImage,
  removeTag,
} from './workOrders'

jest.mock('@/platform/logError')

const leak = {id: 1, name: 'Leak', color: '#FF0000'}
const workOrder = {id: 12, asset: {asset_id: 7}, tags: [leak], images: [{id: 3}], branch: {branch_id: 2}}
const GET = 'get /work-orders/12'

it('loads a work order with or without the loading overlay', async () => {
  startFakeServer({[GET]: [200, workOrder]})
  const loading = dispatch(fetchWorkOrder(12))
  expect(getState().loading.fetchesInProgress).toEqual({fetchWorkOrder: true})
  await expect(loading).resolves.toEqual(workOrder)
  await settle()
  expect(getState().loading.fetchesInProgress).toEqual({})
  expect(getState().workOrders).toMatchObject({
    byId: {12: workOrder},
    workOrders: {12: {asset: 7, tags: [1]}},
  })
  expect(getState().assets.assets).toEqual({7: {asset_id: 7}})

  dispatch(fetchWorkOrder(12, true))
  expect(getState().loading.fetchesInProgress).toEqual({})
})

it.each([
  ['a later load', () => void dispatch(fetchWorkOrder(12, true))],
  ['a change', () => void dispatch(updateWorkOrder(12, {description: 'Pump changed'}))],
])('keeps the result of %s if an earlier load answers last', async (_, ask) => {
  startFakeServer({})
  const answers: ((description: string) => void)[] = []
  Kernel.setClient({
    request: () =>
      new Promise(resolve =>
        answers.push(description =>
          resolve({status: 200, ok: true, content: {id: 12, description}, headers: {}}),
        ),
      ),
  })
  void dispatch(fetchWorkOrder(12, true))
  ask()
  answers[1]('Pump changed')
  await settle()
  answers[0]('Pump whines')
  await settle()
  expect(getState().workOrders.byId[12].description).toBe('Pump changed')
})

it('keeps a work order if its reload returns an empty answer', async () => {
  const {answers} = startFakeServer({[GET]: [200, workOrder]})
  await dispatch(loadWorkOrder(12))
  answers[GET] = [200, {}]
  await expect(dispatch(loadWorkOrder(12))).rejects.toThrow('empty')
  expect(getState().workOrders.byId[12]).toMatchObject(workOrder)
})

it('stores the ids of similar issues only after a search for similar issues', async () => {
  startFakeServer({'get /work-orders': [200, [{id: 4}, {id: 2}]]})
  const search = {originator_type_id: [1, 4], equipment_make_id: '', equipment_model_id: 3}
  await dispatch(fetchWorkOrders(search))
  expect(getState().workOrders.similarIssuesIds).toEqual([4, 2])
  await dispatch(fetchWorkOrders({equipment_make_id: 1}))
  expect(getState().workOrders.similarIssuesIds).toEqual([])
})

it.each([
  [
    'a refusal',
    [409, {message: 'Already assigned'}],
    {message: 'Already assigned'},
    'error: Already assigned',
  ],
  ['a busy server', [503], undefined, `error: ${CHANGE_FAILED}`],
  ['no connection', [NO_ANSWER], undefined, `error: ${CHANGE_FAILED}`],
  ['an empty answer', [200], undefined, `error: ${CHANGE_FAILED}`],
] as const)(
  'shows an error and hides the loading overlay if a change fails: %s',
  async (_, answer, error, toast) => {
    const {bodies} = startFakeServer({'post /work-orders/12/assignments': [...answer]})
    await expect(dispatch(addAssignment(12))).rejects.toEqual(error)
    expect(bodies).toEqual([{assignment_type_id: 1, user_id: 5}])
    expect(shownToast()).toBe(toast)
    expect(getState().loading.fetchesInProgress).toEqual({})
  },
)

it('shows an added or removed tag at once, and reloads the work order', async () => {
  const {requests} = startFakeServer({
    [GET]: [200, workOrder],
    'post /work-orders/12/tags': [201, {}],
    'delete /work-orders/12/tags/1': [204],
  })
  await dispatch(fetchWorkOrder(12))
  const before = getState().workOrders.byId[12]

  await dispatch(addTag(12, {...leak, id: 2}))
  expect(getState().loading.fetchesInProgress).toEqual({}) // no busy overlay, so the next tag can be pressed
  expect(getState().workOrders.byId[12].tags.map(({id}) => id)).toEqual([1, 2])
  expect(getState().workOrders.workOrders[12].tags).toEqual([1, 2])
  expect(before.tags).toHaveLength(1)
  await settle()

  await dispatch(removeTag(12, 1))
  expect(getState().workOrders.workOrders[12].tags).toEqual([])
  expect(requests.filter(request => request === GET)).toHaveLength(3)
  await settle()
})

it('shows a started or ended assignment even if the work order cannot be reloaded', async () => {
  const assignment = {id: 610, user: {user_id: 5}}
  const answers: Parameters<typeof startFakeServer>[0] = {
    [GET]: [200, workOrder],
    'post /work-orders/12/assignments': [201, assignment],
    'patch /work-orders/12/assignments/610': [200, assignment],
  }
  startFakeServer(answers)
  await dispatch(fetchWorkOrder(12))
  answers[GET] = [503]
  await dispatch(addAssignment(12))
  expect(getState().workOrders.byId[12].user_assignments).toEqual([assignment])
  await dispatch(endAssignment(12, 610))
  expect(getState().workOrders.byId[12].user_assignments).toEqual([])
})

it('opens a new work order, or only shows its number if the user may not see it', async () => {
  const open = jest.fn()
  startFakeServer({'post /work-orders': [201, {id: 40}]})
  await dispatch(createWorkOrder({}, open))
  expect(open).toHaveBeenCalledWith(40)

  startFakeServer({'post /work-orders': [201, {id: 41, limited_visibility: true}]})
  await dispatch(createWorkOrder({}, open))
  expect(open).toHaveBeenCalledTimes(1)
  expect(shownToast()).toBe('success: Successfully Created WO-41')

  startFakeServer({'post /work-orders': [500]})
  await expect(dispatch(createWorkOrder({}, open))).resolves.toBeUndefined()
})

it('shows "successfully completed" only if the server confirms the new status', async () => {
  const answers: Parameters<typeof startFakeServer>[0] = {
    [GET]: [200, workOrder],
    'patch /work-orders/12': [200, workOrder],
  }
  startFakeServer(answers)
  await dispatch(updateWorkOrder(12, {solution: 'Sealed'}))
  await dispatch(updateWorkOrder(12, {work_order_status_id: 3}))
  expect(shownToast()).toBeUndefined()

  answers['patch /work-orders/12'] = [200, {...workOrder, work_order_status_id: 3}]
  await dispatch(updateWorkOrder(12, {work_order_status_id: 3}))
  expect(shownToast()).toBe('success: Work Order 12 was successfully completed')
})

it('shows a changed work order with its asset and files, and no error, if the reload fails', async () => {
  const file = {id: 1, url: 'https://cdn.test/a.jpg'}
  const {answers} = startFakeServer({[GET]: [200, workOrder]})
  await dispatch(loadWorkOrder(12))
  answers[GET] = [500]
  answers['patch /work-orders/12'] = [200, {id: 12, work_order_files: [file]}] // the asset is missing
  await dispatch(updateWorkOrder(12, {solution: 'Sealed'}))
  expect(getState().loading.fetchesInProgress).toEqual({fetchWorkOrder: true})
  await settle()
  expect(getState().loading.fetchesInProgress).toEqual({})
  const work_order_files = [{...file, fileUrl: file.url}]
  expect(getState().workOrders.byId[12]).toMatchObject({...workOrder, work_order_files})
  expect(shownToast()).toBeUndefined()
})

it('keeps an image that the server refuses to delete', async () => {
  startFakeServer({[GET]: [200, workOrder], 'delete /work-orders/12/images/3': [403]})
  await dispatch(fetchWorkOrder(12))
  await dispatch(removeImage(12, 3))
  expect(getState().workOrders.images).toEqual({3: {id: 3}})
})

it('removes a deleted image even if the answer got lost', async () => {
  const answers: Parameters<typeof startFakeServer>[0] = {
    [GET]: [200, workOrder],
    'delete /work-orders/12/images/3': [NO_ANSWER],
  }
  startFakeServer(answers)
  await dispatch(fetchWorkOrder(12))
  await dispatch(removeImage(12, 3))
  expect(shownToast()).toBe(`error: ${CHANGE_FAILED}`)

  answers[GET] = [200, {...workOrder, images: []}]
  await dispatch(removeImage(12, 3))
  expect(shownToast()).toBeUndefined()
  expect(getState().workOrders.byId[12].images).toEqual([])
})

it.each([
  [400, {message: 'Too late'}, 'error: Too late'],
  [400, {}, 'warning: There was an error adding your time'],
  [500, {message: 'KeyError'}, 'warning: There was an error adding your time'],
])(
  'shows the server’s reason if added time is refused, or a general warning (%i %j)',
  async (status, answer, toast) => {
    startFakeServer({'post /work-order-user-times': [status, answer]})
    await expect(dispatch(addTime({}))).rejects.toEqual(status === 400 ? answer : undefined)
    expect(shownToast()).toBe(toast)
  },
)
