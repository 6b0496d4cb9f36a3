import {grading} from './assetGrading'
import {isType, setTSPOwned} from './assetUtilities'
import {AddressFormatter} from './companyInformation'
import {getImageUrl} from './getImageUrl'
import {TrackingIncidentTypes} from './TrackingIncidentTypes'

const settings = {urls: {cdn: 'http://cdn'}}

it.each([
  [{photo: {filename: 'a.jpg'}, vehicle_id: 1}, '/uploads/a.jpg'],
  [{photo: {filename: 'a.jpg', large: true, small: true}}, '/uploads/small/a.jpg'],
  [{photo: {large: true}, vehicle_id: 1}, '/img/vehicleplaceholder.png'],
  [{asset_type_id: 2}, '/img/vehicleplaceholder.png'],
  [{asset_type_id: 3, photo: null}, '/img/equipmentplaceholder.png'],
])('shows the asset %j with the picture %s', (asset, path) => {
  expect(getImageUrl(asset, settings)).toBe(`http://cdn${path}`)
})

it.each([
  [{company_id: '5'}, false],
  [{company_id: 7}, true],
  [{company: {company_id: 7}}, true],
  [{}, false],
])('marks the asset %j as owned by another company than 5: %s', (asset, isForeign) => {
  expect(setTSPOwned(asset, 5)._isTSPOwned).toBe(isForeign)
})

it('recognizes a vehicle by its type id, even if the id is text', () => {
  expect(isType('vehicle', {asset_type_id: '2'})).toBe(true)
  expect(isType('vehicle', {asset_type_id: 0})).toBe(false)
  expect(isType('vehicle')).toBe(false)
})

it('prefers the nested type of an incident, and translates incident types', () => {
  const {isType: isKind, translateTypes} = TrackingIncidentTypes
  expect(isKind({tracking_incident_type_id: 13}, 'aggressive')).toBe(true)
  expect(
    isKind(
      {tracking_incident_type_id: 13, tracking_incident_type: {tracking_incident_type_id: null}},
      'aggressive',
    ),
  ).toBe(false)
  expect(translateTypes(['geofence', 'overspeed', 'geofence', 'unknown'])).toEqual([1, 6, 2])
  expect(translateTypes([12, 13, 2, 7], true)).toEqual(['aggressive', 'overspeed'])
})

const times = (count: number, tracking_incident_type_id: number) =>
  Array.from({length: count}, () => ({tracking_incident_type_id, duration: 180_000}))

it.each([
  ['idle', times(2, 5), 3_600_000, 'B', 90],
  ['idle', times(2, 5), 0, 'A', 100],
  ['aggressive', times(40, 12), 0, 'A', 95],
  ['aggressive', times(801, 12), 0, '', -0.125],
  ['impact', times(1, 16), 0, 'D', 92],
] as const)('grades %s driving', (kind, incidents, on_time, letter, grade) => {
  const {grades} = grading.gradeAsset({incidents: [...incidents], on_time})
  expect(grades[kind]).toMatchObject({letter, grade})
})

it.each([
  [{street_1: 'A', street_2: 'B', city: 'C', state: {abbreviation: 'S'}, zip_code: 'Z'}, 'A B, C, S Z'],
  [{street_1: 'A', street_2: 'B', zip_code: 'Z'}, 'A B Z'],
  [null, ''],
])('writes the address %j as "%s"', (address, text) => {
  expect(AddressFormatter.toString(address as never)).toBe(text)
})
