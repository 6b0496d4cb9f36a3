import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {
  REVISION_STATUS_TYPE,
  type RevisionStatusOfEntry,
  useTimeEntryUserRevisionStatus,
} from '@/api/work-order-service/useTimeEntryUserRevisionStatus'
import {NO_TIME} from '@/time-cards/dates'
import {REVISION_STATUS_MESSAGE} from '@/time-cards/revisionMessages'
import {Icon} from '@/ui-kit/Icon'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'
import {formatTime} from '@/utils/dates'
import {formatDate} from '@/utils/LocaleSettings'

import type {TimelineEntry} from './timeRules'

type Props = {
  timelineItem: TimelineEntry
  isForCurrentUser: boolean
  /** Called when the user wants to change the entry and is allowed to. */
  onRevise: (status: RevisionStatusOfEntry) => void
}

const NOT_CHECKED = 'We could not find out whether this time can still be changed. Please try again.'

/** Returns why the time can't be changed, or undefined if it can. */
function getObstacle(isLocked: boolean, status?: RevisionStatusOfEntry) {
  if (!isLocked && status?.can_revise) return undefined
  if (!status) return NOT_CHECKED
  return status.revision_status_type === REVISION_STATUS_TYPE.permalocked
    ? REVISION_STATUS_MESSAGE.permalocked
    : REVISION_STATUS_MESSAGE.hardApproved
}

const NO_BREAK = '\u00a0'

/** Returns a time like "8:05 am". Some devices put a narrow space before "am". */
const clockTime = (date: string) => formatTime(date)?.toLowerCase().replace(/\s/g, ' ')

export function TimelineItem({timelineItem, isForCurrentUser, onRevise}: Props) {
  const {entry, duration, fullName, notes} = timelineItem
  const styles = useStyles()
  const [message, setMessage] = useState<string>()
  const [shownAt] = useState(() => new Date().toISOString())
  const {data: status, refetch} = useTimeEntryUserRevisionStatus(
    {
      user_id: entry.user?.user_id,
      // Some old entries have no start.
      queryParams: {start_date: entry.start_date || shownAt, end_date: entry.end_date || undefined},
    },
    // Users can't change the time of others.
    {enabled: isForCurrentUser},
  )
  const isLocked = Boolean(entry.locked)

  const press = async () => {
    if (message) return setMessage(undefined)
    const known = status ?? (await refetch()).data
    const obstacle = getObstacle(isLocked, known)
    if (obstacle || !known) setMessage(obstacle)
    else onRevise(known)
  }

  const span = `${clockTime(entry.start_date) ?? NO_TIME} - ${entry.end_date ? clockTime(entry.end_date) : 'now'}`
  const content = (
    <>
      <Text style={styles.day}>{formatDate(entry.start_date, {month: 'short', day: '2-digit'})}</Text>
      <View style={styles.bar} />
      <View style={styles.texts}>
        {message ? (
          <Text style={styles.message} testID="timeline-item-error" accessibilityRole="alert">
            {message}
          </Text>
        ) : (
          <>
            <Text style={styles.span}>
              {span} ({duration.replaceAll(' ', NO_BREAK)})
            </Text>
            <Text style={styles.name} numberOfLines={1}>
              {fullName}
            </Text>
            {notes && <Text style={styles.notes}>{notes}</Text>}
          </>
        )}
      </View>
    </>
  )
  const testID = `timeline-item-${entry.id}`
  if (!isForCurrentUser)
    return (
      <View style={styles.row} testID={testID}>
        {content}
      </View>
    )
  return (
    <Touchable style={styles.row} onPress={() => void press()} testID={testID}>
      {content}
      <TimelineItemIcon isLocked={Boolean(getObstacle(isLocked, status))} />
    </Touchable>
  )
}

function TimelineItemIcon({isLocked}: {isLocked: boolean}) {
  const {cvGray700} = useSurface()
  return (
    <Icon
      name={isLocked ? 'lock' : 'chevron-right'}
      size={18}
      color={cvGray700}
      accessibilityLabel={isLocked ? 'Locked' : undefined}
    />
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: MIN_TOUCH_SIZE,
    marginHorizontal: 15,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  day: {...typography.textS, ...typography.semiBold, minWidth: 48, color: colors.text},
  bar: {alignSelf: 'stretch', width: 3, backgroundColor: colors.border},
  texts: {flex: 1, gap: 2},
  span: {...typography.textS, ...typography.semiBold, color: colors.cvGray700},
  name: {...typography.textS, ...typography.semiBold, color: colors.text},
  notes: {...typography.textS, color: colors.text},
  message: {...typography.textS, color: colors.negative},
}))
