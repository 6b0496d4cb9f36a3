import {useRef, useState} from 'react'
import {Pressable} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {refuse} from '@/api/request/ApiError'
import {fetchRental, patchVelloq} from '@/api/thunks/rentals'
import type {Rental} from '@/api-types/rentals'
import {DatePicker} from '@/components/DatePicker'
import {describeConflicts} from '@/components/describeConflicts'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {dateTimePicker} from '@/platform/dateTimePicker'
import {useAppDispatch} from '@/store/hooks'
import {addMinuteToDate, formatDateTime} from '@/utils/dates'
import {isSameTime} from '@/utils/isSameTime'
import {DetailsRow} from '@/work-orders/details/details-card/DetailsRow'
import {FieldSheet} from '@/work-orders/details/details-card/FieldSheet'
import {useFieldEditor} from '@/work-orders/details/details-card/useFieldEditor'

import {getChanges, getEarliestEnd, type ReservationDates, withChosen} from './reservationRules'
import {VelloqsSchedule} from './VelloqsSchedule'

const {touchStartDate, touchEndDate} = AnalyticsEventCatalog.events.rentals

type Changes = ReturnType<typeof getChanges>

const LABELS = {start_date: 'Start Date', end_date: 'End Date'}

/** Returns the warning of dates that the user wants to change, but that a colleague has changed since they were seen. */
function findConflict(changes: Changes, seen: Rental, latest: Rental) {
  const conflicts = (['start_date', 'end_date'] as const).filter(field => {
    const theirs = latest[field] ?? ''
    // The servers may write the same time in different ways.
    const isStill = (date?: string | null) => (date ?? '') === theirs || isSameTime(date ?? '', theirs)
    return changes[field] && !isStill(seen[field]) && !isStill(changes[field])
  })
  return describeConflicts(conflicts.map(field => `${LABELS[field]}: ${formatDateTime(latest[field])}`))
}

/** Saves new dates of a rental. If a colleague has changed them too, the user reads that first. */
export function useRentalDates(rental: Rental) {
  const dispatch = useAppDispatch()
  const seen = useRef(rental)
  const editor = useFieldEditor(async (changes: Changes) => {
    const latest = await dispatch(fetchRental(rental.rental_id))
    const conflict = findConflict(changes, seen.current, latest)
    seen.current = latest
    if (conflict) refuse(conflict)
    return dispatch(patchVelloq(rental.rental_id, changes))
  })
  return {
    ...editor,
    /** Call it before the first choice: from then on, the chosen dates hide those that a colleague sets. */
    noteSeen() {
      seen.current = rental
    },
  }
}

type Props = {
  rental: Rental
  /** Once a rental has begun, only its end can be moved. */
  canModifyStartDate: boolean
  editor: ReturnType<typeof useRentalDates>
}

/** The sheet in which the user changes the dates of a quick rental. It also shows when others have the machine. */
export function RentalDates({rental, canModifyStartDate, editor}: Props) {
  const {rental_id} = rental
  // Holds only the dates that the user has changed. A colleague may change the other one: it must not be reset.
  const [chosen, setChosen] = useState<ReservationDates>({})
  const dates = withChosen(rental, chosen)
  const changes = getChanges(dates, rental)

  const choose = (date: ReservationDates) => {
    editor.forgetFailure() // it may have been about the last date
    if (Object.keys(chosen).length === 0) editor.noteSeen()
    setChosen({...chosen, ...date})
  }
  const setStart = (startDate: Date) => {
    touchStartDate({rental_id})
    choose({startDate})
  }
  const setEnd = (endDate: Date) => {
    touchEndDate({rental_id})
    choose({endDate})
  }
  return (
    <FieldSheet
      title="Modify Rental Date(s)"
      saveTitle="Save"
      editor={editor}
      value={changes}
      hasInput={Object.keys(changes).length > 0}
      onClose={() => setChosen({})}
    >
      <DateRow
        label="Start Date"
        value={dates.startDate}
        getEarliest={() => addMinuteToDate(new Date()).toDate()}
        onTouch={touchStartDate}
        onChange={canModifyStartDate ? setStart : undefined}
      />
      <DateRow
        label="End Date"
        value={dates.endDate}
        getEarliest={() => getEarliestEnd(dates.startDate ?? new Date())}
        onTouch={touchEndDate}
        onChange={setEnd}
      />
      <SectionHeader title="Est. Reserved Dates" />
      <VelloqsSchedule rental={rental} />
    </FieldSheet>
  )
}

type DateRowProps = {
  label: string
  value?: Date
  getEarliest: () => Date
  onTouch: () => void
  /** Without it, the user can't change the date. */
  onChange?: (date: Date) => void
}

function DateRow({label, value, getEarliest, onTouch, onChange}: DateRowProps) {
  const [earliest, setEarliest] = useState<Date>()
  const close = () => setEarliest(undefined)
  const toggle = () => {
    onTouch()
    setEarliest(earliest ? undefined : getEarliest())
  }
  const row = <DetailsRow label={label} value={formatDateTime(value)} onPress={onChange && toggle} />
  if (!onChange) {
    // This isn't a button, but analytics count how many users try to press it.
    return (
      <Pressable onPress={() => onTouch()} accessible={false} tabIndex={-1}>
        {row}
      </Pressable>
    )
  }
  return (
    <>
      {row}
      {earliest && (
        <DatePicker
          isVisible
          chosenDate={value ?? earliest}
          minimumDate={earliest}
          setDate={date => {
            if (dateTimePicker.opensDialog) close()
            onChange(date)
          }}
          onCancel={close}
        />
      )}
    </>
  )
}
