import {Kernel} from '@/api/Kernel'
import {dispatch, getState, NO_ANSWER, settle, shownToast, startFakeServer} from '@/api/thunks/fakeServer'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import {STATE_TASK_TYPE_ID, TASK_TYPE_ID} from '@/api-types/ids'
import type {StateTaskItem, TextTaskItem, WorkOrder} from '@/api-types/workOrders'
import {SIGN_IN_ENDED} from '@/identity/errors'
import {resetAppState} from '@/store'
import {leaveBehind, removeLeftBehind} from '@/store/leftBehind'
import {setWorkOrder} from '@/store/workOrders'

import {getEntryKey, getUnsaved, isOvertaken} from '../taskEntryRules'
import {enterAnswer, OVERTAKEN, saveAnswer, sendEntries, settleAnswers, takeUpEntries} from './taskEntries'

jest.mock('@/platform/logError')

const task = {
  id: 7,
  task_type_id: TASK_TYPE_ID.TextInput,
  display_name: 'Damage',
  text: null,
} as TextTaskItem
const key = getEntryKey(task, 'text')

/**
 * A server on which the work order changes with each answer; each request waits for the test to let it go on. Before a text
 * goes out, the work order is looked at.
 */
async function start() {
  startFakeServer({})
  const state = {text: null as string | null, sent: [] as string[], isDown: false}
  const waiting: (() => void)[] = []
  const record = () =>
    ({id: 12, work_order_task_list_items: [{items: [{...task, text: state.text}]}]}) as unknown as WorkOrder
  dispatch(setWorkOrder({entities: {}, result: 12}, record()))

  Kernel.setClient({
    request: ({method, body}) =>
      new Promise((resolve, reject) => {
        const {text} = (body ?? {}) as {text: string}
        if (method === 'patch') state.sent.push(text)
        waiting.push(() => {
          if (method === 'patch') state.text = text
          if (state.isDown) reject(new Error('offline'))
          else resolve({status: 200, ok: true, content: method === 'patch' ? {} : record(), headers: {}})
        })
      }),
  })
  const answerNext = async () => {
    await settle()
    waiting.shift()?.()
    await settle()
  }
  void dispatch(fetchWorkOrder(12, true))
  await answerNext()
  return {state, answerNext}
}

const type = (text: string) => dispatch(enterAnswer(12, task, {text}))
const save = () => dispatch(saveAnswer(key))
const entry = () => getState().taskEntries.byKey[key]
const unsaved = (workOrder = getState().workOrders.byId[12]) =>
  getUnsaved(getState().taskEntries.byKey, workOrder)
const storedText = () =>
  (getState().workOrders.byId[12].work_order_task_list_items[0].items[0] as TextTaskItem).text

it('sends one text at a time, and the latest last', async () => {
  const {state, answerNext} = await start()
  type('Dent')
  void save()
  await answerNext()
  type('Dent in')
  void save()
  await settle()
  type('Dent in hood')
  void save()
  await settle()
  expect(state.sent).toEqual(['Dent'])
  await answerNext()
  await answerNext()
  expect(state.sent).toEqual(['Dent', 'Dent in hood'])

  type('Dent in hood, ')
  await answerNext()
  expect(entry()).toMatchObject({patch: {text: 'Dent in hood, '}, status: 'entered'}) // the user is still typing
  expect(state.sent).toHaveLength(2)
})

it('shows a text as saved once the work order has come back, or without it when that can’t be loaded', async () => {
  const {state, answerNext} = await start()
  type('Dent')
  void save()
  await answerNext()
  await answerNext()
  expect(entry().status).toBe('confirmed')
  expect(isOvertaken(entry(), {...task, text: storedText()})).toBe(false) // by what was there before
  state.isDown = true
  await answerNext()
  expect(entry().status).toBe('saved')
  expect(storedText()).toBe('Dent')
})

it('sends nothing when the text is as it was, unless the server may have got another meanwhile', async () => {
  const {state, answerNext} = await start()
  type('D')
  dispatch(enterAnswer(12, task, {text: null}))
  dispatch(sendEntries())
  await settle()
  expect(state.sent).toEqual([])

  type('Dent')
  void save()
  await answerNext()
  await answerNext()
  dispatch(enterAnswer(12, task, {text: null}))
  dispatch(sendEntries())
  await answerNext()
  await answerNext()
  expect(state.sent).toEqual(['Dent', null])
})

it('keeps a text that was not saved, and tells nobody to try again', async () => {
  const {state, answerNext} = await start()
  type('Dent')
  const reason = save()
  await answerNext()
  state.isDown = true
  await answerNext()
  await answerNext()
  expect([await reason, shownToast()]).toEqual([undefined, undefined])
  expect(unsaved().delayed).toMatchObject([{patch: {text: 'Dent'}, reason: 'Ambrel keeps trying.'}])

  // Only the answer was lost, as the next try finds.
  state.isDown = false
  void dispatch(sendEntries())
  await answerNext()
  expect(unsaved().delayed).toEqual([])
  expect(state.sent).toHaveLength(1)
})

it('keeps a refused text whose task is gone, apart from those that can be sent again', async () => {
  const workOrder = {id: 12, work_order_task_list_items: [{items: [task]}]} as unknown as WorkOrder
  startFakeServer({'get /work-orders/12': [200, workOrder], 'patch /work-order-text-items/7': [409]})
  type('Dent')
  await save()
  const text = {patch: {text: 'Dent'}}
  expect(unsaved(workOrder).refused).toMatchObject([{...text, item: task}])
  const without = {...workOrder, work_order_task_list_items: []}
  expect(unsaved(without).refused).toMatchObject([{...text, item: undefined}])
  expect(unsaved({...without, id: 13}).refused).toEqual([])
})

it('sends again what could not get through, but not over what a colleague has written since', async () => {
  const {state, answerNext} = await start()
  const item = () => ({...task, text: storedText()})
  type('Dent')
  void save()
  state.isDown = true
  await answerNext()
  state.text = 'Rust'

  // As long as nobody knows what is there, nothing takes its place.
  void dispatch(sendEntries())
  await answerNext()
  expect([unsaved().delayed.length, shownToast()]).toEqual([1, undefined])
  state.isDown = false
  void dispatch(sendEntries())
  await answerNext()
  expect(entry()).toMatchObject({patch: {text: 'Dent'}, status: 'refused', reason: OVERTAKEN})
  expect(shownToast()).toBe(`error: Your text for “Damage” of Work Order 12 was not saved. ${OVERTAKEN}`)

  dispatch(enterAnswer(12, item(), {text: 'Dent, '})) // still typing
  void save()
  await answerNext()
  expect(entry().reason).toBe(OVERTAKEN)
  void dispatch(sendEntries())
  await settle()
  expect(state.sent).toEqual([])

  dispatch(enterAnswer(12, item(), {text: 'Dent, rust'}, {hasReadStored: true}))
  void save()
  await answerNext()
  expect(state.sent).toEqual(['Dent, rust'])
})

it('tells of each text that is refused at a later try, and why', async () => {
  const note = {...task, id: 8, display_name: 'Hours'}
  const workOrder = {id: 12, work_order_task_list_items: [{items: [task, note]}]}
  const {answers} = startFakeServer({'get /work-orders/12': [503]})
  type('Dent')
  dispatch(enterAnswer(12, note, {text: '880'}))
  dispatch(sendEntries())
  await settle()
  Object.assign(answers, {
    'get /work-orders/12': [200, workOrder],
    'patch /work-order-text-items/7': [409, {message: 'The task is locked.'}],
    'patch /work-order-text-items/8': [409, {message: 'Too many hours.'}],
  })
  await dispatch(sendEntries())
  expect(shownToast()).toBe(
    'error: Your text for “Damage” of Work Order 12 was not saved. The task is locked.\n' +
      'Your text for “Hours” of Work Order 12 was not saved. Too many hours.',
  )
})

it('finds out at once when only the answer was lost, and says nothing of it', async () => {
  const {state, answerNext} = await start()
  type('Dent')
  const reason = save()
  await answerNext()
  state.isDown = true
  await answerNext()
  state.isDown = false
  await answerNext()
  expect(await reason).toBeUndefined()
  expect(shownToast()).toBeUndefined()
  await answerNext()
  expect(entry().status).toBe('saved')
})

it('takes a text for saved that has come back without the blanks around it', async () => {
  const {state, answerNext} = await start()
  type(' Dent ')
  const reason = save()
  await answerNext()
  state.isDown = true
  await answerNext()
  Object.assign(state, {isDown: false, text: 'Dent'})
  await answerNext()
  expect(await reason).toBeUndefined()
})

it('shows no error when an answer was saved and only its reload has failed', async () => {
  const workOrder = {id: 12, work_order_task_list_items: [{items: [task]}]}
  let isLoaded = false
  startFakeServer({
    'patch /work-order-text-items/7': [200, {}],
    get 'get /work-orders/12'(): [number, object] {
      if (isLoaded) return [500, {message: 'KeyError'}]
      isLoaded = true
      return [200, workOrder]
    },
  })
  type('Dent')
  expect(await save()).toBeUndefined()
  await settle()
  expect([entry().status, storedText(), shownToast()]).toEqual(['saved', 'Dent', undefined])
})

const {Pass, Fail, NA} = STATE_TASK_TYPE_ID
const guard = {id: 3, task_type_id: TASK_TYPE_ID.State, display_name: 'Guard'} as StateTaskItem
const holding = (answer?: STATE_TASK_TYPE_ID): [number, object] => {
  const items = [{...guard, work_order_state_item_type_id: answer}]
  return [200, {id: 12, work_order_task_list_items: [{items}]}]
}

it('sends a press again that could not get through, unless it is refused', async () => {
  const {answers, bodies} = startFakeServer({
    'get /work-orders/12': [NO_ANSWER],
    'patch /work-order-state-items/3': [NO_ANSWER],
  })
  const press = async () => {
    dispatch(enterAnswer(12, guard, {work_order_state_item_type_id: Fail}))
    dispatch(sendEntries())
    await settle()
  }
  await press()
  answers['get /work-orders/12'] = holding()
  const workOrder = await dispatch(fetchWorkOrder(12))
  const waiting = () => unsaved(workOrder).delayed
  expect(waiting()).toMatchObject([{task: {id: 3}}])
  answers['patch /work-order-state-items/3'] = [200, {}]
  await dispatch(settleAnswers(12))
  expect(waiting()).toEqual([])
  expect(bodies.filter(Boolean)).toHaveLength(2)

  answers['patch /work-order-state-items/3'] = [403]
  await press()
  expect(getState().taskEntries.byKey).toEqual({})
})

it('looks once before dozens of answers go out, loads once after them, and names the first that are refused', async () => {
  const tasks = [1, 2, 3, 4, 5, 6, 7, 8].map(id => ({...guard, id, display_name: `Guard ${id}`}))
  const {answers, requests} = startFakeServer({'get /work-orders/12': [NO_ANSWER]})
  const answerAll = (status: number) => {
    for (const {id} of tasks) answers[`patch /work-order-state-items/${id}`] = [status, {}]
  }
  answerAll(NO_ANSWER)
  for (const one of tasks) dispatch(enterAnswer(12, one, {work_order_state_item_type_id: Fail}))
  await dispatch(sendEntries())

  answers['get /work-orders/12'] = [200, {id: 12, work_order_task_list_items: [{items: tasks}]}]
  answerAll(200)
  for (const {id} of tasks.slice(0, 5)) answers[`patch /work-order-state-items/${id}`] = [403]
  requests.length = 0
  await dispatch(sendEntries())
  await settle()
  expect(requests.filter(request => request.startsWith('get'))).toHaveLength(2)
  expect(unsaved().delayed).toEqual([])
  expect(shownToast()).toBe(
    [
      'error: Your answer for “Guard 1” of Work Order 12 was not saved. You do not have permission to perform this action.',
      'Your answer for “Guard 2” of Work Order 12 was not saved. You do not have permission to perform this action.',
      'Your answer for “Guard 3” of Work Order 12 was not saved. You do not have permission to perform this action.',
      '2 more were not saved.',
    ].join('\n'),
  )
})

describe('a press that was on its way when the app ended', () => {
  const leftBehind = () => getState().leftBehind.byUser[5]

  function pressAndEndApp(...presses: STATE_TASK_TYPE_ID[]) {
    startFakeServer({})
    dispatch(removeLeftBehind(5))
    Kernel.setClient({request: () => new Promise(() => {})})
    for (const work_order_state_item_type_id of presses) {
      dispatch(enterAnswer(12, guard, {work_order_state_item_type_id}))
      dispatch(sendEntries())
    }
    dispatch(resetAppState())
    dispatch(leaveBehind(5, JSON.parse(JSON.stringify(leftBehind()))))
  }

  it.each([
    ['is sent by the next run', [Pass], undefined, [Pass], undefined],
    ['is sent over what it corrects', [Fail, Pass], Fail, [Pass], undefined],
    ['is not sent when it has arrived', [Pass], Pass, [], undefined],
    ['gives way to what was answered since', [Fail, Pass], NA, [], 'The task has been answered since.'],
  ])('%s', async (_, presses, held, sent, told) => {
    pressAndEndApp(...presses)
    const {bodies} = startFakeServer({
      'get /work-orders/12': holding(held),
      'patch /work-order-state-items/3': [200, {}],
    })
    dispatch(takeUpEntries(5))
    await settle()
    expect(bodies.filter(Boolean)).toEqual(sent.map(answer => ({work_order_state_item_type_id: answer})))
    if (told) expect(shownToast()).toContain(told)
    else expect(shownToast()).toBeUndefined()
    dispatch(resetAppState())
    expect(leftBehind()).toBeUndefined()
  })

  it('is sent at the latest before its work order is completed', async () => {
    pressAndEndApp(Fail)
    const {answers, bodies} = startFakeServer({'get /work-orders/12': [NO_ANSWER]})
    dispatch(takeUpEntries(5))
    await settle()
    answers['get /work-orders/12'] = holding()
    const workOrder = await dispatch(fetchWorkOrder(12))
    expect(unsaved(workOrder).delayed).toMatchObject([{task: {id: 3}}])
    await dispatch(settleAnswers(12))
    expect(bodies.filter(Boolean)).toEqual([{work_order_state_item_type_id: Fail}])
  })

  it('waits for the next sign-in when the session has ended', async () => {
    pressAndEndApp(Fail)
    const {answers, bodies} = startFakeServer({'get /work-orders/12': [401, {message: SIGN_IN_ENDED}]})
    dispatch(takeUpEntries(5))
    await settle()
    expect(shownToast()).toContain(SIGN_IN_ENDED)
    dispatch(resetAppState())
    answers['get /work-orders/12'] = holding()
    dispatch(takeUpEntries(5))
    await settle()
    expect(bodies.filter(Boolean)).toEqual([{work_order_state_item_type_id: Fail}])
  })

  it('waits for the connection, also through another end, until the server refuses it', async () => {
    pressAndEndApp(Fail, Pass)
    const [entry] = Object.values(leftBehind())
    dispatch(leaveBehind(5, {'of a task that goes': {...entry, task: {...guard, id: 4}}}))
    startFakeServer({'get /work-orders/12': [NO_ANSWER]})
    dispatch(takeUpEntries(5))
    await settle()
    expect(shownToast()).toBeUndefined()

    const {requests} = startFakeServer({
      'get /work-orders/12': holding(Fail),
      'patch /work-order-state-items/3': [409, {message: 'The task is locked.'}],
      'patch /work-order-state-items/4': [404],
    })
    dispatch(takeUpEntries(5))
    await settle()
    expect(shownToast()).toBe(
      'error: Your answer for “Guard” of Work Order 12 was not saved. The task is locked.\n' +
        'Your answer for Work Order 12 was not saved. The server has refused it.',
    )
    await dispatch(sendEntries())
    expect(requests.filter(request => request.startsWith('patch'))).toHaveLength(2)
    dispatch(resetAppState())
    expect(leftBehind()).toBeUndefined()
  })
})
