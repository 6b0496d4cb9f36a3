import {memo, type ReactElement} from 'react'
import {StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {ArrowRightSLineIcon} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'
import {formatDate} from '@/utils/LocaleSettings'

import {EndMark, IncidentMark, StartMark} from './marks'
import type {TimelineObject} from './timeline'

const TIME_FORMAT: Intl.DateTimeFormatOptions = {weekday: 'long', hour: 'numeric', minute: '2-digit'}

const StyledViewTimeline = styled.View`
  flex: 1;
  gap: ${({theme}) => theme.spacing.sm}px;
  padding: ${({theme}) => theme.spacing.md}px;
`
/** The line behind the marks, from the first mark to the last. */
const StyledViewLine = styled.View`
  position: absolute;
  left: 7px;
  top: 8px;
  bottom: 8px;
  width: 1px;
  background-color: ${({theme}) => theme.colors.surfaceVariant};
`
const StyledViewRow = styled.View`
  flex-direction: row;
  gap: ${({theme}) => theme.spacing.sm}px;
  min-height: 20px;
`
const StyledViewMark = styled.View`
  align-items: center;
  width: 16px;
  padding-top: 2px;
`
const StyledTextTime = styled(Text).attrs({variant: 'bodySmall'})`
  color: ${({theme}) => theme.colors.onSurfaceVariant};
`

const Row = ({mark, children}: {mark: ReactElement; children: ReactElement}) => (
  <StyledViewRow>
    <StyledViewMark>{mark}</StyledViewMark>
    <View style={styles.texts}>{children}</View>
  </StyledViewRow>
)

type RowProps = Pick<TimelineObject, 'title' | 'subtitle' | 'content'> & {iconColor: string}

export const TimelineRow = ({title, subtitle, content, iconColor}: RowProps) => (
  <Row mark={<IncidentMark color={iconColor} testID="timeline-row-icon" />}>
    <>
      <Text variant="titleSmall">{[title, content].filter(Boolean).join(' ')}</Text>
      {subtitle ? <Text variant="bodySmall">{subtitle}</Text> : null}
    </>
  </Row>
)

const writeTime = (row?: TimelineObject) =>
  row?.dateTime ? formatDate(row.dateTime, TIME_FORMAT) : 'Currently Running'

type Props = {
  incidents: TimelineObject[]
  onPress?: () => void
  /** Whether to list what happened during the trip, too. */
  showDetails?: boolean
}

/** When and where a trip began and ended. */
export const TripTimeline = memo(function TripTimeline({incidents, onPress, showDetails = false}: Props) {
  const {colors} = useAppTheme()
  const start = incidents.find(({severity}) => severity === 'start')
  const end = incidents.find(({severity}) => severity === 'end')
  const iconColors: Record<string, string> = {
    crit: colors.error,
    warn: colors.warning,
    info: colors.inversePrimary,
    haul: colors.success,
  }
  const marks = {color: colors.primary, ground: colors.background}

  const timeline = (
    <StyledViewTimeline>
      <StyledTextTime>{writeTime(start)}</StyledTextTime>
      <View style={styles.rows}>
        <StyledViewLine />
        <Row mark={<StartMark {...marks} />}>
          <Text>{start?.content}</Text>
        </Row>
        {showDetails &&
          incidents
            .filter(row => row !== start && row !== end)
            .map(({title, subtitle, content, severity}, index) => (
              <TimelineRow key={index} {...{title, subtitle, content}} iconColor={iconColors[severity]} />
            ))}
        <Row mark={<EndMark {...marks} />}>
          <Text>{end?.content}</Text>
        </Row>
      </View>
      <StyledTextTime>{writeTime(end)}</StyledTextTime>
    </StyledViewTimeline>
  )
  if (!onPress) return <View testID="timeline-container">{timeline}</View>
  return (
    <Touchable
      testID="timeline-touchable"
      onPress={onPress}
      style={[styles.touchable, {borderBottomColor: colors.outlineVariant}]}
    >
      {timeline}
      <ArrowRightSLineIcon width={18} height={18} fill={colors.secondary} style={styles.chevron} />
    </Touchable>
  )
})

const styles = StyleSheet.create({
  rows: {gap: 12},
  texts: {flex: 1},
  touchable: {flexDirection: 'row', alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth},
  chevron: {marginRight: 16},
})
