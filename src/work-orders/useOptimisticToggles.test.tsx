import {act, renderHook} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {NO_ANSWER, shownToast, startFakeServer} from '@/api/thunks/fakeServer'
import {addTag, loadWorkOrder, removeTag} from '@/api/thunks/workOrders'
import type {CompanyTag, WorkOrder} from '@/api-types/workOrders'
import root from '@/store'
import {useAppSelector} from '@/store/hooks'
import {FORBIDDEN} from '@/store/toast'

import {useOptimisticToggles} from './useOptimisticToggles'

jest.mock('@/platform/logError')

const tagOf = (id: number) => ({id, name: `Tag ${id}`}) as CompanyTag
const POST = 'post /work-orders/12/tags'
const GET = 'get /work-orders/12'

/** Opens the tags of a work order, which has the tag 1. The server answers each added tag when the test says so. */
async function open() {
  let tags = [tagOf(1)]
  const remove = (id: number) => () => {
    tags = tags.filter(tag => tag.id !== id)
    return [204] as [number]
  }
  const waiting: ((status: number) => void)[] = []
  const server = startFakeServer({
    [GET]: () => [200, {id: 12, tags}],
    [POST]: tag =>
      new Promise(resolve =>
        waiting.push(status => {
          if (status < 400) tags.push(tag as CompanyTag)
          resolve([status, tag])
        }),
      ),
    'delete /work-orders/12/tags/1': remove(1),
    'delete /work-orders/12/tags/3': remove(3),
  })
  await root.store.dispatch(loadWorkOrder(12))

  const wrapper = ({children}: PropsWithChildren) => <Provider store={root.store}>{children}</Provider>
  const useTags = () => {
    const workOrder: WorkOrder = useAppSelector(({workOrders}) => workOrders.byId[12])
    return useOptimisticToggles<CompanyTag>({
      workOrder,
      idOf: tag => tag.id,
      idsOn: held => held.tags.map(({id}) => id),
      turn: ({entry, turnsOn}) => (turnsOn ? addTag(12, entry) : removeTag(12, entry.id)),
    })
  }
  const {result} = renderHook(useTags, {wrapper})
  return {
    ...server,
    saved: () => tags.map(({id}) => id),
    /** A colleague adds a tag, and the app doesn't hear of it. */
    addElsewhere: (id: number) => tags.push(tagOf(id)),
    shown: () => result.current.ids,
    press: (id: number) => act(async () => void result.current.press(tagOf(id))),
    /** Answers the oldest request for a new tag. */
    answer: (status: number) => act(async () => waiting.shift()!(status)),
  }
}

it('shows each tap at once, and sends the changes one after the other', async () => {
  const {press, answer, shown, saved, requests} = await open()
  await press(2)
  await press(3)
  await press(1)
  await press(3)
  expect(shown()).toEqual([2])
  expect(requests.filter(name => name === POST)).toHaveLength(1)
  await answer(201)
  await answer(201)
  expect(shown()).toEqual([2])
  expect(saved()).toEqual([2])
})

it.each([
  [409, `error: ${CHANGE_FAILED}`],
  [403, `warning: ${FORBIDDEN}`],
])(
  'keeps the error message of a refused change (%i) while later changes are sent',
  async (status, message) => {
    const {press, answer, shown} = await open()
    await press(2)
    await press(3)
    await answer(status)
    await press(4)
    expect(shownToast()).toBe(message)
    await answer(201)
    await answer(201)
    expect(shownToast()).toBe(message)
    expect(shown()).toEqual([1, 3, 4])

    await press(5)
    expect(shownToast()).toBeUndefined()
  },
)

it('does not add a tag that a colleague has already added', async () => {
  const {press, addElsewhere, shown, requests} = await open()
  addElsewhere(2)
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 20_000)
  await press(2)
  now.mockRestore()
  expect(shown()).toEqual([1, 2])
  expect(requests).not.toContain(POST)
})

it('does not add a tag twice after a lost answer', async () => {
  const {press, answer, shown, saved, requests} = await open()
  await press(2)
  await press(3)
  await answer(NO_ANSWER) // the server has added the tag
  await answer(201)
  expect([shown(), saved()]).toEqual([
    [1, 2, 3],
    [1, 2, 3],
  ])
  expect(requests.filter(name => name === POST)).toHaveLength(2)
  expect(shownToast()).toBeUndefined()
})

it('does not add a tag twice even if the check after a lost answer keeps failing', async () => {
  const {press, answer, answers, requests, shown} = await open()
  const load = answers[GET]
  answers[GET] = [503]
  await press(2)
  await answer(NO_ANSWER) // the server has added the tag
  await press(2)
  expect(shown()).toEqual([1])
  expect(shownToast()).toBe(`error: ${CHANGE_FAILED}`)

  answers[GET] = load
  await press(2)
  expect(shown()).toEqual([1, 2])
  expect(requests.filter(name => name === POST)).toHaveLength(1)
  expect(shownToast()).toBeUndefined()
})
