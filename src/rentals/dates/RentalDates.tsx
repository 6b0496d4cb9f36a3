import {useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {patchVelloq} from '@/api/thunks/rentals'
import type {Rental} from '@/api-types/rentals'
import {DatePicker} from '@/components/DatePicker'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {dateTimePicker} from '@/platform/dateTimePicker'
import {useAppDispatch} from '@/store/hooks'
import {addMinuteToDate, formatDateTime} from '@/utils/dates'
import {toDate} from '@/utils/toDate'
import {DetailsRow} from '@/work-orders/details/details-card/DetailsRow'
import {FieldSheet} from '@/work-orders/details/details-card/FieldSheet'
import {type FieldEditor, useFieldEditor} from '@/work-orders/details/details-card/useFieldEditor'

import {getChanges, getEarliestEnd, type ReservationDates, withStart} from './reservationRules'
import {VelloqsSchedule} from './VelloqsSchedule'

const {touchStartDate, touchEndDate} = AnalyticsEventCatalog.events.rentals

type Changes = ReturnType<typeof getChanges>

export function useRentalDates(rentalId: number) {
  const dispatch = useAppDispatch()
  return useFieldEditor((changes: Changes) => dispatch(patchVelloq(rentalId, changes)))
}

type Props = {
  rental: Rental
  /** Once a rental has begun, only its end can be moved. */
  canModifyStartDate: boolean
  editor: FieldEditor<Changes>
}

/** Moves a quick rental to where nobody else has the machine. */
export function RentalDates({rental, canModifyStartDate, editor}: Props) {
  const {rental_id, start_date, end_date} = rental
  const [edited, setEdited] = useState<ReservationDates>()
  const dates = edited ?? {startDate: toDate(start_date) ?? new Date(), endDate: toDate(end_date)}

  const setStart = (date: Date) => {
    touchStartDate({rental_id})
    setEdited(withStart(date, dates.endDate))
  }
  const setEnd = (endDate: Date) => {
    touchEndDate({rental_id})
    setEdited({...dates, endDate})
  }
  return (
    <FieldSheet
      title="Modify Rental Date(s)"
      saveTitle="Save"
      editor={editor}
      value={getChanges(dates, rental)}
      onClose={() => setEdited(undefined)}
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
        getEarliest={() => getEarliestEnd(dates.startDate)}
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
  /** Without it the date is fixed. */
  onChange?: (date: Date) => void
}

function DateRow({label, value, getEarliest, onTouch, onChange}: DateRowProps) {
  const [earliest, setEarliest] = useState<Date>()
  const close = () => setEarliest(undefined)
  const toggle = () => {
    onTouch()
    setEarliest(earliest ? undefined : getEarliest())
  }
  return (
    <>
      <DetailsRow label={label} value={formatDateTime(value)} onPress={onChange && toggle} />
      {earliest && onChange && (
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
