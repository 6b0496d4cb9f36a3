import {useFocusEffect} from '@react-navigation/native'
import {useCallback} from 'react'
import {Badge} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {useCheckForAppUpdate} from '@/app/updates/useCheckForAppUpdate'
import {AlignLeftIcon} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'
import {useWorkOrderUploadsContext} from '@/uploads/WorkOrderUploadsProvider'

const StyledTouchable = styled(Touchable)`
  width: 48px;
  height: 48px;
  margin-left: ${({theme}) => theme.spacing.sm}px;
  align-items: center;
  justify-content: center;
`
const StyledBadge = styled(Badge)`
  position: absolute;
  top: 4px;
  right: 4px;
  background-color: ${({theme}) => theme.colors.primary};
  color: ${({theme}) => theme.colors.onPrimary};
`

/** Opens the drawer. The badge counts what waits there: 1 for an app update, and 1 for unfinished photo uploads. */
export function DrawerHeaderLeftIcon({onPress}: {onPress: () => void}) {
  const {colors} = useAppTheme()
  const {data: update, refetch} = useCheckForAppUpdate()
  const {uploads} = useWorkOrderUploadsContext()
  const badgeCount = [update?.pending, uploads.length > 0].filter(Boolean).length
  useFocusEffect(useCallback(() => void refetch(), [refetch]))

  return (
    <StyledTouchable onPress={onPress} accessibilityLabel="Open menu">
      <AlignLeftIcon width={24} height={24} fill={colors.primary} testID="drawer-header-left-icon" />
      {badgeCount > 0 && (
        <StyledBadge size={18} testID="asset-filter-count-badge">
          {badgeCount}
        </StyledBadge>
      )}
    </StyledTouchable>
  )
}

export default DrawerHeaderLeftIcon
