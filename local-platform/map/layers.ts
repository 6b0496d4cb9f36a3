// The atlases are loaded with `require`. With an import, TypeScript would check the data of all the world's borders.
import type {FeatureCollection, GeoJSON, Geometry, MultiPolygon, Polygon} from 'geojson'
import geojsonvt from 'geojson-vt'
import {feature, mesh} from 'topojson-client'

import {LAKES, type Position, ROADS, TOWNS} from './geography'

export const EXTENT = 4096

const slice = (shapes: GeoJSON) =>
  geojsonvt(shapes, {
    maxZoom: 18, // the closest zoom level of the app's maps
    indexMaxZoom: 5,
    indexMaxPoints: 100_000,
    tolerance: 6,
    extent: EXTENT,
    buffer: 64,
  })
const sliceOne = (geometry: Geometry) => slice({type: 'Feature', properties: {}, geometry})

/** Moves the part of a coast that lies beyond the date line. Otherwise a line would run across the whole map. */
function unwrap(ring: number[][]) {
  const isCut = ring.some(([longitude], index) => index > 0 && Math.abs(longitude - ring[index - 1][0]) > 180)
  return isCut
    ? ring.map(([longitude, latitude]) => [longitude < 0 ? longitude + 360 : longitude, latitude])
    : ring
}

function outlinesOf(countries: FeatureCollection<Polygon | MultiPolygon>) {
  const polygons = countries.features.flatMap(({geometry}) =>
    geometry.type === 'Polygon' ? [geometry.coordinates] : geometry.coordinates,
  )
  return sliceOne({type: 'MultiPolygon', coordinates: polygons.map(rings => rings.map(unwrap))})
}

type County = {id: string}
const isWithinState = (a: County, b: County) => a !== b && a.id.slice(0, 2) === b.id.slice(0, 2)
const isBorder = (a: unknown, b: unknown) => a !== b

/** Returns a slightly curved line between two towns, like a real road. It is the same at each start. */
function bend([x1, y1]: Position, [x2, y2]: Position) {
  return Array.from({length: 17}, (_, step): Position => {
    const way = step / 16
    const waves = Math.sin(way * Math.PI * 3 + x1) / 2 + Math.sin(way * Math.PI * 7 + y1) / 5
    const aside = waves * Math.sin(way * Math.PI) * 0.04
    return [x1 + (x2 - x1) * way - (y2 - y1) * aside, y1 + (y2 - y1) * way + (x2 - x1) * aside]
  })
}

function courseOf(road: string) {
  const stops = road.split(', ').map((name): Position => {
    const {longitude, latitude} = TOWNS.find(town => town.name === name)!
    return [Number(longitude), Number(latitude)]
  })
  return stops.slice(1).flatMap((stop, index) => bend(stops[index], stop))
}

function createLayers() {
  const world = require('world-atlas/countries-50m.json')
  const states = require('us-atlas/counties-10m.json')
  const {countries} = world.objects
  const abroad = {
    ...countries,
    geometries: countries.geometries.filter(
      ({properties}: {properties: {name: string}}) => properties.name !== 'United States of America',
    ),
  }
  return {
    abroad: outlinesOf(feature(world, abroad) as never),
    home: slice(feature(states, states.objects.nation) as GeoJSON),
    counties: sliceOne(mesh(states, states.objects.counties, isWithinState as never)),
    states: sliceOne(mesh(states, states.objects.states, isBorder)),
    borders: sliceOne(mesh(world, countries, isBorder)),
    lakes: sliceOne({type: 'MultiPolygon', coordinates: LAKES.map(shore => [[...shore, shore[0]]])}),
    roads: sliceOne({type: 'MultiLineString', coordinates: ROADS.map(courseOf)}),
  }
}

type Layers = ReturnType<typeof createLayers>
let layers: Layers | undefined

/** Returns a layer of the map. All layers are created when the first tile is drawn, because most tests show no map. */
export const layerOf = (name: keyof Layers) => (layers ??= createLayers())[name]
