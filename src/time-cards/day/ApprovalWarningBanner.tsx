import {Text, View} from 'react-native'

import type {RevisionStatus} from '@/api-types/time'
import {Icon} from '@/components/Icon'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {useRevisionStatus} from '../queries/payPeriods'

const HARD_APPROVAL_WARNING_TEXT =
  'This day is Approved. Contact an administrator to Unapprove and make changes.'
const HYBRID_APPROVAL_PREVIOUS_PAY_PERIOD_WARNING_TEXT =
  'This day is in a previous pay period. Contact an administrator to Unapprove to make changes.'
const APPROVAL_CURRENT_PAY_PERIOD_WARNING_TEXT =
  'This day is Approved. Adding or editing time will change status to Unapproved.'
const SOFT_APPROVAL_PREVIOUS_PAY_PERIOD_WARNING_TEXT =
  'This day is Approved. Adding or editing time will change its status to Unapproved.'

export function getWarningTextAndColor(
  setting: RevisionStatus['approval_setting'] | undefined,
  isInCurrentPayPeriod: boolean,
) {
  if (setting === 'HARD') return {text: HARD_APPROVAL_WARNING_TEXT, isDangerColor: true}
  if (isInCurrentPayPeriod) return {text: APPROVAL_CURRENT_PAY_PERIOD_WARNING_TEXT, isDangerColor: false}
  const text =
    setting === 'HYBRID'
      ? HYBRID_APPROVAL_PREVIOUS_PAY_PERIOD_WARNING_TEXT
      : SOFT_APPROVAL_PREVIOUS_PAY_PERIOD_WARNING_TEXT
  return {text, isDangerColor: true}
}

type Props = {
  /** The day, such as "2026-12-17". */
  startDate?: string | null
}

/** Tells the user what happens to an approved day if its time is changed, or why it can't be changed. */
export function ApprovalWarningBanner({startDate}: Props) {
  const styles = useStyles()
  const {negative, cvGray700} = useSurface()
  const {data: status} = useRevisionStatus({startDate})
  if (!status || status.approval_status === 'UNAPPROVED') return null

  const {text, isDangerColor} = getWarningTextAndColor(
    status.approval_setting,
    Boolean(status.time_is_in_current_reporting_period),
  )
  const color = isDangerColor ? negative : cvGray700
  return (
    <View style={styles.row} testID="ApprovalWarningBannerTestId">
      <Icon name="ri-alert-line" size={30} color={color} />
      <Text style={[styles.text, {color}]}>{text}</Text>
    </View>
  )
}

const useStyles = surfaceStyles(() => ({
  row: {flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 8, marginHorizontal: 15},
  text: {...typography.textS, flex: 1},
}))
