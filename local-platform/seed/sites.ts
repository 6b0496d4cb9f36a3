import type {GeofenceRecord} from '@/api-types/people'

import {locationOf} from './companies'
import {table} from './table'

/** The job sites of customers, each with the branch that delivers to it. */
export const SITES = table<
  'id' | 'branch' | 'name' | 'street' | 'city' | 'state' | 'zip' | 'latitude' | 'longitude'
>(`
  id  | branch | name                         | street                 | city          | state | zip   | latitude | longitude
  501 | 1      | Turnpike Bridge 14           | 2300 S 129th East Ave  | Tulsa         | OK    | 74108 | 36.1247  | -95.8329
  502 | 1      | St. Anne Hospital, East Wing | 1120 S Utica Ave       | Tulsa         | OK    | 74104 | 36.1459  | -95.9676
  503 | 2      | Stockyards Lofts             | 1300 Exchange Ave      | Oklahoma City | OK    | 73108 | 35.4529  | -97.5528
  504 | 3      | Aircraft Plant, Hangar 6     | 3800 S Oliver St       | Wichita       | KS    | 67210 | 37.6369  | -97.2800
  505 | 3      | Riverfront Stadium           | 300 S Sycamore St      | Wichita       | KS    | 67213 | 37.6797  | -97.3495
  506 | 4      | Data Center Phase 2          | 14100 Cornhusker Rd    | Omaha         | NE    | 68138 | 41.1540  | -96.1323
  507 | 4      | Elkhorn Grain Terminal       | 20500 W Center Rd      | Omaha         | NE    | 68130 | 41.2335  | -96.2322
  508 | 5      | Court Avenue Garage          | 210 Court Ave          | Des Moines    | IA    | 50309 | 41.5856  | -93.6218
  509 | 6      | Port of Little Rock, Dock 3  | 10600 Industrial Hbr   | Little Rock   | AR    | 72206 | 34.6915  | -92.1799
  510 | 7      | Kearney Street Overpass      | 1900 W Kearney St      | Springfield   | MO    | 65803 | 37.2394  | -93.3177
  511 | 21     | Saw Mill Parkway, Section C  | 500 Nepperhan Ave      | Yonkers       | NY    | 10701 | 40.9489  | -73.8761
  512 | 22     | Walkway Pier Repair          | 61 Parker Ave          | Poughkeepsie  | NY    | 12601 | 41.7107  | -73.9270
`)

export const siteLocation = (id: string) => locationOf(SITES.find(site => site.id === id)!)

/** Creates a square geofence around each job site. */
export const createGeofences = (): GeofenceRecord[] =>
  SITES.map(({id, name, latitude, longitude}) => {
    const [y, x] = [Number(latitude), Number(longitude)]
    const corners = [
      [-1, -1],
      [1, -1],
      [1, 1],
      [-1, 1],
      [-1, -1],
    ]
    return {
      geofence_id: Number(id),
      geofence_type_id: 1,
      name,
      geojson: {
        name,
        geometry: {
          type: 'Polygon',
          coordinates: [corners.map(([east, north]) => [x + east * 0.006, y + north * 0.005])],
        },
        properties: {fill: {color: '#005AC6', opacity: 0.2}, stroke: {color: '#005AC6', opacity: 0.8}},
      },
    }
  })
