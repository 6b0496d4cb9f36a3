import type {GeofenceRecord} from '@/api-types/people'

import {mapAndFilterGeofenceData} from './geofenceShapes'

const geofence = (geofence_id: number, longitude: number, color?: string) =>
  ({
    geofence_id,
    name: 'Bridge',
    geojson: {
      geometry: {
        type: 'Polygon',
        coordinates: [
          [
            [longitude, 35],
            [longitude + 1, 36],
          ],
        ],
      },
      properties: {fill: {color}},
    },
  }) as unknown as GeofenceRecord

it('draws only geofences that have a shape and a corner in the visible region', () => {
  const all = [
    geofence(1, -97, '#005AC6'),
    geofence(2, -80),
    {geofence_id: 3, name: 'Without a shape'},
    {geofence_id: 4, name: 'Not drawn yet', geojson: {geometry: null}},
    {geofence_id: 5, name: 'Without corners', geojson: {geometry: {type: 'Polygon', coordinates: null}}},
  ]
  expect(mapAndFilterGeofenceData(all)).toEqual([
    {
      geofenceId: 1,
      coords: [
        {latitude: 35, longitude: -97},
        {latitude: 36, longitude: -96},
      ],
      lineColor: '#005AC6',
      fillColor: 'rgba( 0, 90, 198, 0.5 )',
    },
    expect.objectContaining({geofenceId: 2, lineColor: '#7E4CEB'}),
  ])
  const region = {latitude: 36, longitude: -95, latitudeDelta: 1, longitudeDelta: 3}
  expect(mapAndFilterGeofenceData(all, region).map(({geofenceId}) => geofenceId)).toEqual([1])
})
