import type {TimeCardEntry} from '@/api-types/time'
import {getAssetName} from '@/assets/assetHelpers'
import {colors} from '@/ui-kit/colors'
import {sortByDateAsc} from '@/utils/dates'
import {formatNotes} from '@/utils/formatNotes'

import {BREAK_STATE, isOn, OFF_STATE, ON_STATE} from '../clockState'
import {formatDurationFromHours, formatTimeBesideDay, NO_TIME} from '../dates'
import {concatenateCodesLabel, formatJobLabel} from '../workLabels'

/** Turns the entries of a user's day into the events of its log. */

/** Consecutive entries with the same clock state, as one event. A single activity can be an event, too. */
export type DayEvent = TimeCardEntry & {activities?: TimeCardEntry[]}

const isRunning = ({end_date}: TimeCardEntry) => !end_date

/** Returns the first start and the last end. If an entry still runs, the end is null. */
function spanOf(entries: TimeCardEntry[]) {
  const [first] = sortByDateAsc([...entries], 'start_date')
  const last = sortByDateAsc([...entries], 'end_date').at(-1)
  return {start_date: first.start_date, end_date: entries.some(isRunning) ? null : last!.end_date}
}

const sumHours = (entries: TimeCardEntry[]) =>
  entries.reduce((sum, {total_hours}) => sum + Number(total_hours ?? 0), 0)

export const createEvent = (entries: TimeCardEntry[]): DayEvent => ({
  ...entries[0],
  ...spanOf(entries),
  total_hours: entries.some(isRunning) ? null : sumHours(entries),
  locations: sortByDateAsc(
    entries.flatMap(({locations}) => locations ?? []),
    'event_date',
  ),
  is_revision: entries.some(({is_revision}) => is_revision),
  needs_revision: entries.some(({needs_revision}) => needs_revision),
  activities: sortByDateAsc([...entries], 'start_date'),
})

/** Makes one event of consecutive entries with the same clock state. */
export function groupByEventType(entries: TimeCardEntry[]) {
  const runs: TimeCardEntry[][] = []
  for (const entry of entries) {
    const run = runs.at(-1)
    if (run && run[0].event_type === entry.event_type) run.push(entry)
    else runs.push([entry])
  }
  return runs.map(createEvent)
}

export type TimeSummary = Partial<Pick<TimeCardEntry, 'start_date' | 'end_date' | 'total_hours'>>

/** Returns the start, the end and the hours of the user's time on the clock. */
export function getTimeSummary(entries: TimeCardEntry[]): TimeSummary {
  const worked = entries.filter(({event_type}) => isOn(event_type))
  return worked.length > 0 ? {...spanOf(worked), total_hours: sumHours(worked)} : {}
}

const formatStart = ({start_date}: TimeCardEntry, day: string) =>
  formatTimeBesideDay(start_date, day) ?? NO_TIME

/** Writes a time range for the log of a day: "8:05 AM - 12:30 PM", or "Wed 10:00 PM - 6:00 AM". */
export const formatEventRange = (entry: TimeCardEntry, day: string) =>
  `${formatStart(entry, day)} - ${formatTimeBesideDay(entry.end_date, day) ?? 'now'}`

/** "8:05 AM - 4h 25m" */
export const formatActivityRange = (entry: TimeCardEntry, day: string) =>
  isRunning(entry)
    ? formatEventRange(entry, day)
    : `${formatStart(entry, day)} - ${formatDurationFromHours(entry.total_hours)}`

type WorkOrder = NonNullable<TimeCardEntry['work_order']>

const idOfWorkOrder = ({work_order_id, id}: Partial<WorkOrder>) => work_order_id ?? id

/** "Forks creep down (84290)" */
export function formatWorkOrderLabel(workOrder?: Partial<WorkOrder> | null, fallback = '') {
  const id = workOrder && idOfWorkOrder(workOrder)
  const description = workOrder?.description
  if (!description) return id ? String(id) : fallback
  return id ? `${description} (${id})` : description
}

export type Detail = {
  label: string
  value: string
  /** The name of an icon of `@/ui-kit`, or of the Remix set ("ri-…"). */
  icon: string
  /** The log shows `title` and `description` instead of `label` and `value`, because it has no room for labels. */
  title: string
  description: string
}

/** Returns what the time was spent on: one line for each known detail. */
export function generateDetailList(entry: TimeCardEntry, isUsingJoinedCodes = false) {
  const {branch, asset, work_order, work_order_id, job, work_codes, notes} = entry
  const workOrder = work_order ?? (work_order_id ? {id: work_order_id} : undefined)
  const jobLabel = formatJobLabel(job)

  const lines: (Partial<Detail> & Pick<Detail, 'label' | 'icon'>)[] = [
    {label: 'Branch', icon: 'building', value: branch?.name},
    {label: 'Asset', icon: 'ri-settings-line', value: asset ? getAssetName(asset) : undefined},
    {
      label: 'Work Order',
      icon: 'clipboard-list-check',
      value: formatWorkOrderLabel(workOrder),
      description: [work_order?.name, work_order?.description].filter(Boolean).join(': ') || undefined,
    },
    {label: 'Job', icon: 'business-time', value: jobLabel, description: `Job: ${jobLabel}`},
    {
      label: 'Codes',
      title: 'Work Codes',
      icon: 'pencil-ruler',
      value: concatenateCodesLabel(work_codes, isUsingJoinedCodes),
    },
    {label: 'Notes', icon: 'pencil-alt', value: formatNotes(notes)},
  ]
  return lines.flatMap(({label, icon, value, title = label, description = value}): Detail[] =>
    value && description ? [{label, icon, value, title, description}] : [],
  )
}

const GREY = '#666666'

const EVENTS: Record<string, {title: string; symbolText: string; symbolBgColor: string}> = {
  [ON_STATE]: {title: 'Clocked In', symbolText: 'ON', symbolBgColor: colors.positive},
  [BREAK_STATE]: {title: 'Break', symbolText: 'B', symbolBgColor: GREY},
  [OFF_STATE]: {title: 'Off Duty', symbolText: 'OFF', symbolBgColor: GREY},
}

/** Time off the clock may have no event type. */
export const getEventDisplayProps = (eventType: string) => EVENTS[eventType] ?? EVENTS[OFF_STATE]

/** Returns how the log shows an activity. Its title is the name of its only detail, or "Multiple", or "None". */
export function getActivityDisplayProps(entry: TimeCardEntry, isUsingJoinedCodes = false) {
  const details = generateDetailList(entry, isUsingJoinedCodes)
  if (details.length === 0) return {title: 'None', symbolText: 'NA', symbolBgColor: GREY, details}
  const title = details.length > 1 ? 'Multiple' : details[0].title
  return {title, symbolText: title[0], symbolBgColor: colors.$color_primary_blue, details}
}
