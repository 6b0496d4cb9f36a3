import dayjs from 'dayjs'
import duration from 'dayjs/plugin/duration'

import {TrackingIncidentTypes, type IncidentKind} from './TrackingIncidentTypes'

dayjs.extend(duration)

type Incident = {asset_id?: number | string; duration?: number; tracking_incident_type_id?: number}
type Grade = {letter: string; grade: number}
type Graded = {
  asset_id?: number | string
  incidents?: Incident[]
  /** Milliseconds, or an ISO 8601 duration. */
  on_time?: number | string
  grades?: Record<'idle' | 'speed' | 'aggressive' | 'impact' | 'overall', Grade>
}

const LETTERS: [letter: string, from: number][] = [
  ['A', 95],
  ['B', 90],
  ['C', 85],
  ['D', 80],
  ['F', 0],
]

const withLetter = (grade: number) => ({letter: LETTERS.find(([, from]) => grade >= from)?.[0] ?? '', grade})

/** Grades incidents by their share of the running time: the longer they last, the lower the grade. */
function gradeByTime(incidents: Incident[], onTime: number) {
  const lost = incidents.reduce((sum, incident) => sum + (incident.duration ?? 0), 0)
  const grade = onTime > 0 ? Math.min(100, Math.max(0, 100 - (100 * lost) / onTime)) : 100
  return {duration: lost, ...withLetter(grade)}
}

const IMPACT_GRADES = [
  {letter: 'A', grade: 100},
  {letter: 'D', grade: 92},
  {letter: 'F', grade: 57.49999999999999},
]

function gradeAsset<Asset extends Graded>(asset: Asset) {
  const {incidents = [], on_time = 0} = asset
  const of = (kind: IncidentKind) =>
    incidents.filter(incident => TrackingIncidentTypes.isType(incident, kind))
  const onTime = dayjs.duration(on_time as number).asMilliseconds()
  const aggressive = of('aggressive').length
  const impacts = of('impact').length

  const grades = {
    idle: gradeByTime(of('idle'), onTime),
    speed: gradeByTime(of('overspeed'), onTime),
    aggressive: {count: aggressive, ...withLetter(100 - 0.125 * aggressive)},
    impact: {count: impacts, ...IMPACT_GRADES[Math.min(impacts, 2)]},
  }
  const sum = Object.values(grades).reduce((total, {grade}) => total + grade, 0)
  return Object.assign(asset, {grades: {...grades, overall: withLetter(sum / 4)}})
}

/** Grades how well a machine is treated. 100 is perfect. No screen shows these grades. */
export const grading = {
  gradeAsset,

  gradeAssetsBasedOnIncidents: <Asset extends Graded>(assets: Asset[], incidents: Incident[]) =>
    assets.map(asset =>
      gradeAsset(
        Object.assign(asset, {
          incidents: incidents.filter(({asset_id}) => String(asset_id) === String(asset.asset_id)),
        }),
      ),
    ),

  sumOverallAssetGrades: (assets: Graded[]) =>
    withLetter(assets.reduce((sum, {grades}) => sum + (grades?.overall.grade ?? 0), 0) / assets.length),
}
