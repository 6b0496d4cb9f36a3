import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {Kernel} from '@/api/request/Kernel'
import type {ApiResponse} from '@/api/request/send'
import type {AssetRecord} from '@/api-types/assets'
import root from '@/store'

import {AssetPicker, type AssetPickerProps} from './AssetPicker'

jest.mock('@/platform/logError')

const asset = (asset_id: number, custom_name: string, more?: Partial<AssetRecord>) =>
  ({asset_id, custom_name, ...more}) as AssetRecord

/** The requests to the server. Each has a function to answer it. */
let asked: {url: string; answer: (content: unknown, status?: number) => Promise<void>}[]

beforeEach(() => {
  jest.useFakeTimers()
  asked = []
  Kernel.setOverrideUrlRoot('')
  Kernel.setClient({
    request: ({url}) =>
      new Promise<ApiResponse>(resolve => {
        const answer = (content: unknown, status = 200) =>
          act(async () => resolve({status, ok: status < 300, content, headers: {}}))
        asked.push({url, answer})
      }),
  })
})
afterEach(() => jest.useRealTimers())

const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

async function open(props: Partial<AssetPickerProps>) {
  render(
    <Provider store={root.store}>
      <AssetPicker isVisible companyId={9} {...props} />
    </Provider>,
  )
  await wait(1000)
}

async function type(text: string, waitsForMs = 500) {
  fireEvent.changeText(screen.getByPlaceholderText('Search Items'), text)
  await wait(waitsForMs)
}

it('searches for the latest text and ignores late answers to earlier searches', async () => {
  await open({deferLoading: true})
  await type('Li')
  expect(asked).toHaveLength(0)
  expect(screen.getByText('Begin typing to search for an asset')).toBeTruthy()

  await type('Lift #5')
  await type('Loader')
  expect(asked.map(({url}) => url.split('/assets')[1])).toEqual(['?search=Lift%20%235', '?search=Loader'])
  await asked[1].answer([asset(2, 'Loader 2')])
  await asked[0].answer([asset(1, 'Lift 1')])
  expect(screen.getByText('Loader 2')).toBeTruthy()
  expect(screen.queryByText('Lift 1')).toBeNull()

  await type('Loaders')
  await type('Lo', 0)
  await asked[2].answer([asset(3, 'Loader 3')])
  expect(screen.getByText("No asset could be found matching 'Lo'")).toBeTruthy()
})

it('shows an error instead of "No asset could be found" if a search fails, and can retry it', async () => {
  await open({deferLoading: true})
  await type('Loader')
  await asked[0].answer(undefined, 503)
  expect(screen.getByText('The assets could not be loaded.')).toBeTruthy()
  expect(screen.queryByText(/No asset could be found/)).toBeNull()

  fireEvent.press(screen.getByText('Try again'))
  await asked[1].answer([asset(2, 'Loader 2')])
  expect(screen.getByText('Loader 2')).toBeTruthy()
  expect(screen.queryByText('The assets could not be loaded.')).toBeNull()
})

it("filters the branch's serviced assets by plain text", async () => {
  await open({branchId: 3})
  expect(asked.map(({url}) => url)).toEqual(['/companies/9/serviced-assets?branch_id=3'])
  const make = {equipment_make_id: 2, name: 'Genie'}
  await asked[0].answer([
    asset(71, 'Lift (old)', {make, model: 'GS-2632'}),
    asset(72, 'Lift', {vin: 'V.1', serial_number: 'S9'}),
  ])
  expect(screen.getByText('Genie GS-2632 • 71')).toBeTruthy()
  expect(screen.getByText('V.1')).toBeTruthy()

  const found = async (text: string) => {
    await type(text)
    return screen.queryAllByTestId(/^asset-picker-list-item/).map(({props}) => Number(props.testID.slice(-2)))
  }
  expect(await found('(OLD')).toEqual([71])
  expect(await found('genie gs')).toEqual([71])
  expect(await found('s9')).toEqual([72])
  expect(await found('.*')).toEqual([])
  expect(screen.getByText("No asset could be found matching '.*'")).toBeTruthy()
  expect(asked).toHaveLength(1)
})

it('assigns the selected asset only once on a double tap, and hides the button if none is selected', async () => {
  const [onSelect, actionPress, close] = [jest.fn(), jest.fn(), jest.fn()]
  await open({onSelect, actionPress, close, actionTitle: 'Assign Asset'})
  await asked[0].answer([asset(71, 'Lift')])

  fireEvent.press(screen.getByText('Lift'))
  fireEvent.press(screen.getByText('Lift'))
  expect(screen.queryByText('Assign Asset')).toBeNull()
  expect(onSelect).toHaveBeenCalledTimes(2)

  fireEvent.press(screen.getByText('Lift'))
  const assign = screen.getByText('Assign Asset')
  await act(async () => {
    fireEvent.press(assign)
    fireEvent.press(assign) // before the button is drawn anew
  })
  expect(actionPress.mock.calls[0][0]).toMatchObject({asset_id: 71})
  expect([actionPress, close].map(({mock}) => mock.calls.length)).toEqual([1, 1])
})
