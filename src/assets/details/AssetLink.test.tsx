import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {Kernel} from '@/api/request/Kernel'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {ImageViewer} from '@/components/ImageViewer'
import root from '@/store'
import {createGeofencesSetData} from '@/store/geofences'

import {AssetLink, AssetLinkConnected, type AssetLinkProps} from './AssetLink'

jest.mock('@/components/ImageViewer', () => ({ImageViewer: jest.fn(() => null)}))

const asset = {asset_id: 7, custom_name: 'EX-7', asset_type_id: 2, tracker_id: 3} as AssetRecord
const street = {street: '1 Main St', city: 'Tulsa', state: {abbreviation: 'OK'}} as Partial<AssetStatusRecord>
const moving = {engine_active: true, speed: 30}

function draw(card: React.JSX.Element) {
  const client = new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})
  return render(
    <QueryClientProvider client={client}>
      <Provider store={root.store}>{card}</Provider>
    </QueryClientProvider>,
  )
}

it.each<[string, string, Partial<AssetRecord>, Partial<AssetStatusRecord>]>([
  ['"Driving" for a moving vehicle', 'Driving', {}, {...street, ...moving}],
  ['the address of a moving machine', '1 Main St\nTulsa, OK', {asset_type_id: 1}, {...street, ...moving}],
  ['"Being Hauled" for a hauled asset', 'Being Hauled', {}, {...street, is_being_hauled: true}],
  ['the state if the rest of the address is unknown', 'OK', {}, {state: street.state}],
  [
    'the name of the geofence, even while the asset is hauled',
    'North Yard',
    {},
    {is_being_hauled: true, geofences: [{geofence_id: 4, name: ''}]},
  ],
])('shows %s', (_, text, fields, assetStatus) => {
  root.store.dispatch(createGeofencesSetData([{geofence_id: 4, name: 'North Yard'}]))
  draw(<AssetLink asset={{...asset, ...fields}} assetStatus={assetStatus} />)
  expect(screen.getByText(text)).toBeTruthy()
})

it('describes its icons for screen readers', () => {
  const keypad = {keypad_id: 1} as unknown as AssetRecord['keypad']
  draw(
    <AssetLink
      asset={{...asset, tracker_id: 5, keypad}}
      assetStatus={{engine_active: true, unplugged: true}}
    />,
  )
  expect(screen.getByLabelText('Keypad, Unplugged, Running')).toBeTruthy()
})

it.each([
  ['its large copy', {large: true}, '/uploads/large/a.jpg'],
  ['the original if there is no large copy', {}, '/uploads/a.jpg'],
])('opens the full-screen photo from %s', (_, copies, path) => {
  const photo = {filename: 'a.jpg', thumbnail: true, small: true, medium: true, ...copies}
  draw(<AssetLink asset={{...asset, photo}} showPhotoPreviewIfPressed />)
  fireEvent.press(screen.getByLabelText('Show photo'))
  expect(jest.mocked(ImageViewer).mock.lastCall?.[0]).toMatchObject({
    uris: [expect.stringMatching(`${path}$`)],
    openIndex: 0,
  })
})

it('shows the id of an asset that has no name', () => {
  draw(<AssetLink asset={{...asset, custom_name: ''}} />)
  expect(screen.getByText('7')).toBeTruthy()
})

it('shows how many open work orders and trouble codes there are, but no zeros', () => {
  const card = (codes: unknown[], openWorkOrderStatusCounts: number) => (
    <AssetLink
      asset={{...asset, diagnostic_codes: codes}}
      openWorkOrderStatusCounts={openWorkOrderStatusCounts}
    />
  )
  draw(card([1, 2], 3))
  expect(screen.getByText('3 Work Order(s) • 2 DTCs')).toBeTruthy()
  draw(card([], 0))
  expect(screen.queryByText(/Work Order|DTCs/)).toBeNull()
})

const navigationWith = (...routeNames: string[]) => {
  const parent = {getState: () => ({routeNames}), getParent: () => undefined}
  return {
    navigate: jest.fn(),
    getState: () => ({routeNames: ['WorkOrders']}),
    getParent: () => parent,
  } as unknown as NonNullable<AssetLinkProps['navigation']> & {navigate: jest.Mock}
}

it('opens the asset details on a press, but only where that screen exists', () => {
  const nowhere = navigationWith('Login')
  draw(<AssetLink asset={asset} navigation={nowhere} />)
  expect(screen.queryByRole('button')).toBeNull()

  const navigation = navigationWith('Login', 'AssetDetailsStack')
  draw(<AssetLink asset={asset} navigation={navigation} />)
  fireEvent.press(screen.getByRole('button'))
  expect(navigation.navigate).toHaveBeenCalledWith('AssetDetailsStack', {
    screen: 'AssetDetails',
    params: {assetId: 7},
  })
})

it('shows each asset with its own count of open work orders', async () => {
  Kernel.setClient({
    request: async ({url}) => ({
      status: 200,
      ok: true,
      headers: {},
      content: [
        {work_order_status_id: 3, status_count: 50},
        {work_order_status_id: 1, status_count: Number(/asset_id=(\d)/.exec(url)?.[1])},
      ],
    }),
  })
  const other = {...asset, asset_id: 8}
  draw(
    <>
      <AssetLinkConnected asset={asset} fetchSilently />
      <AssetLinkConnected asset={other} fetchSilently />
    </>,
  )
  expect(await screen.findByText('7 Work Order(s)')).toBeTruthy()
  expect(await screen.findByText('8 Work Order(s)')).toBeTruthy()
})
