import {ApolloClient, ApolloLink, InMemoryCache, Observable} from '@apollo/client'
import {ApolloProvider} from '@apollo/client/react'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {useRef} from 'react'
import {View} from 'react-native'

import {exampleHit, examplePoint} from '@/assets/fleet/examples'
import {useMap} from '@/assets/fleet/useMap'
import type {MapHandle, MapKit} from '@/platform/map.types'

import {FleetMap} from './FleetMap'

const mockDrawn: string[] = []
jest.mock('@/platform/map', () => {
  const kit = jest.requireActual<MapKit>('@/platform/map')
  const MapMarker: MapKit['MapMarker'] = props => {
    mockDrawn.push(props.accessibilityLabel!)
    return <kit.MapMarker {...props} />
  }
  return {...kit, MapMarker}
})
jest.mock('./GeofenceMarkers', () => ({GeofenceMarkers: () => null}))
Object.assign(globalThis, {navigator: {userAgent: ''}}) // Jest has no navigator, but the Apollo client reads it.
jest.useFakeTimers()

let asked: string[] = []
let report = (_assetId: string, _lat: number) => {}
const link = new ApolloLink(
  ({operationName, variables: {id}}) =>
    new Observable(observer => {
      if (operationName === 'AssetLocationUpdates') {
        report = (assetId, lat) => observer.next({data: {assetLocation: {assetId, lat, lng: 10}}})
        return
      }
      asked.push(`${operationName} ${id}`)
      observer.next({data: {asset: exampleHit(id, {customName: `EX-${id}`})}})
      observer.complete()
    }),
)

const FLEET = [
  examplePoint(1, 10, 50),
  examplePoint(2, 60, 20),
  examplePoint(3, -90, 30),
  examplePoint(4, -90, 30),
]

const ignore = () => {}

function Screen() {
  const mapRef = useRef<MapHandle>(null)
  return (
    <FleetMap
      mapRef={mapRef}
      map={useMap(mapRef)}
      points={FLEET}
      isLoading={false}
      onTouchStart={ignore}
      onPressMarker={ignore}
    />
  )
}

it('redraws and reloads only the marker of the asset that has moved', async () => {
  const client = new ApolloClient({link, cache: new InMemoryCache()})
  render(
    <ApolloProvider client={client}>
      <Screen />
    </ApolloProvider>,
  )
  /** Fires an event on the innermost view, from which it reaches the map and its frame. */
  const fire = (event: string, value: object) =>
    fireEvent(screen.UNSAFE_getAllByType(View).at(-1)!, event, value)
  fire('layout', {nativeEvent: {layout: {width: 390, height: 700}}})
  const moveMap = (longitude: number) =>
    act(async () => {
      fire('regionChangeComplete', {latitude: 0, longitude, latitudeDelta: 170, longitudeDelta: 350})
      await jest.advanceTimersByTimeAsync(10)
    })
  await moveMap(0)
  expect(mockDrawn.sort()).toEqual(['2 assets', 'EX-1', 'EX-2'])

  mockDrawn.length = 0
  await moveMap(1)
  report('1', 51)
  await act(() => jest.advanceTimersByTimeAsync(3000))
  expect(mockDrawn).toEqual(['EX-1'])
  expect(asked.sort()).toEqual(['FetchHoverCardAsset 1', 'FetchHoverCardAsset 1', 'FetchHoverCardAsset 2'])
})
