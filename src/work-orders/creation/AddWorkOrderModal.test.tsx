import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import type {AssetRecord} from '@/api-types/assets'
import type {AuthUser} from '@/api-types/people'
import type {WorkOrder} from '@/api-types/workOrders'
import {BuildConfig} from '@/config/BuildConfig'
import {setTokenSource} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {dialogs} from '@/platform/dialogs'
import {photos} from '@/platform/photos'
import {putFile} from '@/platform/putFile'
import root, {resetAppState} from '@/store'
import {authSetUser} from '@/store/auth'

import {AddWorkOrderModal} from './AddWorkOrderModal'

jest.mock('@/platform/fileStore', () => ({fileStore: {}}))
jest.mock('@/platform/photos', () => ({photos: {choosePhotos: jest.fn()}}))
jest.mock('@/platform/cameraRoll', () => ({
  cameraRoll: {getPhotos: async () => ({entries: [], hasNextPage: false})},
}))
jest.mock('@/platform/putFile', () => ({putFile: jest.fn(async () => {})}))
jest.mock('@/platform/logError', () => ({logError: jest.fn()}))

const asset = {
  asset_id: 7,
  custom_name: 'Loader 5',
  service_branch: {branch_id: 3, name: 'Tulsa, OK'},
} as AssetRecord

/** How a request fails. Each request takes the next fault from its list. */
type Fault = 'refused' | 'broken' | 'answer lost' | 'offline'
let faults: Record<string, Fault[]>
let created: Partial<WorkOrder>[]

const answer = (status: number, body?: unknown) =>
  ({
    ok: status < 400,
    status,
    headers: new Headers(),
    text: async () => JSON.stringify(body),
    json: async () => body,
  }) as Response

function serve(request: string, body: string) {
  if (request.startsWith('GET /uploads')) {
    const names = new URLSearchParams(request.split('?')[1]).get('file')!.split(',')
    return Object.fromEntries(
      names.map(name => [
        name,
        {upload_url: `https://files/${name}`, download_url: `https://cdn/new-${name}`},
      ]),
    )
  }
  if (request.startsWith('GET /work-orders?'))
    return created.map(workOrder => ({...workOrder, due_date: workOrder.due_date?.replace(/\.\d+Z/, 'Z')}))
  if (request !== 'POST /work-orders') return []
  created.push({id: 100 + created.length, ...JSON.parse(body)})
  return created.at(-1)
}

async function fetchMock(url: string, {method = 'GET', body}: RequestInit = {}) {
  const request = `${method} ${url.replace('https://api.test', '')}`
  const fault = faults[request.split('?')[0]]?.shift()
  if (fault === 'offline') throw new TypeError('Network request failed')
  if (fault === 'refused') return answer(400, {message: 'No branch'})
  if (fault === 'broken') return answer(500)
  const content = serve(request, body as string)
  if (fault === 'answer lost') throw new TypeError('Network request failed')
  return answer(200, content)
}

const close = jest.fn()
/** The user has opened another screen in the meantime, so a toast must tell them the result. */
const navigation = {getState: () => ({routeNames: ['WorkOrderDetailsStack']}), isFocused: () => false}

afterEach(() => jest.useRealTimers())
beforeEach(async () => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  faults = {}
  created = []
  global.fetch = fetchMock as typeof fetch
  Object.assign(BuildConfig, {apiUrl: 'https://api.test'})
  setTokenSource(async () => 'token')
  root.store.dispatch(resetAppState())
  root.store.dispatch(
    authSetUser({user_id: 5, company_id: 9, first_name: 'Ann', last_name: 'Lee'} as AuthUser),
  )
  render(
    <QueryClientProvider client={new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})}>
      <Provider store={root.store}>
        <AddWorkOrderModal isVisible close={close} navigation={navigation as never} defaultAsset={asset} />
      </Provider>
    </QueryClientProvider>,
  )
  await screen.findByText('No photos in camera roll')
  fireEvent.changeText(screen.getByLabelText('Description (Required)'), ' Leaks oil ')
})

const typedText = () => screen.getByLabelText('Description (Required)').props.value

/** Presses the button, and waits for this message to the user. */
async function submit(message: string) {
  fireEvent.press(screen.getByRole('button', {name: 'Submit Work Order'}))
  await waitFor(() => expect(root.store.getState().toast.message.text).toContain(message))
}

const NOT_CREATED = 'There was an error creating the work order. Please try again.'
const CREATED = 'Successfully Created WO-100'

it('sends all entries, and both photos if they have the same file name', async () => {
  const photo = {filename: 'image.jpg', mime: 'image/jpeg', width: 4, height: 3}
  jest.mocked(photos.choosePhotos).mockResolvedValue([
    {...photo, path: 'file:///a/image.jpg', size: 10},
    {...photo, path: 'file:///b/image.jpg', size: 20},
  ])
  fireEvent.press(screen.getByRole('button', {name: 'Choose photos'}))
  await screen.findAllByRole('button', {name: /^Remove photo/})
  fireEvent.press(screen.getByText('Assign Users'))
  fireEvent.press(await screen.findByText('Join Work Order'))
  fireEvent.press(screen.getAllByRole('button', {name: 'Close'}).at(-1)!)
  await screen.findByText('1 Assigned')

  await submit(CREATED)
  expect(created).toEqual([
    {
      id: 100,
      asset_id: 7,
      branch_id: 3,
      description: ' Leaks oil ',
      due_date: expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/),
      severity_level_id: 1,
      urgency_level_id: 3,
      user_ids_to_assign: [5],
      work_order_files: [
        {
          mime_type: 'image/jpeg',
          original_filename: 'image.jpg',
          size_bytes: 10,
          url: expect.stringMatching(/\/uploads\/new-image\.jpg$/),
        },
        {
          mime_type: 'image/jpeg',
          original_filename: 'image.jpg',
          size_bytes: 20,
          url: expect.stringMatching(/\/uploads\/new-image-2\.jpg$/),
        },
      ],
    },
  ])
  expect(putFile).toHaveBeenCalledTimes(2)
})

it.each<[string, Record<string, Fault[]>, string[]]>([
  ['refused at first', {'POST /work-orders': ['refused']}, ['No branch', CREATED]],
  ['server error', {'POST /work-orders': ['broken', 'offline']}, [NOT_CREATED, NOT_CREATED, CREATED]],
  ['lost answer', {'POST /work-orders': ['answer lost']}, [CREATED]],
  [
    'lost answer, then offline',
    {'POST /work-orders': ['answer lost'], 'GET /work-orders': ['offline', 'offline']},
    [NOT_CREATED, NOT_CREATED, CREATED],
  ],
  [
    'server error for a user who may not list work orders',
    {'POST /work-orders': ['broken'], 'GET /work-orders': ['refused', 'refused']},
    [NOT_CREATED, CREATED],
  ],
])('creates one work order and keeps the entries until then: %s', async (_, plan, outcomes) => {
  faults = plan
  for (const outcome of outcomes) {
    expect(close).not.toHaveBeenCalled()
    expect(typedText()).toBe(' Leaks oil ')
    await submit(outcome)
  }
  expect(close).toHaveBeenCalledTimes(1)
  expect(created).toHaveLength(1)
})

it('creates no work order if another user signs in during the photo upload', async () => {
  jest
    .mocked(photos.choosePhotos)
    .mockResolvedValue([{filename: 'a.jpg', path: 'file:///a.jpg', mime: 'image/jpeg', width: 4, height: 3}])
  fireEvent.press(screen.getByRole('button', {name: 'Choose photos'}))
  await screen.findByRole('button', {name: 'Remove photo 1'})
  jest.mocked(putFile).mockImplementationOnce(async () => {
    Object.assign(KernelAuthentication, {getUserId: () => 6})
    root.store.dispatch(resetAppState())
  })
  await act(async () => fireEvent.press(screen.getByRole('button', {name: 'Submit Work Order'})))
  await waitFor(() => expect(screen.getByRole('button', {name: 'Submit Work Order'})).toBeEnabled())
  expect(putFile).toHaveBeenCalledTimes(1)
  expect(created).toEqual([])
  expect(root.store.getState().toast.isVisible).toBe(false)
})

it('warns that the latest changes were not saved if the first try already created the work order', async () => {
  faults = {'POST /work-orders': ['answer lost'], 'GET /work-orders': ['offline']}
  await submit(NOT_CREATED)
  fireEvent.changeText(screen.getByLabelText('Description (Required)'), 'Leaks coolant')
  await submit('WO-100 was already created on your last try, without your latest changes.')
  expect(typedText()).toBe('Leaks coolant')
  expect([close.mock.calls.length, created.length]).toEqual([0, 1])
})

it('asks before it discards entries, but not if nothing was entered', async () => {
  const ask = jest.spyOn(dialogs, 'ask').mockResolvedValue(0)
  const leave = () => act(async () => fireEvent.press(screen.getByRole('button', {name: 'Close'})))
  await leave()
  expect([close.mock.calls.length, typedText()]).toEqual([0, ' Leaks oil '])
  ask.mockResolvedValueOnce(1)
  await leave()
  expect(close).toHaveBeenCalledTimes(1)

  fireEvent.changeText(screen.getByLabelText('Description (Required)'), '')
  await leave()
  expect([close, ask].map(({mock}) => mock.calls.length)).toEqual([2, 2])

  fireEvent.press(screen.getByText('Include Asset?'))
  await leave()
  expect(ask).toHaveBeenCalledTimes(3)
})
