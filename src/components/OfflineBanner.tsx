import {SafeAreaView} from 'react-native-safe-area-context'
import {styled} from 'styled-components/native'

import {ThemedText} from '@/ui-kit/ThemedText'
import {useAnnouncement} from '@/ui-kit/useAnnouncement'

import {useNetworkStatus} from './useNetworkStatus'

const OfflineBannerContainer = styled.View`
  width: 100%;
  background-color: ${({theme}) => theme.colors.error};
`
const StyledTextOfflineText = styled(ThemedText)`
  padding: ${({theme}) => theme.spacing.sm}px;
  text-align: center;
  color: ${({theme}) => theme.colors.onError};
`

const TEXT = 'No internet connection'

export function OfflineBanner() {
  const {isOffline} = useNetworkStatus()
  useAnnouncement(isOffline && TEXT)
  if (!isOffline) return null
  return (
    <OfflineBannerContainer accessibilityRole="alert" accessibilityLiveRegion="polite">
      <SafeAreaView edges={['top', 'left', 'right']}>
        <StyledTextOfflineText>{TEXT}</StyledTextOfflineText>
      </SafeAreaView>
    </OfflineBannerContainer>
  )
}
