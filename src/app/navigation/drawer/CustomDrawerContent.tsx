import {
  type DrawerContentComponentProps,
  DrawerContentScrollView,
  DrawerItem,
  DrawerItemList,
  useDrawerStatus,
} from '@react-navigation/drawer'
import {useEffect, useRef} from 'react'
import type {View} from 'react-native'
import {SafeAreaView} from 'react-native-safe-area-context'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {openImprovementSurvey} from '@/app/support/openMessaging'
import {Concealable} from '@/components/Concealable'
import {holdFocus, moveFocusToMenu} from '@/ui-kit/modals/focus'
import {FocusStart} from '@/ui-kit/modals/FocusStart'

import AppVersion from './AppVersion'
import {DrawerLabel} from './DrawerLabel'
import {LogoutLabel} from './LogoutLabel'
import {WorkOrderUploadsLabel} from './WorkOrderUploadsLabel'

const StyledSafeAreaView = styled(SafeAreaView)`
  flex: 1;
`
const StyledImageLogo = styled.Image`
  align-self: center;
  width: 150px;
  height: 75px;
  margin-top: ${({theme}) => theme.spacing.md}px;
`

function suggestAnImprovement() {
  AnalyticsEventCatalog.events.appMenu.SuggestAnImprovement()
  void openImprovementSurvey()
}

export function CustomDrawerContent(props: DrawerContentComponentProps) {
  const isOpen = useDrawerStatus() === 'open'
  const start = useRef<View>(null)
  useEffect(() => {
    if (!isOpen) return
    const giveFocusBack = holdFocus()
    if (start.current) moveFocusToMenu(start.current)
    return giveFocusBack
  }, [isOpen])

  return (
    <Concealable isConcealed={!isOpen}>
      <FocusStart ref={start} label="Menu" />
      <StyledSafeAreaView edges={['top', 'bottom', 'left']}>
        <StyledImageLogo
          source={require('@/resources/img/ambrel_logo.png')}
          resizeMode="contain"
          accessibilityLabel="Ambrel"
        />
        <DrawerContentScrollView {...props}>
          <DrawerItemList {...props} />
          <WorkOrderUploadsLabel />
          <DrawerItem
            label={({color}) => <DrawerLabel title="Suggest an Improvement" color={color} />}
            onPress={suggestAnImprovement}
          />
          <LogoutLabel />
        </DrawerContentScrollView>
        <AppVersion />
      </StyledSafeAreaView>
    </Concealable>
  )
}

export default CustomDrawerContent
