import {type ComponentProps} from 'react'
import {Text} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import type {Clock} from '@/utils/companyClock'

import {DayInput, TimeInput} from './DateInput'
import {type TimeSpan, withDay, withEnd, withStart} from './timeSpan'

type Props = {
  span: TimeSpan
  onChange: (span: TimeSpan) => void
  /** Why the span can't be saved. */
  problem?: string
  /** For a form whose time may lie on any past day. */
  dayInput?: Pick<ComponentProps<typeof DayInput>, 'label' | 'format'>
  clock?: Clock
}

/** From when to when. */
export function TimeSpanFields({span, onChange, problem, dayInput, clock = 'company'}: Props) {
  const styles = useStyles()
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
      {problem && (
        <Text style={styles.problem} accessibilityRole="alert">
          {problem}
        </Text>
      )}
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  problem: {...typography.textM, margin: 16, color: colors.negative, textAlign: 'center'},
}))
