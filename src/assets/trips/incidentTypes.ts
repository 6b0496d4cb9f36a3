import {TrackingIncidentTypes} from '@/api/rules/TrackingIncidentTypes'
import type {TrackingIncident} from '@/api-types/trips'

/** The names of what trackers report during a trip, by the id of its type. */
export const incidentNameById: Record<number, string> = {
  1: 'leavingArea',
  2: 'overSpeed',
  3: 'outsideNormalHours',
  4: 'diagnosticCode',
  5: 'engineIdle',
  6: 'enteringArea',
  9: 'trackerInstalled',
  10: 'trackerRemoved',
  11: 'overSpeedStart',
  12: 'hardLeft',
  13: 'hardRight',
  14: 'aggressiveAcceleration',
  15: 'aggressiveDeceleration',
  16: 'impact',
  17: 'idleStart',
  18: 'hardCornering',
  19: 'ignitionOn',
  20: 'ignitionOff',
  21: 'assetLocked',
  22: 'assetUnlocked',
  23: 'hauledTripStarted',
  24: 'hauledTripEnded',
  25: 'trackerSleep',
  26: 'trackerWake',
  27: 'lostContact',
  29: 'stoppedDriving',
  30: 'startStaleGPS',
  31: 'endStaleGPS',
  32: 'assetThresholdExceeded',
  33: 'assetThresholdCleared',
  36: 'postedSpeedLimitExceeded',
}

export const incidentTypes = {
  ...TrackingIncidentTypes.TYPES,
  camera: [-1],
  assetAccess: [21, 22],
  hauledTrips: [23, 24],
  trackerSleep: [25],
  trackerWake: [26],
  stoppedDriving: [29],
  startStaleGPS: [30],
  endStaleGPS: [31],
  assetThresholdExceeded: [32],
  assetThresholdCleared: [33],
  postedSpeedLimitExceeded: [36],
}

export type IncidentGroup = keyof typeof incidentTypes

const groups = (...names: IncidentGroup[]) => names.flatMap(name => incidentTypes[name])

export const incidentCategories = {
  camera: groups('camera'),
  crit: groups('aggressive', 'overspeed', 'impact', 'postedSpeedLimitExceeded'),
  warn: groups('idle', 'operatingHours', 'assetThresholdExceeded', 'assetThresholdCleared'),
  info: groups('diagnosticCodes', 'startStaleGPS', 'endStaleGPS'),
  haul: groups('hauledTrips'),
}

type IncidentCategory = keyof typeof incidentCategories
type Typed = Pick<TrackingIncident, 'tracking_incident_type_id'>

export const isIncidentTypeOneOf = ({tracking_incident_type_id: id}: Typed, group: IncidentGroup) =>
  Boolean(incidentTypes[group]?.includes(id))

export const getIncidentsOfType = <Incident extends Typed>(incidents: Incident[], group: IncidentGroup) =>
  incidents.filter(incident => isIncidentTypeOneOf(incident, group))

export const getIncidentName = ({tracking_incident_type_id: id}: Typed) => incidentNameById[id] ?? 'unknown'

export const getIncidentCategory = (id: number) =>
  (Object.keys(incidentCategories) as IncidentCategory[]).find(name => incidentCategories[name].includes(id))

export const sortIncidentsByTypes = <Incident extends Typed>(incidents: Incident[]) => ({
  aggressiveIncidents: getIncidentsOfType(incidents, 'aggressive'),
  idleIncidents: getIncidentsOfType(incidents, 'idle'),
  impactIncidents: getIncidentsOfType(incidents, 'impact'),
  speedIncidents: getIncidentsOfType(incidents, 'overspeed'),
})

/** The texts for the range of values that were exceeded. If the range has no lower end, the value was too low. */
const RANGES: [RegExp, string][] = [
  [/\[,\s*\d+\]/, ' (Low)'],
  [/\[\d+\s*,\s*\]/, ' (High)'],
  [/\[\s*\d+\s*,\s*\d+\s*\]/, ' (Outside Range)'],
]

/** Returns a text like "Coolant Temperature (High)", or undefined if the threshold has no description. */
export function getThresholdIncidentVerbiage({
  asset_incident_threshold: threshold,
}: Pick<TrackingIncident, 'asset_incident_threshold'>) {
  const description = threshold?.asset_incident_threshold_field?.description
  if (!description) return undefined
  const range = String(threshold.exceeded_value_range)
  return description + (RANGES.find(([pattern]) => pattern.test(range))?.[1] ?? '')
}
