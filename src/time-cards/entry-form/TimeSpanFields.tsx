import {type ComponentProps} from 'react'
import {Text} from 'react-native'

import {SaveFailure} from '@/components/SaveFailure'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import type {Clock} from '@/utils/companyClock'
import {formatDate} from '@/utils/LocaleSettings'

import {formatDay, formatDurationFromHours, TIME_FORMAT_MONTH_WEEK_DAY} from '../dates'
import {DayInput, TimeInput} from './DateInput'
import {type TimeSpan, withDay, withEnd, withStart} from './timeSpan'

type Props = {
  span: TimeSpan
  onChange: (span: TimeSpan) => void
  /** Says why the time can't be saved. */
  problem?: string
  /** Adds a field for the day. For forms whose time may be on any past day. */
  dayInput?: Pick<ComponentProps<typeof DayInput>, 'label' | 'format'>
  clock?: Clock
}

const durationOf = ({startTime, endTime}: TimeSpan) =>
  formatDurationFromHours((endTime.getTime() - startTime.getTime()) / 3_600_000)

/** The fields for start and end. They show no days, so a text tells the user if the time ends on another day. */
export function TimeSpanFields({span, onChange, problem, dayInput, clock = 'company'}: Props) {
  const styles = useStyles()
  const writeDay = (date: Date) =>
    (clock === 'phone' ? formatDay : formatDate)(date, TIME_FORMAT_MONTH_WEEK_DAY)
  return (
    <>
      {dayInput && (
        <DayInput
          {...dayInput}
          day={span.startTime}
          maximumDate={new Date()}
          onChange={day => onChange(withDay(span, day, clock))}
        />
      )}
      <TimeInput
        label="Start Time"
        time={span.startTime}
        clock={clock}
        onChange={time => onChange(withStart(span, time, clock))}
      />
      <TimeInput
        label="End Time"
        time={span.endTime}
        clock={clock}
        onChange={time => onChange(withEnd(span, time, clock))}
      />
      {!problem && writeDay(span.startTime) !== writeDay(span.endTime) && (
        <Text style={styles.hint}>{`Ends on ${writeDay(span.endTime)}, after ${durationOf(span)}.`}</Text>
      )}
      <SaveFailure text={problem} />
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  hint: {...typography.textS, margin: 16, marginBottom: 0, color: colors.cvGray700, textAlign: 'center'},
}))
