import {StyleSheet, Text, View} from 'react-native'

import {Icon} from '@/components/Icon'
import {colors} from '@/ui-kit/colors'
import {Skeleton} from '@/ui-kit/Skeleton'
import {typography} from '@/ui-kit/typography'

/** The approval of a day or a pay period, in the words of the server's summary. */
export const ApprovalStatusTypeMap = {
  APPROVED: 'Approved',
  UNAPPROVED: 'Unapproved',
  PARTIAL: 'Partial',
  UNAPPROVED_BY_REVISION: 'UNAPPROVED_BY_REVISION',
} as const

const CREAM = '#FFF9E8'
const LIGHT_GREEN = '#E6F9F7'

export const getBadgeStyle = (approvalStatus?: string) => {
  if (approvalStatus === ApprovalStatusTypeMap.APPROVED)
    return {
      iconName: 'ri-check-line',
      backgroundColor: LIGHT_GREEN,
      borderColor: colors.$color_primary_green,
    }
  if (approvalStatus === ApprovalStatusTypeMap.PARTIAL)
    return {iconName: 'ri-pie-chart-line', backgroundColor: CREAM, borderColor: colors.$color_primary_yellow}
  return {
    iconName: 'ri-close-line',
    backgroundColor: colors.$color_primary_white,
    borderColor: colors.$color_primary_black,
  }
}

type Props = {approvalStatus?: string; isLoading?: boolean}

export function ApprovalBadge({approvalStatus, isLoading = false}: Props) {
  if (isLoading) return <Skeleton width={90} height={21} borderRadius={4} />
  const {iconName, ...pill} = getBadgeStyle(approvalStatus)
  return (
    <View style={[styles.pill, pill]}>
      <Icon name={iconName} size={14} color={colors.$color_primary_black} />
      <Text style={styles.text}>{approvalStatus}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 4,
    paddingVertical: 2,
    paddingHorizontal: 4,
    borderWidth: 0.5,
    borderRadius: 4,
  },
  text: {...typography.textXS, color: colors.$color_primary_black},
})
