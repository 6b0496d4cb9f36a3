/**
 * The tiles of the browser's map: land and borders from two small atlases, with the few roads and towns around the
 * made-up fleet, its yards and its building sites. So the map reads like a map, and needs no network.
 */
import type {FastifyInstance} from 'fastify'
import type {FeatureCollection, Geometry, Position} from 'geojson'
import GeojsonVt, {type LegacyFeature} from 'geojson-vt'
import {feature, mesh} from 'topojson-client'

import {BRANCHES} from './seed/companies'
import {SITES} from './seed/sites'
import {table} from './seed/table'

const SIZE = 256
const EXTENT = 4096
/** A label reaches into the tiles beside its own, which draw their part of it. */
const LABEL_BUFFER = 1500

const LOOKS = {
  standard: {
    water: '#a9cfe3',
    land: '#f2efe6',
    county: '#ddd6c6',
    border: '#b9b2a3',
    roadEdge: '#d8c9a0',
    road: '#ffffff',
    label: '#4a4639',
    halo: '#ffffff',
  },
  satellite: {
    water: '#1d3a4c',
    land: '#4d5f3c',
    county: '#5e7049',
    border: '#c9c9a8',
    roadEdge: '#3c4b30',
    road: '#8a8a78',
    label: '#ffffff',
    halo: '#333333',
  },
}
type Look = (typeof LOOKS)['standard']

const TOWNS = table<'name' | 'latitude' | 'longitude'>(`
  name          | latitude | longitude
  Albany        | 42.65    | -73.76
  Amarillo      | 35.22    | -101.83
  Buffalo       | 42.89    | -78.88
  Chicago       | 41.88    | -87.63
  Cleveland     | 41.50    | -81.69
  Dallas        | 32.78    | -96.80
  Davenport     | 41.52    | -90.58
  Denver        | 39.74    | -104.99
  Des Moines    | 41.59    | -93.62
  Fort Smith    | 35.39    | -94.40
  Indianapolis  | 39.77    | -86.16
  Joplin        | 37.08    | -94.51
  Kansas City   | 39.10    | -94.58
  Lincoln       | 40.81    | -96.68
  Little Rock   | 34.75    | -92.29
  Memphis       | 35.15    | -90.05
  New York      | 40.71    | -74.00
  Oklahoma City | 35.47    | -97.52
  Omaha         | 41.26    | -96.02
  Poughkeepsie  | 41.70    | -73.92
  Salina        | 38.84    | -97.61
  Springfield   | 37.21    | -93.29
  St. Louis     | 38.63    | -90.20
  Tulsa         | 36.15    | -95.99
  Wichita       | 37.69    | -97.34
  Yonkers       | 40.93    | -73.90
`)

const ROADS = [
  'Dallas, Oklahoma City, Wichita, Salina, Lincoln, Omaha',
  'Amarillo, Oklahoma City, Tulsa, Joplin, Springfield, St. Louis, Chicago',
  'Oklahoma City, Fort Smith, Little Rock, Memphis, St. Louis',
  'Wichita, Kansas City, Des Moines, Davenport, Chicago',
  'Denver, Salina, Kansas City, St. Louis, Indianapolis, Cleveland, Buffalo, Albany',
  'Joplin, Kansas City, Omaha, Des Moines',
  'New York, Yonkers, Poughkeepsie, Albany',
  'Denver, Lincoln',
  'Dallas, Little Rock',
]

/** The far shores of the Great Lakes; the atlas of the United States ends at the near ones. */
const LAKES = [
  '-92.2 46.7, -90.5 47.6, -89.3 48.2, -88.3 48.7, -86.5 48.8, -85.9 48, -84.9 47.9, -84.6 46.9, -84.7 46.3, -90 46.4',
  '-84.6 46, -83.2 46.2, -81.5 46, -80.3 45.5, -79.8 44.8, -80.1 44.5, -81.2 45.1, -81.7 43.4, -82.4 43, -85 45.7',
  '-83.2 42.1, -82.5 42, -81.9 42.2, -81 42.6, -80.1 42.6, -79.1 42.9, -78.8 42.8, -80 42, -82 41.3, -83.6 41.6',
  '-79.8 43.3, -79.4 43.6, -78.5 43.9, -77.4 43.9, -76.4 44.1, -76.1 43.6, -77.5 43.2, -79.1 43.2',
  '-88 41.6, -88.2 43, -88.1 45, -86 46.1, -84.7 45.9, -85.5 44.5, -86.3 43.5, -86.3 42, -87 41.5',
].map(shore => shore.split(', ').map(point => point.split(' ').map(Number)))

const placeOf = ({latitude, longitude}: Record<'latitude' | 'longitude', string>): Position => [
  Number(longitude),
  Number(latitude),
]

/** From one town to the next. No road runs straight: it bends a little, always in the same way. */
function bend([x1, y1]: Position, [x2, y2]: Position): Position[] {
  return Array.from({length: 17}, (_, step) => {
    const way = step / 16
    const waves = Math.sin(way * Math.PI * 3 + x1) * 0.5 + Math.sin(way * Math.PI * 7 + y1) * 0.2
    const aside = waves * Math.sin(way * Math.PI) * 0.04
    return [x1 + (x2 - x1) * way - (y2 - y1) * aside, y1 + (y2 - y1) * way + (x2 - x1) * aside]
  })
}

function roads(): Position[][] {
  const places = new Map(TOWNS.map(town => [town.name, placeOf(town)]))
  return ROADS.map(road => {
    const stops = road.split(', ').map(name => places.get(name)!)
    return stops.slice(1).flatMap((stop, index) => bend(stops[index], stop))
  })
}

const collection = (...geometries: Geometry[]): FeatureCollection => ({
  type: 'FeatureCollection',
  features: geometries.map(geometry => ({type: 'Feature', properties: {}, geometry})),
})

/** `from` is the zoom at which a name begins to be worth its room. */
const labels = (places: (typeof TOWNS)[number][], from: number): FeatureCollection['features'] =>
  places.map(place => ({
    type: 'Feature',
    properties: {name: place.name, from},
    geometry: {type: 'Point', coordinates: placeOf(place)},
  }))

function readAtlases() {
  // By `require`, else the compiler reads every point of them too.
  const us = require('us-atlas/counties-10m.json')
  const world = require('world-atlas/countries-50m.json')
  const {countries} = world.objects
  const abroad = countries.geometries.filter(
    ({properties}: {properties: {name: string}}) => properties.name !== 'United States of America',
  )
  const slice = (data: unknown, options?: object) =>
    new GeojsonVt(data as FeatureCollection, {
      maxZoom: 18,
      tolerance: 6,
      extent: EXTENT,
      buffer: 64,
      ...options,
    })
  const isInside = (a: unknown, b: unknown) => a !== b
  return {
    abroad: slice(feature(world, {...countries, geometries: abroad})),
    lakes: slice(collection({type: 'MultiPolygon', coordinates: LAKES.map(shore => [[...shore, shore[0]]])})),
    home: slice(feature(us, us.objects.nation)),
    counties: slice(collection(mesh(us, us.objects.counties, isInside))),
    states: slice(collection(mesh(us, us.objects.states, isInside))),
    countries: slice(collection(mesh(world, countries, isInside))),
    roads: slice(collection({type: 'MultiLineString', coordinates: roads()})),
    places: slice(
      {
        type: 'FeatureCollection',
        features: [...labels(TOWNS, 6), ...labels(BRANCHES, 11), ...labels(SITES, 12)],
      },
      {buffer: LABEL_BUFFER},
    ),
  }
}

type Atlas = ReturnType<typeof readAtlases>
let atlas: Atlas | undefined

const toPixels = (value: number) => Math.round((value * SIZE * 10) / EXTENT) / 10

function pathOf(features: LegacyFeature[] = []) {
  const rings = features.flatMap(({type, geometry}) =>
    type === 1
      ? []
      : geometry.map(
          ring => `M${ring.map(point => point.map(toPixels).join(' ')).join('L')}${type === 3 ? 'Z' : ''}`,
        ),
  )
  return rings.join('')
}

/** Country roads lie a mile apart in the Midwest; a town has streets between them. */
function grid(zoom: number, {roadEdge, road}: Look) {
  const step = Math.min(SIZE, SIZE / 2 ** (14 - zoom))
  const lines = Array.from(
    {length: SIZE / step + 1},
    (_, i) => `M${i * step} 0V${SIZE}M0 ${i * step}H${SIZE}`,
  )
  const stroke = (color: string, width: number) =>
    `<path d="${lines.join('')}" stroke="${color}" stroke-width="${width}" clip-path="url(#land)"/>`
  return zoom < 14 ? stroke(roadEdge, 1) : stroke(roadEdge, 7) + stroke(road, 5)
}

const asText = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')

function label({tags, geometry}: LegacyFeature, look: Look) {
  const [x, y] = (geometry as Position[])[0].map(toPixels)
  return (
    `<circle cx="${x}" cy="${y}" r="3" fill="${look.label}" stroke="${look.halo}"/>` +
    `<text x="${x}" y="${y - 7}" fill="${look.label}" stroke="${look.halo}">${asText(String(tags!.name))}</text>`
  )
}

export function drawTile(type: keyof typeof LOOKS, zoom: number, x: number, y: number) {
  const look = LOOKS[type]
  const layers = (atlas ??= readAtlases())
  const featuresOf = (layer: keyof Atlas) => layers[layer].getTile(zoom, x, y)?.features
  const area = (layer: keyof Atlas, color: string) =>
    `<path d="${pathOf(featuresOf(layer))}" fill="${color}"/>`
  const line = (layer: keyof Atlas, color: string, width: number) =>
    `<path d="${pathOf(featuresOf(layer))}" stroke="${color}" stroke-width="${width}"/>`
  const isTown = zoom >= 12
  const isRegion = zoom >= 7

  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" fill="none" fill-rule="evenodd">`,
    `<rect width="${SIZE}" height="${SIZE}" fill="${look.water}"/>`,
    area('abroad', look.land),
    area('lakes', look.water),
    area('home', look.land),
    `<clipPath id="land"><path d="${pathOf(featuresOf('home'))}"/></clipPath>`,
    zoom >= 11 && grid(zoom, look),
    isRegion && line('counties', look.county, 1),
    line('states', look.border, isRegion ? 1.5 : 0.8),
    line('countries', look.border, 1.5),
    zoom >= 5 && line('roads', look.roadEdge, isTown ? 9 : isRegion ? 4 : 2),
    zoom >= 5 && line('roads', look.road, isTown ? 6 : isRegion ? 2.5 : 1),
    '<g text-anchor="middle" font-family="Roboto, sans-serif" font-size="12" stroke-width="3" paint-order="stroke">',
    ...(featuresOf('places') ?? [])
      .filter(({tags}) => zoom >= Number(tags!.from))
      .map(place => label(place, look)),
    '</g></svg>',
  ]
    .filter(Boolean)
    .join('')
}

export function mapTiles(app: FastifyInstance) {
  app.get<{Params: Record<'zoom' | 'x' | 'y', string> & {type: keyof typeof LOOKS}}>(
    '/tiles/:type(^standard|satellite$)/:zoom/:x/:y',
    ({params: {type, zoom, x, y}}, reply) =>
      reply
        .type('image/svg+xml')
        .header('cache-control', 'max-age=3600')
        .send(drawTile(type, Number(zoom), Number(x), Number(y))),
  )
}
