import {useState} from 'react'
import {Text, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {Icon} from '@/components/Icon'
import {LineTryAgain} from '@/components/LineTryAgain'
import {useNow} from '@/components/useNow'
import {Card} from '@/ui-kit/Card'
import {colors} from '@/ui-kit/colors'
import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'
import {formatNotes} from '@/utils/formatNotes'

import {isBreak, isOn} from '../clockState'
import {formatDurationFromDate} from '../dates'
import {TimeEntryModal} from '../entry-form/TimeEntryModal'
import {TIME_ENTRY_CHANGE_WORK_TITLE} from '../entry-form/titles'
import {type ActiveEntry, useUserActiveEntry} from '../queries/activeEntry'
import {useUserStatus} from '../queries/userStatus'
import {useCompanyPreferences} from '../queries/work'
import {concatenateCodesLabel, formatJobLabel} from '../workLabels'

const FALLBACK_VALUE = 'None selected'

function detailsOf(entry: ActiveEntry, isUsingJoinedCodes: boolean) {
  const {branch, work_order, work_order_id, job, work_codes, asset, notes} = entry
  return {
    Branch: branch?.abbreviation || branch?.name,
    'Work Order': work_order?.name || (work_order_id && `WO-${work_order_id}`),
    Job: formatJobLabel(job),
    Code: concatenateCodesLabel(work_codes, isUsingJoinedCodes),
    Asset: asset?.custom_name,
    Notes: formatNotes(notes),
  }
}

/** Shows what the user is working on now. */
export function CurrentWork() {
  const styles = useStyles()
  const {data: status, isLoading: isStatusLoading} = useUserStatus()
  const {data: entry, isFetching, isError, refetch} = useUserActiveEntry()
  const {data: preferences} = useCompanyPreferences()
  const [isFormOpen, setIsFormOpen] = useState(false)

  const state = status?.time_tracking_state
  // After the user has left a work order, the device doesn't know the rest of their work until it is loaded.
  const isMissing = !entry && (isOn(state) || isBreak(state))
  const isLoading = isStatusLoading || (isFetching && isMissing)
  const isLive = !isLoading && isOn(state)
  const ink = !isLive && styles.pale
  const open = () => {
    heapEvent('AmbrelApp - Clock In Page - Click - Work Header')
    setIsFormOpen(true)
  }

  return (
    <View testID={isLive ? 'currentWork' : 'currentWorkIsDisabled'}>
      <Card isInColumn containerStyles={styles.card}>
        <Touchable style={styles.header} onPress={open} disabled={!isLive}>
          <Text style={styles.heading}>Work</Text>
          <Icon name="ri-arrow-right-s-line" size={24} color={colors.white} />
        </Touchable>
        {isError && isMissing ? (
          <LineTryAgain text="Your current work could not be loaded." onPress={() => void refetch()} />
        ) : (
          <View style={styles.details}>
            {Object.entries(detailsOf(entry ?? {}, preferences?.joined_codes ?? false)).map(
              ([label, value]) => (
                <View key={label} style={styles.detail} accessible={!isLoading}>
                  {isLoading ? (
                    <View style={styles.skeletons} testID="workDetailSkeletons">
                      <Skeleton width="65%" height={14} />
                      <Skeleton width="65%" height={14} />
                    </View>
                  ) : (
                    <>
                      <Text style={[styles.label, ink]}>{label}</Text>
                      <Text style={[styles.value, ink]}>{value || FALLBACK_VALUE}</Text>
                    </>
                  )}
                </View>
              ),
            )}
          </View>
        )}
        <WorkOrderTimer start={entry?.start_date ?? entry?.event_date} isDisabled={!isLive} />
      </Card>
      {isFormOpen && (
        <TimeEntryModal
          isVisible
          title={TIME_ENTRY_CHANGE_WORK_TITLE}
          currentTimeEntry={entry}
          cancelPress={() => setIsFormOpen(false)}
        />
      )}
    </View>
  )
}

function WorkOrderTimer({start, isDisabled}: {start?: string; isDisabled: boolean}) {
  const styles = useStyles()
  const {text, cvGray700} = useSurface()
  const now = useNow()
  const ink = isDisabled && styles.pale
  return (
    <View style={styles.timer} accessible>
      <Icon name="ri-timer-flash-line" size={16} color={isDisabled ? cvGray700 : text} />
      <Text style={[styles.label, ink]}>TIME ON WORK:</Text>
      <Text style={[styles.value, ink]} testID="time">
        {formatDurationFromDate(start, now)}
      </Text>
    </View>
  )
}

const useStyles = surfaceStyles(surface => ({
  card: {marginHorizontal: 8, marginTop: 8},
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: MIN_TOUCH_SIZE,
    paddingHorizontal: 16,
    borderTopLeftRadius: 4,
    borderTopRightRadius: 4,
    backgroundColor: colors.$color_gray_700,
  },
  heading: {...typography.textM, ...typography.semiBold, color: colors.white},
  // Two columns, so that the button to the time cards fits on the first screen.
  details: {flexDirection: 'row', flexWrap: 'wrap', paddingLeft: 16, paddingTop: 8},
  detail: {gap: 2, width: '50%', paddingVertical: 6, paddingRight: 16},
  skeletons: {gap: 8, paddingVertical: 3}, // as high as the two lines of text
  label: {...typography.textS, ...typography.bold, color: surface.text},
  value: {...typography.textS, color: surface.text},
  pale: {color: surface.cvGray700},
  timer: {flexDirection: 'row', alignItems: 'center', gap: 8, padding: 16, paddingTop: 10},
}))
