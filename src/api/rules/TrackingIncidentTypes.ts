import {dedupeArray} from '@/store/assets'

type Incident = {
  tracking_incident_type_id?: number | null
  tracking_incident_type?: {tracking_incident_type_id?: number | null} | null
}

const TYPES = {
  overspeed: [2],
  idle: [5],
  aggressive: [12, 13, 14, 15, 18],
  impact: [16],
  geofence: [1, 6],
  trackerConfig: [9, 10],
  operatingHours: [3],
  diagnosticCodes: [4],
  overspeedStart: [11],
  idleStart: [17],
  ignitionOn: [19],
  ignitionOff: [20],
}

export type IncidentKind = keyof typeof TYPES

/** Returns the type id of an incident. If there are two, the one in the nested record counts. */
function getTypeId({tracking_incident_type: type, tracking_incident_type_id}: Incident) {
  return type && 'tracking_incident_type_id' in type
    ? type.tracking_incident_type_id
    : tracking_incident_type_id
}

export const TrackingIncidentTypes = {
  TYPES,

  isType(incident: Incident, kind: IncidentKind) {
    const id = getTypeId(incident)
    return id != null && Boolean(TYPES[kind]?.includes(id))
  },

  /** Translates the names of kinds into their type ids, or with `isFromIds` type ids into names. */
  translateTypes(list: unknown, isFromIds = false): (number | string)[] {
    if (!Array.isArray(list)) return []
    const kinds = Object.keys(TYPES) as IncidentKind[]
    return dedupeArray(
      list.flatMap<number | string>(item =>
        isFromIds ? kinds.filter(kind => TYPES[kind].includes(item)) : (TYPES[item as IncidentKind] ?? []),
      ),
    )
  },
}
