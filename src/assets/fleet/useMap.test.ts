import {act, renderHook} from '@testing-library/react-native'
import type {RefObject} from 'react'

import type {MapHandle, Region} from '@/platform/map.types'

import {examplePoint} from './examples'
import {MURRICA} from './regions'
import {useMap} from './useMap'

const region = (longitude: number): Region => ({
  latitude: 35,
  longitude,
  latitudeDelta: 1,
  longitudeDelta: 1,
})

function open() {
  const flights: Region[] = []
  const corner = {latitude: 0, longitude: 0}
  const getMapBoundaries = jest.fn(async () => ({northEast: corner, southWest: corner}))
  const map = {
    animateToRegion: (to: Region) => void flights.push(to),
    fitToCoordinates() {},
    getMapBoundaries,
    getCamera: async () => ({center: corner, zoom: 5}),
  }
  const ref: RefObject<MapHandle | null> = {current: map}
  let covered = 0
  const {result, rerender} = renderHook(() => useMap(ref, to => ({...to, latitude: to.latitude - covered})))
  return {
    result,
    ref,
    getMapBoundaries,
    lastFlight: () => flights.at(-1),
    flights,
    /** Covers the lower part of the map by this many degrees. */
    cover(degrees: number) {
      covered = degrees
      rerender(undefined)
    },
    doThis: (step: (it: ReturnType<typeof useMap>) => unknown) =>
      act(async () => void (await step(result.current))),
  }
}

it('centers on the assets until the user touches the map, and again after a new search', async () => {
  const {doThis, flights, result} = open()
  await doThis(it => it.setAssetsCenter([examplePoint(1, -100, 30), examplePoint(2, -80, 40)]))
  expect(flights).toEqual([{latitude: 35, longitude: -90, latitudeDelta: 12.5, longitudeDelta: 25}])
  await doThis(it => it.onTouchMap())
  await doThis(it => it.setAssetsCenter([examplePoint(1, -100, 30)]))
  await doThis(it => it.setAssetsCenter([]))
  expect(flights).toHaveLength(1)

  await doThis(it => it.handleSearchChange())
  expect(flights).toHaveLength(1)
  await doThis(it => it.setAssetsCenter([examplePoint(3, -97, 35)]))
  expect(flights[1]).toMatchObject({longitude: -97, latitude: 35})
  await doThis(it => it.onFollowAssetsCenter())
  expect(flights).toHaveLength(2)
  await doThis(it => it.onCenterUserLocation({coords: {latitude: 36, longitude: -96}}))
  await doThis(it => it.onFollowAssetsCenter())
  expect(flights.slice(2)).toEqual([
    {latitude: 36, longitude: -96, latitudeDelta: 0.01, longitudeDelta: 0.01},
    flights[1],
  ])
  expect(result.current.mapState.activeCameraType).toBe('ASSET_CENTER')

  // When a machine drives out of the view, the map follows it only after the user asks for all assets.
  await doThis(it => it.onAssetsMove([examplePoint(3, -98, 35)]))
  expect(flights).toHaveLength(4)
  await doThis(it => it.onFollowAssetsCenter())
  await doThis(it => it.onFollowAssetsCenter())
  expect(flights.slice(4)).toMatchObject([{longitude: -98, latitude: 35}])
})

it('centers on assets that were loaded before the map was ready', async () => {
  const {doThis, flights, ref} = open()
  const map = ref.current
  ref.current = null
  await doThis(it => it.setAssetsCenter([examplePoint(1, -97, 35)]))
  expect(flights).toEqual([])
  ref.current = map
  await doThis(it => it.onMapReady())
  expect(flights).toMatchObject([{longitude: -97, latitude: 35}])
})

it('keeps its position when the map is reopened, even if less of it is covered', async () => {
  const {doThis, flights, cover} = open()
  cover(5)
  await doThis(it => it.setAssetsCenter([examplePoint(1, -97, 35)]))
  cover(0)
  await doThis(it => it.onMapReady())
  expect(flights[1]).toEqual(flights[0])
})

it('returns to the previous map region when an asset is unselected', async () => {
  const {doThis, lastFlight, result} = open()
  await doThis(it => it.onRegionChangeComplete(region(-90)))
  await doThis(it => it.onAssetMarkerPress(examplePoint(7, -97, 35)))
  expect(lastFlight()).toMatchObject({longitude: -97, longitudeDelta: 0.005})
  await doThis(it => it.onRegionChangeComplete(region(-97)))
  await doThis(it => it.onAssetMarkerPress(examplePoint(8, -96, 35)))
  expect(result.current.mapState).toMatchObject({activeAssetId: 8, activeCameraType: 'ASSET_FOCUS'})
  await doThis(it => it.onAssetMarkerPress())
  expect(lastFlight()).toEqual(region(-97))
  expect(result.current.mapState).toMatchObject({activeAssetId: null, activeCameraType: 'USER_CONTROL'})
  await doThis(it => it.setAssetsCenter([examplePoint(1, -100, 30), examplePoint(2, -80, 40)]))
  await doThis(it => it.onAssetMarkerPress())
  expect(lastFlight()).toEqual(MURRICA)
  await doThis(it => it.setAssetsCenter([examplePoint(1, -97, 35), examplePoint(2, 174, -41)]))
  await doThis(it => it.onAssetMarkerPress())
  expect(lastFlight()).toMatchObject({longitude: -141.5, latitude: -3})
})

it('keeps the latest map region if the answer for an earlier one arrives later', async () => {
  const {doThis, result, getMapBoundaries} = open()
  const corner = {latitude: 0, longitude: 0}
  let answer = () => {}
  getMapBoundaries.mockReturnValueOnce(
    new Promise(resolve => (answer = () => resolve({northEast: corner, southWest: corner}))),
  )
  let first: Promise<void> | undefined
  await doThis(it => void (first = it.onRegionChangeComplete(region(-90))))
  await doThis(it => it.onRegionChangeComplete(region(-80)))
  answer()
  await act(() => first!)
  getMapBoundaries.mockRejectedValueOnce(new Error('The map is gone'))
  await doThis(it => it.onRegionChangeComplete(region(-70)))
  expect(result.current.mapState.activeRegion).toEqual(region(-80))
})
