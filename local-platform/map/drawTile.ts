import {type Position, TOWNS} from './geography'
import {EXTENT, layerOf} from './layers'

const SIZE = 256
const POLYGON = 3

const LOOKS = {
  standard: {
    water: '#a9cfe3',
    land: '#f2efe6',
    border: '#b9b2a3',
    county: '#ddd6c6',
    road: '#ffffff',
    roadside: '#d8c9a0',
    text: '#4a4639',
    halo: '#ffffff',
  },
  satellite: {
    water: '#1d3a4c',
    land: '#4d5f3c',
    border: '#c9c9a8',
    county: '#5e7049',
    road: '#8a8a78',
    roadside: '#3c4b30',
    text: '#ffffff',
    halo: '#333333',
  },
}
type Look = (typeof LOOKS)['standard']
export type MapType = keyof typeof LOOKS

export type Tile = {z: number; x: number; y: number}
/** A place whose name is written on the map. */
export type Place = {name: string; latitude: number; longitude: number}

function shapesIn(layer: Parameters<typeof layerOf>[0], {z, x, y}: Tile) {
  const point = ([px, py]: Position) =>
    `${((px * SIZE) / EXTENT).toFixed(1)} ${((py * SIZE) / EXTENT).toFixed(1)}`
  return (layerOf(layer).getTile(z, x, y)?.features ?? [])
    .flatMap(({type, geometry}) => {
      const lines = geometry as unknown as Position[][] // the library's types are wrong: they only allow points
      return lines.map(positions => `M${positions.map(point).join('L')}${type === POLYGON ? 'Z' : ''}`)
    })
    .join('')
}

const fill = (path: string, color: string) => `<path d="${path}" fill="${color}" fill-rule="evenodd"/>`
const line = (path: string, color: string, width: number, more = '') =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" ${more}/>`

/** Returns the lines of a grid. They run along the edges of the tiles of another zoom level, `gridZoom`. */
function gridOf(gridZoom: number, {z, x, y}: Tile) {
  const [perTile, tilesApart] = [2 ** Math.max(0, gridZoom - z), 2 ** Math.max(0, z - gridZoom)]
  return Array.from({length: perTile}, (_, index) => {
    const at = (index * SIZE) / perTile
    return (x % tilesApart ? '' : `M${at} 0V${SIZE}`) + (y % tilesApart ? '' : `M0 ${at}H${SIZE}`)
  }).join('')
}

/** Draws a grid of country roads, about a mile apart. At closer zoom levels, also draws the streets between them. */
function drawStreets(tile: Tile, look: Look) {
  const roads = gridOf(14, tile)
  if (tile.z < 14) {
    const streets = tile.z > 11 ? line(gridOf(15, tile), look.road, 1) : ''
    return streets + line(roads, look.roadside, 1.5)
  }
  return line(gridOf(17, tile), look.road, 2) + line(roads, look.roadside, 7) + line(roads, look.road, 5)
}

function drawRoads(tile: Tile, look: Look) {
  const path = shapesIn('roads', tile)
  const [outer, inner] = tile.z < 8 ? [2, 1] : tile.z < 12 ? [4, 2.5] : [8, 6]
  return line(path, look.roadside, outer) + line(path, look.road, inner)
}

const escape = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')

/** How far outside of a tile a place may lie, in tiles: its name can still reach into the tile. */
const MARGIN = 0.5

function drawPlace({name, latitude, longitude}: Place, {z, x, y}: Tile, look: Look) {
  const sine = Math.sin((latitude * Math.PI) / 180)
  const across = (longitude / 360 + 0.5) * 2 ** z - x
  const down = (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * 2 ** z - y
  if ([across, down].some(at => at < -MARGIN || at > 1 + MARGIN)) return ''
  const [left, top] = [across * SIZE, down * SIZE]
  return (
    `<circle cx="${left}" cy="${top}" r="3" fill="${look.text}"/>` +
    `<text x="${left}" y="${top - 7}" text-anchor="middle" font-family="Roboto, sans-serif" font-size="12" fill="${look.text}" stroke="${look.halo}" stroke-width="3" paint-order="stroke">${escape(name)}</text>`
  )
}

const towns = TOWNS.map(({name, latitude, longitude}) => ({
  name,
  latitude: Number(latitude),
  longitude: Number(longitude),
}))

/** Draws one tile of the map as SVG. Closer zoom levels show more details. `places` appear from level 11 on. */
export function drawTile(tile: Tile, type: MapType, places: Place[]) {
  const {z} = tile
  const look = LOOKS[type]
  const named = z < 6 ? [] : z < 11 ? towns : [...towns, ...places]
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="0 0 ${SIZE} ${SIZE}">`,
    `<rect width="${SIZE}" height="${SIZE}" fill="${look.water}"/>`,
    fill(shapesIn('abroad', tile), look.land),
    fill(shapesIn('lakes', tile), look.water),
    fill(shapesIn('home', tile), look.land),
    z >= 11 && drawStreets(tile, look),
    z >= 7 && line(shapesIn('counties', tile), look.county, 1),
    line(shapesIn('states', tile), look.border, z > 6 ? 1.5 : 0.8, 'stroke-dasharray="4 2"'),
    line(shapesIn('borders', tile), look.border, 1.4),
    z >= 5 && drawRoads(tile, look),
    ...named.map(place => drawPlace(place, tile, look)),
    '</svg>',
  ]
    .filter(Boolean)
    .join('')
}
