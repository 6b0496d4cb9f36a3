import {Dimensions} from 'react-native'
import {Surface} from 'react-native-paper'
import {SafeAreaView} from 'react-native-safe-area-context'
import {styled} from 'styled-components/native'

import {device} from '@/platform/device'

import ApiIdentifier from './ApiIdentifier'

const logoWidth = Dimensions.get('window').width * (device.isTablet() ? 0.2 : 0.7)

export const StyledImageBackground = styled.ImageBackground`
  width: 100%;
  height: 100%;
`
export const StyledViewScreenContainer = styled(SafeAreaView)`
  flex: 1;
  justify-content: flex-end;
  align-items: center;
`
export const StyledSurfaceMainContainer = styled(Surface)`
  gap: ${({theme}) => theme.spacing.md}px;
  margin: ${({theme}) => theme.spacing.lg}px;
  padding: ${({theme}) => theme.spacing.lg}px;
  border-radius: ${({theme}) => theme.spacing.md}px;
`
export const StyledImageCVLogo = styled.Image`
  align-self: center;
  width: ${logoWidth}px;
  height: 150px;
`
export const StyledViewEnvironmentContainer = styled(Surface)`
  position: absolute;
  right: 0;
  bottom: 0;
  left: 0;
`
export const StyledApiIdentifier = styled(ApiIdentifier)`
  font-weight: bold;
`
