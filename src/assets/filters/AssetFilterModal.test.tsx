import {ApolloProvider} from '@apollo/client/react'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {createRef} from 'react'
import {Provider} from 'react-redux'

import {heapEvent} from '@/analytics/heapEvent'
import {createApolloClient} from '@/api/graphql/createApolloClient'
import root from '@/store'
import type {SheetHandle} from '@/ui-kit/Sheet'
import {ThemeManager} from '@/ui-kit/theme/ThemeManager'

import {AssetSearchProvider} from '../fleet/searchState'
import {AssetFilterModal} from './AssetFilterModal'

jest.mock('@/analytics/heapEvent', () => ({heapEvent: jest.fn()}))
jest.useFakeTimers()
jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))
Object.assign(globalThis, {WebSocket: class {}, navigator: {userAgent: ''}})

const LABELS: Record<string, string[]> = {
  BRANCHES: ['Wichita', 'Omaha', 'Tulsa'],
  COMPUTED_STATUS: ['Running', 'Idling', 'Off'],
}

let isOutOfOrder = false
globalThis.fetch = (async (_url: string, {body}: {body: string}) => {
  if (isOutOfOrder) return new Response('Out of order', {status: 500})
  const {identifier} = JSON.parse(body).variables
  const entries = LABELS[identifier].map(label => ({
    id: label.toUpperCase(),
    label,
    count: 4,
    isSelected: false,
  }))
  const facet = {__typename: 'RefinementSelectFacet', identifier, label: '', type: '', display: '', entries}
  const summary = {__typename: 'Summary', total: 12, appliedFilters: []}
  return Response.json({data: {assets: {__typename: 'AssetSearch', summary, facet}}})
}) as unknown as typeof fetch

const press = async (target: Parameters<typeof fireEvent.press>[0]) => {
  fireEvent.press(target)
  await act(() => jest.advanceTimersByTimeAsync(1000))
}
const openFacet = (name: string) => press(screen.getByRole('button', {name: new RegExp(`^${name}`)}))
const goBack = () => press(screen.getAllByRole('button', {name: 'Back'}).at(-1)!)
const values = () => screen.queryAllByText(/ \(4\)$/).map(({props}) => props.children)

it('retries failed filter values, lists selected ones first and reports the filters to analytics', async () => {
  const modal = createRef<SheetHandle>()
  const {client} = createApolloClient(async () => 'token')
  const onClose = jest.fn()
  render(
    <ThemeManager>
      <Provider store={root.store}>
        <ApolloProvider client={client}>
          <AssetSearchProvider initial={{filters: [{identifier: 'COMPUTED_STATUS', value: 'RUNNING'}]}}>
            <AssetFilterModal
              bottomSheetModalRef={modal}
              onCloseFilterModal={onClose}
              loading={false}
              totalAssetCount={1234}
            />
          </AssetSearchProvider>
        </ApolloProvider>
      </Provider>
    </ThemeManager>,
  )
  await act(async () => modal.current!.setModalVisible(true))
  isOutOfOrder = true
  await openFacet('Status')
  expect(values()).toEqual([])
  isOutOfOrder = false
  await press(screen.getByRole('button', {name: 'Try again'}))
  expect(values()).toEqual(['Running (4)', 'Idling (4)', 'Off (4)'])
  await press(screen.getByText('Off (4)'))
  expect(values()).toEqual(['Running (4)', 'Idling (4)', 'Off (4)'])

  await goBack()
  await openFacet('Asset Locations')
  await press(screen.getByText('Tulsa (4)'))
  await goBack()
  expect(screen.getByText('Filters (2)')).toBeTruthy()
  await openFacet('Status')
  expect(values()).toEqual(['Off (4)', 'Running (4)', 'Idling (4)'])

  await press(screen.getByText('Show 1,234 Results'))
  expect(jest.mocked(heapEvent).mock.calls).toEqual([
    [
      'AmbrelApp - MapV2 - Touch - Apply Filters',
      {
        number_of_selected_filters: 3,
        filters: 'COMPUTED_STATUS:RUNNING|COMPUTED_STATUS:OFF|BRANCHES:TULSA|',
      },
    ],
  ])
  expect(onClose).toHaveBeenCalledTimes(1)
})
