import type {ActiveEntry} from '../queries/activeEntry'

type Props = {
  /** One of the titles in `titles.ts`. */
  title: string
  isVisible: boolean
  /** For past time. Else the clock is changed now. */
  isReviseMode?: boolean
  /** What fills the form. */
  currentTimeEntry?: ActiveEntry | null
  /** The day to which past time belongs: an instant in it. */
  day?: string
  cancelPress: () => void
  onEntrySaved?: () => void
}

export const TimeEntryModal = (_: Props) => null
