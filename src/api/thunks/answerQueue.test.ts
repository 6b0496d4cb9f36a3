import {Kernel} from '@/api/request/Kernel'
import {
  type Answers,
  dispatch,
  getState,
  NO_ANSWER,
  settle,
  shownToast,
  startFakeServer,
} from '@/api/thunks/fakeServer'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import {STATE_TASK_TYPE_ID, TASK_TYPE_ID} from '@/api-types/ids'
import type {StateTaskItem, TextTaskItem, WorkOrder} from '@/api-types/workOrders'
import {SIGN_IN_ENDED} from '@/identity/errors'
import {resetAppState} from '@/store'
import {putSignedOutEntries, removeSignedOutEntries} from '@/store/signedOutEntries'
import {setWorkOrder} from '@/store/workOrders'

import {getEntryKey, getUnsaved, hasConflict} from '../rules/taskEntryRules'
import {retryPresses, sendEntries, flushAnswers, resumeEntries} from './answerQueue'
import {queueAnswer} from './queueAnswer'
import {CONFLICT, saveAnswer} from './saveAnswer'

jest.mock('@/platform/logError')

const task = {
  id: 7,
  task_type_id: TASK_TYPE_ID.TextInput,
  display_name: 'Damage',
  text: null,
} as TextTaskItem
const key = getEntryKey(task, 'text')

const waiting: (() => void)[] = []

afterEach(async () => {
  for (let end = waiting.shift(); end; end = waiting.shift()) {
    end()
    await settle()
  }
})

/**
 * A server that stores each text. Every request waits until the test lets it go on. Before a text is sent, the app
 * loads the work order.
 */
async function start() {
  startFakeServer({})
  const state = {text: null as string | null, sent: [] as string[], isDown: false}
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
          else resolve({status: 200, ok: true, content: method === 'patch' ? body : record(), headers: {}})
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

const type = (text: string) => dispatch(queueAnswer(12, task, {text}))
const save = () => dispatch(saveAnswer(key))
const entry = () => getState().taskEntries.byKey[key]
const unsaved = (workOrder: Parameters<typeof getUnsaved>[1] = getState().workOrders.byId[12]) =>
  getUnsaved(getState().taskEntries.byKey, workOrder)
const storedText = () =>
  (getState().workOrders.byId[12].work_order_task_list_items[0].items[0] as TextTaskItem).text

it('sends one text at a time, and skips texts that have changed again', async () => {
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

it('shows a text as saved even if the work order cannot be reloaded', async () => {
  const {state, answerNext} = await start()
  type('Dent')
  void save()
  await answerNext()
  await answerNext()
  expect(entry().status).toBe('confirmed')
  expect(hasConflict(entry(), {...task, text: storedText()})).toBe(false) // no colleague has changed the text
  state.isDown = true
  await answerNext()
  expect(entry().status).toBe('saved')
  expect(storedText()).toBe('Dent')
})

it('does not send an unchanged text, unless another text was sent before', async () => {
  const {state, answerNext} = await start()
  type('D')
  dispatch(queueAnswer(12, task, {text: null}))
  dispatch(sendEntries())
  await settle()
  expect(state.sent).toEqual([])

  type('Dent')
  void save()
  await answerNext()
  await answerNext()
  dispatch(queueAnswer(12, task, {text: null}))
  dispatch(sendEntries())
  await answerNext()
  await answerNext()
  expect(state.sent).toEqual(['Dent', null])
})

it('keeps an unsent text without an error, and does not send it again if only the answer got lost', async () => {
  const {state, answerNext} = await start()
  type('Dent')
  const reason = save()
  await answerNext()
  state.isDown = true
  await answerNext()
  await answerNext()
  expect([await reason, shownToast()]).toEqual([undefined, undefined])
  expect(unsaved().delayed).toMatchObject([{patch: {text: 'Dent'}}])

  // Only the answer got lost, and the next try notices it.
  state.isDown = false
  void dispatch(sendEntries())
  await answerNext()
  expect(unsaved().delayed).toEqual([])
  expect(state.sent).toHaveLength(1)
})

it('keeps a refused text even if its task was deleted', async () => {
  const workOrder = {id: 12, work_order_task_list_items: [{items: [task]}]} as unknown as WorkOrder
  startFakeServer({'get /work-orders/12': [200, workOrder], 'patch /work-order-text-items/7': [409]})
  type('Dent')
  await save()
  const text = {patch: {text: 'Dent'}}
  expect(unsaved(workOrder).refusedTexts).toMatchObject([{...text, item: task}])
  const without = {...workOrder, work_order_task_list_items: []}
  expect(unsaved(without).refusedTexts).toMatchObject([{...text, item: undefined}])
  expect(unsaved({...without, id: 13}).refusedTexts).toEqual([])
})

it('retries an unsent text, but does not overwrite the newer text of a colleague', async () => {
  const {state, answerNext} = await start()
  const item = () => ({...task, text: storedText()})
  type('Dent')
  void save()
  state.isDown = true
  await answerNext()
  state.text = 'Rust'

  // As long as the app doesn't know what the task holds, it replaces nothing.
  void dispatch(sendEntries())
  await answerNext()
  expect([unsaved().delayed.length, shownToast()]).toEqual([1, undefined])
  state.isDown = false
  void dispatch(sendEntries())
  await answerNext()
  expect(entry()).toMatchObject({patch: {text: 'Dent'}, status: 'refused', reason: CONFLICT})
  expect(shownToast()).toBe(`error: Your text for “Damage” of WO-12 was not saved. ${CONFLICT}`)

  dispatch(queueAnswer(12, item(), {text: 'Dent, '})) // still typing
  void save()
  await answerNext()
  expect(entry().reason).toBe(CONFLICT)
  void dispatch(sendEntries())
  await settle()
  expect(state.sent).toEqual([])

  dispatch(queueAnswer(12, item(), {text: 'Dent, rust'}, {hasReadStored: true}))
  void save()
  await answerNext()
  expect(state.sent).toEqual(['Dent, rust'])
})

it('shows the reason for each text that is refused at a retry', async () => {
  const note = {...task, id: 8, display_name: 'Hours'}
  const workOrder = {id: 12, work_order_task_list_items: [{items: [task, note]}]}
  const {answers} = startFakeServer({'get /work-orders/12': [503]})
  type('Dent')
  dispatch(queueAnswer(12, note, {text: '880'}))
  dispatch(sendEntries())
  await settle()
  Object.assign(answers, {
    'get /work-orders/12': [200, workOrder],
    'patch /work-order-text-items/7': [409, {message: 'The task is locked.'}],
    'patch /work-order-text-items/8': [409, {message: 'Too many hours.'}],
  })
  await dispatch(sendEntries())
  expect(shownToast()).toBe(
    'error: Your text for “Damage” of WO-12 was not saved. The task is locked.\n' +
      'Your text for “Hours” of WO-12 was not saved. Too many hours.',
  )
})

it('shows a text as saved, without an error, if only the answer got lost', async () => {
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

it('accepts a text as saved if the server has removed the spaces around it', async () => {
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

it('shows no error if a text was saved and only the reload has failed', async () => {
  const workOrder = {id: 12, work_order_task_list_items: [{items: [task]}]}
  let isLoaded = false
  startFakeServer({
    'patch /work-order-text-items/7': [200, {text: 'Dent'}],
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
const answers = (id: number) => `patch /work-order-state-items/${id}`
const LOOK = 'get /work-orders/12'

/** A server whose work order contains these tasks. */
const holding = (...items: StateTaskItem[]): Answers => ({
  [LOOK]: () => [200, {id: 12, work_order_task_list_items: [{items}]}],
  ...Object.fromEntries(items.map(item => [answers(item.id), body => [200, Object.assign(item, body)]])),
})
const answered = (work_order_state_item_type_id?: STATE_TASK_TYPE_ID, id = guard.id) =>
  ({...guard, id, display_name: `Guard ${id}`, work_order_state_item_type_id}) as StateTaskItem
const press = (work_order_state_item_type_id: STATE_TASK_TYPE_ID, task = guard) =>
  dispatch(queueAnswer(12, task, {work_order_state_item_type_id}))

it('does not treat the user’s own earlier text as the change of a colleague', async () => {
  const held = {...task, text: null as string | null}
  const {answers} = startFakeServer({
    'get /work-orders/12': [200, {id: 12, work_order_task_list_items: [{items: [held]}]}],
    'patch /work-order-text-items/7'() {
      answers['get /work-orders/12'] = [NO_ANSWER]
      return [NO_ANSWER]
    },
  })
  type('Dent')
  await save()
  held.text = 'Dent'
  answers['get /work-orders/12'] = () => [200, {id: 12, work_order_task_list_items: [{items: [held]}]}]
  answers['patch /work-order-text-items/7'] = [409]
  type('Dents')
  await save()
  expect(hasConflict(entry(), held)).toBe(false)
})

it('retries an unsent Pass/Fail answer, but not a refused one', async () => {
  const server = startFakeServer({[LOOK]: [NO_ANSWER], [answers(3)]: [NO_ANSWER]})
  press(Fail)
  await dispatch(sendEntries())
  const item = answered()
  Object.assign(server.answers, holding(item))
  const workOrder = await dispatch(fetchWorkOrder(12))
  expect(unsaved(workOrder).delayed).toMatchObject([{task: {id: 3}}])
  await dispatch(flushAnswers(12))
  expect(unsaved(workOrder).delayed).toEqual([])
  expect(item.work_order_state_item_type_id).toBe(Fail)

  server.answers[answers(3)] = [403]
  press(Pass)
  await dispatch(sendEntries())
  expect(unsaved().refusedPresses).toHaveLength(1)
  expect(item.work_order_state_item_type_id).toBe(Fail)
})

it.each([
  ['a tap', [Pass]],
  ['two quick taps', [Pass, NA]],
])('does not overwrite a colleague’s newer answer after %s on an old screen', async (_, presses) => {
  const item = answered()
  startFakeServer(holding(item))
  await dispatch(fetchWorkOrder(12))
  item.work_order_state_item_type_id = Fail
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 20_000)
  await Promise.all(
    presses.map(value => {
      press(value)
      return dispatch(sendEntries())
    }),
  )
  now.mockRestore()
  expect(item.work_order_state_item_type_id).toBe(Fail)
  expect(unsaved().refusedPresses).toMatchObject([{reason: CONFLICT}])
})

describe('many answers that were given offline', () => {
  const items = [1, 2, 3, 4, 5, 6, 7, 8].map(id => answered(undefined, id))

  async function answerWithoutSignal() {
    const server = startFakeServer(
      Object.fromEntries([LOOK, ...items.map(({id}) => answers(id))].map(name => [name, [NO_ANSWER]])),
    )
    for (const item of items) press(Fail, item)
    await dispatch(sendEntries())
    Object.assign(server.answers, holding(...structuredClone(items)))
    server.requests.length = 0
    return server
  }

  it('are sent with only two loads of the work order', async () => {
    const {requests} = await answerWithoutSignal()
    await dispatch(flushAnswers(12))
    expect(unsaved().delayed).toEqual([])
    expect(requests.filter(request => request === LOOK)).toHaveLength(2)
  })

  it('wait after a 401, and can be retried by the user after a refusal', async () => {
    const server = await answerWithoutSignal()
    const stored = server.answers[LOOK]
    server.answers[LOOK] = [401, {message: 'Unauthorized'}]
    await dispatch(sendEntries())
    expect([unsaved({id: 12, work_order_task_list_items: []}).delayed.length, shownToast()]).toEqual([
      8,
      undefined,
    ])

    server.answers[LOOK] = stored
    for (const {id} of items.slice(0, 5)) server.answers[answers(id)] = [403]
    await dispatch(flushAnswers(12))
    expect(shownToast()).toBe(
      'error: 5 of your answers for WO-12 were not saved. You do not have permission to perform this action.',
    )
    expect(unsaved().delayed).toEqual([])
    expect(unsaved().refusedPresses).toHaveLength(5)

    Object.assign(server.answers, holding(...items))
    dispatch(retryPresses(unsaved().refusedPresses))
    await dispatch(flushAnswers(12))
    expect(unsaved().refusedPresses).toEqual([])
    expect(items[0].work_order_state_item_type_id).toBe(Fail)
  })
})

it('sends an answer again if the server has confirmed but not stored it', async () => {
  const item = answered()
  const server = startFakeServer({...holding(item), [answers(3)]: [200, {}]})
  press(Fail)
  await dispatch(flushAnswers(12))
  expect(unsaved().delayed).toHaveLength(1)
  Object.assign(server.answers, holding(item))
  await dispatch(flushAnswers(12))
  expect([unsaved().delayed, item.work_order_state_item_type_id]).toEqual([[], Fail])
})

it('shows a text as saved if it was changed and changed back while it was being sent', async () => {
  const {state, answerNext} = await start()
  type('Dent')
  void save()
  await answerNext()
  type('Dents')
  type('Dent')
  void save()
  await answerNext()
  await answerNext()
  expect([state.sent, entry().status]).toEqual([['Dent'], 'saved'])
})

it('stops sending the waiting answers after a sign-out', async () => {
  const items = [1, 2, 3, 4, 5].map(id => answered(undefined, id))
  const {answers: replies} = startFakeServer(holding(...items))
  const gates: (() => void)[] = []
  for (const item of items)
    replies[answers(item.id)] = async body => {
      await new Promise<void>(resolve => gates.push(resolve))
      return [200, Object.assign(item, body)]
    }
  for (const item of items) press(Pass, {...item})
  void dispatch(sendEntries())
  await settle()
  dispatch(resetAppState())
  Object.assign(replies, holding(...items))
  dispatch(resumeEntries(5))
  await dispatch(flushAnswers(12))
  for (const item of items) item.work_order_state_item_type_id = NA // by a colleague
  for (let end = gates.pop(); end; end = gates.pop()) {
    end()
    await settle()
  }
  // The first three answers had already been sent, and can't be stopped.
  const held = items.map(item => item.work_order_state_item_type_id)
  expect(held).toEqual([Pass, Pass, Pass, NA, NA])
})

describe('an answer that was being sent when the app was closed', () => {
  const signedOutEntries = () => getState().signedOutEntries.byUser[5]

  function pressAndEndApp(...presses: STATE_TASK_TYPE_ID[]) {
    startFakeServer({})
    jest.useFakeTimers() // Timers that still run end with the app.
    dispatch(removeSignedOutEntries(5))
    Kernel.setClient({request: () => new Promise(() => {})})
    for (const state of presses) {
      press(state)
      dispatch(sendEntries())
    }
    dispatch(resetAppState())
    dispatch(putSignedOutEntries(5, JSON.parse(JSON.stringify(signedOutEntries()))))
    jest.useRealTimers()
  }

  it.each([
    ['is sent after the restart', [Pass], undefined, [Pass]],
    ['replaces an earlier answer of the same user after the restart', [Fail, Pass], Fail, [Pass]],
    ['is not sent again if the server already has it', [Pass], Pass, []],
  ])('%s', async (_, presses, held, sent) => {
    pressAndEndApp(...presses)
    const {bodies} = startFakeServer(holding(answered(held)))
    dispatch(resumeEntries(5))
    await settle()
    expect(bodies.filter(Boolean)).toEqual(sent.map(state => ({work_order_state_item_type_id: state})))
    expect(shownToast()).toBeUndefined()
    dispatch(resetAppState())
    expect(signedOutEntries()).toBeUndefined()
  })

  it('replaces a newer answer only if the user tries again', async () => {
    pressAndEndApp(Fail, Pass)
    const item = answered(NA)
    startFakeServer(holding(item))
    dispatch(resumeEntries(5))
    await settle()
    expect(shownToast()).toContain(CONFLICT)
    expect(item.work_order_state_item_type_id).toBe(NA)
    dispatch(retryPresses(unsaved().refusedPresses))
    await dispatch(flushAnswers(12))
    expect(item.work_order_state_item_type_id).toBe(Pass)
  })

  it('is sent after the next sign-in if the session has ended', async () => {
    pressAndEndApp(Fail)
    const server = startFakeServer({[LOOK]: [401, {message: SIGN_IN_ENDED}]})
    dispatch(resumeEntries(5))
    await settle()
    expect(shownToast()).toContain(SIGN_IN_ENDED)
    dispatch(resetAppState())
    const item = answered()
    Object.assign(server.answers, holding(item))
    dispatch(resumeEntries(5))
    await settle()
    expect(item.work_order_state_item_type_id).toBe(Fail)
  })

  it('waits while offline, even after another restart, and is not retried after a refusal', async () => {
    pressAndEndApp(Fail, Pass)
    startFakeServer({[LOOK]: [NO_ANSWER]})
    dispatch(resumeEntries(5))
    await settle()
    expect(shownToast()).toBeUndefined()

    const refusal = {[answers(3)]: [409, {message: 'The task is locked.'}]} as Answers
    const {requests} = startFakeServer({...holding(answered(Fail)), ...refusal})
    dispatch(resumeEntries(5))
    await settle()
    expect(shownToast()).toBe('error: Your answer for “Guard 3” of WO-12 was not saved. The task is locked.')
    await dispatch(sendEntries())
    expect(requests.filter(request => request.startsWith('patch'))).toHaveLength(1)
    dispatch(removeSignedOutEntries(5))
  })
})
