import type {Region} from '@/platform/map.types'

import {createClusterer, getClusterRadius, isCluster, type MapItem} from './clusters'
import {examplePoint} from './examples'

const WIDTH = 390

/** Returns what a phone's map shows at this place and zoom. */
function view(longitude: number, latitude: number, zoom: number) {
  const delta = (360 * WIDTH) / (256 * 2 ** zoom)
  const [center, half] = [{longitude, latitude}, delta / 2]
  return {
    activeRegion: {...center, longitudeDelta: delta, latitudeDelta: delta},
    activeBounds: {
      southWest: {latitude: latitude - half, longitude: longitude - half},
      northEast: {latitude: latitude + half, longitude: longitude + half},
    },
    activeCamera: {center, zoom},
  }
}

const viewOf = ({longitude, latitude, longitudeDelta}: Region) =>
  view(longitude, latitude, Math.log2((360 * WIDTH) / (256 * longitudeDelta)))

const count = (item: MapItem) => (isCluster(item) ? item.properties.point_count : 1)
/** 30 machines in Tulsa, 20 in Wichita, one on the road. */
const fleet = Array.from({length: 51}, (_, index) => {
  if (index === 50) return examplePoint(51, -99.5, 34)
  const [longitude, latitude] = index < 30 ? [-95.92, 36.17] : [-97.33, 37.74]
  return examplePoint(index + 1, longitude + (index % 6) / 2000, latitude + (index % 5) / 2000)
})

it('groups nearby assets into clusters and splits them on zooming in', () => {
  const gather = createClusterer()
  const far = gather(fleet, view(-97, 36, 6), WIDTH)
  expect(far.map(count).sort()).toEqual([1, 20, 30])
  expect(far.find(item => !isCluster(item))).toBe(fleet[50])

  const tulsa = far.find(item => count(item) === 30)!
  const region = isCluster(tulsa) && tulsa.properties.getExpansionRegion()
  if (!region) throw new Error('No cluster')
  const near = gather(fleet, viewOf(region), WIDTH)
  expect(near).toEqual(fleet.slice(0, 30))
})

it('reuses clusters that look the same after the map or some assets moved a little', () => {
  const gather = createClusterer()
  const before = gather(fleet, view(-97, 36, 6), WIDTH)
  const moved = fleet.map(asset => {
    const [longitude, latitude] = asset.geometry.coordinates
    return asset.id % 10 === 1 ? examplePoint(asset.id, longitude + 0.001, latitude) : asset
  })
  const after = gather(moved, view(-97.2, 36.1, 6), WIDTH)
  const clusters = after.filter(isCluster)
  expect(clusters).toHaveLength(2)
  for (const cluster of clusters) expect(before).toContain(cluster)
  expect(after).toContain(moved[50])
  // The cluster is an old object, but it knows the new places of its assets.
  const yard = clusters.find(item => count(item) === 30)!.properties.getExpansionRegion()
  expect(yard.longitude).toBeCloseTo(-95.92 + 0.0015, 5)
})

it('shows an asset beside its cluster after it has driven away slowly', () => {
  const gather = createClusterer()
  const drive = (kilometers: number) =>
    fleet.map(asset => (asset.id === 1 ? examplePoint(1, -95.92 + kilometers / 90, 36.17) : asset))
  const steps = Array.from({length: 101}, (_, km) => gather(drive(km), view(-97, 36, 6), WIDTH).map(count))
  expect(steps[0].sort()).toEqual([1, 20, 30])
  expect(steps[100].sort()).toEqual([1, 1, 20, 29])
})

it('gives a cluster a new id when an asset has left it', () => {
  const gather = createClusterer()
  const yard = Array.from({length: 10}, (_, index) => examplePoint(index + 1, -95.92, 36.17))
  const [[full], [left]] = [yard, yard.slice(1)].map(assets => gather(assets, view(-97, 36, 6), WIDTH))
  expect([full, left].map(count)).toEqual([10, 9])
  expect(left.id).not.toBe(full.id)
})

it('groups 1,000 assets in one yard into clusters that split up within three presses', () => {
  const yard = Array.from({length: 1000}, (_, index) =>
    examplePoint(index + 1, -95.92 + (index % 40) / 6000, 36.17 + Math.floor(index / 40) / 4000),
  )
  const gather = createClusterer()
  let items = gather(yard, view(-95.9167, 36.173, 16), WIDTH)
  expect(items.length).toBeLessThan(150)
  expect(items.map(count).reduce((sum, each) => sum + each)).toBe(1000)

  for (let press = 0; press < 3 && items.some(isCluster); press++) {
    items = gather(yard, viewOf(items.find(isCluster)!.properties.getExpansionRegion()), WIDTH)
  }
  expect(items.length).toBeGreaterThan(1)
  expect(items.some(isCluster)).toBe(false)
})

it('shows nothing until the bounds and the width of the map are known', () => {
  const {activeRegion, activeBounds} = view(-97, 36, 6)
  expect(createClusterer()(fleet, {activeRegion}, WIDTH)).toEqual([])
  expect(createClusterer()(fleet, {activeRegion, activeBounds}, 0)).toEqual([])
})

it.each([
  [{zoom: 14.5}, 0.5],
  [{zoom: 14}, 10],
  [{zoom: 11}, 15],
  [{zoom: 9}, 20],
  [{zoom: 8}, 40],
  [{zoom: 0, altitude: 2000}, 0.5],
  [{altitude: 3000}, 10],
  [{altitude: 200_000}, 15],
  [{altitude: 1_000_000}, 20],
  [{altitude: 4_000_000}, 40],
  [{}, 40],
  [undefined, undefined],
])('clusters assets for the map camera %j within a radius of %s', (camera, radius) => {
  expect(getClusterRadius(camera)).toBe(radius)
})
