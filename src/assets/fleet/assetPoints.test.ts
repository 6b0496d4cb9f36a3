import {
  type AssetPoint,
  findCenterOfVisibleAssets,
  findMarkersInBounds,
  moveAssetPoints,
  readAssetPoints,
} from './assetPoints'
import type {FacetAnswer} from './records'

const answer = (mapData: string | null): FacetAnswer => ({
  assets: {summary: {total: 1}, facet: {__typename: 'MapDataFacet', identifier: 'MAP_DATA', mapData}},
})
const pointsAt = (...places: [longitude: number, latitude: number][]): AssetPoint[] =>
  readAssetPoints(answer(places.map(([lng, lat], index) => `${index + 1},1,0,${lng},${lat}`).join('\n')))
const places = (points: AssetPoint[]) =>
  points.map(({id, geometry}) => [id, ...geometry.coordinates].join(' ')).join(', ')

it.each([
  ['one line', '12,1,90,-97.5,35.2', '12 -97.5 35.2'],
  ['an empty answer', '', ''],
  ['a missing answer', null, ''],
  ['skips blank lines', '\n\n7,1,0,-97,35\n', '7 -97 35'],
  ['skips trackers without a GPS position', '7,1,0,0,35\n8,1,0,-97,0', ''],
  ['skips lines with too few fields', '7,1,0,-97', ''],
  ['skips assets without a position', '7,1,0,,', ''],
  ['uses the last of several positions', '7,1,0,-97,35\n8,1,0,-96,36\n7,1,0,-95,37', '7 -95 37, 8 -96 36'],
])('reads asset positions: %s', (_, text, expected) => {
  expect(places(readAssetPoints(answer(text)))).toBe(expected)
})

it.each([
  ['170 to -170', 170, -170, [175, -175]],
  ['-100 to -90', -100, -90, [-95]],
])('finds the markers in a map view from longitude %s', (_, west, east, expected) => {
  const points = pointsAt([175, 5], [-175, 5], [0.1, 5], [-95, 5], [-90, 5], [-95, 10], [175, 10])
  const found = findMarkersInBounds(points, {
    southWest: {latitude: 1, longitude: west},
    northEast: {latitude: 10, longitude: east},
  })
  expect(found.map(({geometry}) => geometry.coordinates[0])).toEqual(expected)
  expect(findMarkersInBounds(points, undefined)).toEqual([])
})

it.each([
  ['one asset', [-97], -97, 0],
  ['two assets', [-100, -80], -90, 20],
  ['on both sides of the date line', [-97, 175, -122], -141, 88],
  ['all around the world', [-100, 10, 120], 10, 220],
])('centers the map on all assets: %s', (_, longitudes, longitude, longitudeDelta) => {
  const points = pointsAt(...longitudes.map(east => [east, 35] as [number, number]))
  expect(findCenterOfVisibleAssets(points)).toMatchObject({longitude, longitudeDelta, latitudeDelta: 0})
})

it('updates only the positions of assets that have moved', () => {
  const points = pointsAt([-97, 35], [-96, 36], [-95, 37])
  const at = (longitude: number, latitude: number) => ({longitude, latitude})
  const reports = new Map([[2, at(-96.5, 36)]]).set(9, at(1, 1))
  const moved = moveAssetPoints(points, reports)
  expect(places(moved)).toBe('1 -97 35, 2 -96.5 36, 3 -95 37')
  expect(moved[0]).toBe(points[0])
  expect(moveAssetPoints(moved, reports)).toBe(moved)
})
