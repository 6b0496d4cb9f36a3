import type {ReactNode} from 'react'
import {Text} from 'react-native'

import {Icon} from '@/components/Icon'
import {TryAgain} from '@/components/TryAgain'
import {Button, type ButtonProps} from '@/ui-kit/Button'
import {colors} from '@/ui-kit/colors'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {ApprovalStatusTypeMap} from '../kit/ApprovalBadge'
import {usePermaLockStatusWithLockedDateRange, useRevisionStatus} from '../queries/payPeriods'
import {retryFailed} from '../queryClient'
import {ApprovalWarningBanner} from './ApprovalWarningBanner'
import {isPermaLocked, LOCKED_LABEL, LOCKED_WARNING} from './permalock'

type Props = {
  /** The day, such as "2026-12-17". */
  ISO8601Day: string
  /** The title of the button that users expect here. */
  title: string
  /** The button that changes the time, or a text that tells how. */
  children: ReactNode
}

export const getApprovalStatusCopy = (approvalStatus: string) =>
  approvalStatus === 'APPROVED' ? ApprovalStatusTypeMap.APPROVED : ApprovalStatusTypeMap.UNAPPROVED

const glyph = (name: string) => <Icon name={name} size={16} color={colors.$color_primary_black} />

/** Shows its children if the time of the day may still be changed. If not, it says why. */
export function ChangeableDay({ISO8601Day, title, children}: Props) {
  const styles = useStyles()
  const {data: lock, isLoading: isLockLoading} = usePermaLockStatusWithLockedDateRange(ISO8601Day, ISO8601Day)
  const {data: status, isLoading: isStatusLoading} = useRevisionStatus({startDate: ISO8601Day})
  const closed: Partial<ButtonProps> = {
    disabled: true,
    containerStyle: styles.closed,
    textStyle: styles.closedTitle,
  }

  if (isLockLoading || isStatusLoading) return <Button title={title} disabled pending />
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
        children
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

const useStyles = surfaceStyles(surface => ({
  closed: {gap: 8, borderColor: colors.$color_gray_200, backgroundColor: colors.$color_gray_200, opacity: 1},
  closedTitle: {color: colors.$color_primary_black, opacity: 1},
  warning: {...typography.textS, paddingTop: 8, paddingHorizontal: 16, color: surface.cvGray700},
}))
