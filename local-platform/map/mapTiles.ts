import type {FastifyInstance} from 'fastify'

import type {Platform} from '../platform'
import {siteLocation, SITES} from '../seed/sites'
import {drawTile, type MapType} from './drawTile'

const sites = SITES.map(({id, name}) => ({name, ...siteLocation(id)}))

/** Serves the tiles of the map that the browser build shows. */
export function mapTiles(app: FastifyInstance, platform: Platform) {
  type Address = {type: MapType; z: string; x: string; y: string}
  app.get<{Params: Address}>(
    '/tiles/:type(^standard|satellite$)/:z/:x/:y.svg',
    ({params: {type, z, x, y}}, reply) => {
      const yards = [...platform.data.branches.values()].map(({name, location}) => ({...location, name}))
      const tile = {z: Number(z), x: Number(x), y: Number(y)}
      return reply
        .type('image/svg+xml')
        .header('cache-control', 'max-age=3600')
        .send(drawTile(tile, type, [...yards, ...sites]))
    },
  )
}
