import {useState} from 'react'
import {Text, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {Icon} from '@/components/Icon'
import {TryAgain} from '@/components/TryAgain'
import {Button, type ButtonProps} from '@/ui-kit/Button'
import {colors} from '@/ui-kit/colors'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {TimeEntryModal} from '../entry-form/TimeEntryModal'
import {ApprovalStatusTypeMap} from '../kit/ApprovalBadge'
import type {ActiveEntry} from '../queries/activeEntry'
import {usePermaLockStatusWithLockedDateRange, useRevisionStatus} from '../queries/payPeriods'
import {reloadTimeCards} from '../queries/userEntries'
import {retryFailed} from '../queryClient'
import {ApprovalWarningBanner} from './ApprovalWarningBanner'
import {isPermaLocked, LOCKED_LABEL, LOCKED_WARNING} from './permalock'

type Props = {
  /** The instant that the form starts from, if the entry has no times of its own. */
  day: string
  /** The same day as the calendar writes it. */
  ISO8601Day: string
  /** Without one, time is added. */
  entryToRevise?: ActiveEntry
  buttonTitle: string
  formTitle: string
  heapClickEvent: string
  onEntrySaved?: () => void
  /** There is nothing left to open the form for. A form that is open stays. */
  isHidden?: boolean
}

export const getApprovalStatusCopy = (approvalStatus: string) =>
  approvalStatus === 'APPROVED' ? ApprovalStatusTypeMap.APPROVED : ApprovalStatusTypeMap.UNAPPROVED

const glyph = (name: string) => <Icon name={name} size={16} color={colors.$color_primary_black} />

/** Opens the form for the time of a day, if that may still be changed. If not, it says why. */
export function AddTimeButton({
  day,
  ISO8601Day,
  entryToRevise,
  buttonTitle,
  formTitle,
  heapClickEvent,
  onEntrySaved,
  isHidden = false,
}: Props) {
  const styles = useStyles()
  const {data: lock, isLoading: isLockLoading} = usePermaLockStatusWithLockedDateRange(ISO8601Day, ISO8601Day)
  const {data: status, isLoading: isStatusLoading} = useRevisionStatus({startDate: ISO8601Day})
  const [isFormOpen, setIsFormOpen] = useState(false)

  const open = () => {
    heapEvent(heapClickEvent)
    setIsFormOpen(true)
  }
  const finish = async () => {
    await reloadTimeCards()
    onEntrySaved?.()
  }
  const closed: Partial<ButtonProps> = {
    disabled: true,
    containerStyle: styles.closed,
    textStyle: styles.closedTitle,
  }

  const drawButton = () => {
    if (isLockLoading || isStatusLoading) return <Button title={buttonTitle} disabled pending />
    if (isPermaLocked(lock)) {
      return (
        <>
          <Button {...closed} title={LOCKED_LABEL} leftIcon={glyph('ri-lock-2-line')} />
          <Text style={styles.warning}>{LOCKED_WARNING}</Text>
        </>
      )
    }
    if (!status) {
      const text = 'We could not find out whether this day can still be changed.'
      return <TryAgain text={text} onPress={() => void retryFailed()} />
    }
    return (
      <>
        {status.can_revise ? (
          <Button title={buttonTitle} buttonType="primary" onPress={open} />
        ) : (
          <Button
            {...closed}
            title={getApprovalStatusCopy(status.approval_status)}
            leftIcon={glyph('ri-check-line')}
          />
        )}
        <ApprovalWarningBanner startDate={ISO8601Day} />
      </>
    )
  }
  return (
    <View style={styles.box}>
      {!isHidden && drawButton()}
      {isFormOpen && (
        <TimeEntryModal
          isVisible
          isReviseMode
          title={formTitle}
          day={day}
          currentTimeEntry={entryToRevise}
          cancelPress={() => setIsFormOpen(false)}
          onEntrySaved={finish}
        />
      )}
    </View>
  )
}

const useStyles = surfaceStyles(surface => ({
  box: {paddingHorizontal: 16, paddingVertical: 12},
  closed: {gap: 8, borderColor: colors.$color_gray_200, backgroundColor: colors.$color_gray_200, opacity: 1},
  closedTitle: {color: colors.$color_primary_black, opacity: 1},
  warning: {...typography.textS, paddingTop: 8, paddingHorizontal: 16, color: surface.cvGray700},
}))
