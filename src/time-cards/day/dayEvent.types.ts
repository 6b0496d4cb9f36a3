import type {TimeCardEntry} from '@/api-types/time'

export type DetailLine = {
  key: string
  label: string
  icon: string
  description: string
}

/** How an event or one of its activities is drawn. */
export type DisplayProps = {
  title: string
  symbolText: string
  symbolBgColor: string
  bgcolor: string
  details: DetailLine[]
}

type Shown = {
  humanizedRange: string
  humanizedDuration: string | null
  isRevised: boolean
  needsRevision: boolean
  displayProps: DisplayProps
}

/** One entry of an event: what its time was spent on. */
export type DayActivity = TimeCardEntry & Shown

/** The unbroken run of entries of one clock state. */
export type DayEvent = TimeCardEntry & Shown & {activities?: DayActivity[]}
