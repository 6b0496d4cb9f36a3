import {Dimensions} from 'react-native'
import {SafeAreaView} from 'react-native-safe-area-context'
import {styled} from 'styled-components/native'

import {device} from '@/platform/device'
import {ThemedText} from '@/ui-kit/ThemedText'
import {Touchable} from '@/ui-kit/Touchable'

import ApiIdentifier from './ApiIdentifier'

const {width, height} = Dimensions.get('window')
// Phones show this screen upright, but may lie on their side when the app starts. Then `width` is the long side.
const logoWidth = device.isTablet() ? 0.2 * width : 0.7 * Math.min(width, height)

export const StyledImageBackground = styled.ImageBackground`
  width: 100%;
  height: 100%;
`
export const StyledViewScreenContainer = styled(SafeAreaView)`
  flex: 1;
  justify-content: flex-end;
  align-items: center;
`
export const StyledSurfaceMainContainer = styled.View`
  gap: ${({theme}) => theme.spacing.md}px;
  margin: ${({theme}) => theme.spacing.lg}px;
  padding: ${({theme}) => theme.spacing.lg}px;
  border-radius: ${({theme}) => theme.spacing.md}px;
  background-color: ${({theme}) => theme.colors.elevation.level3};
`
export const StyledTouchableSignIn = styled(Touchable)`
  height: 56px;
  align-items: center;
  justify-content: center;
  border-radius: ${({theme}) => 5 * theme.roundness}px;
  background-color: ${({theme}) => theme.colors.primary};
`
export const StyledTextSignIn = styled(ThemedText)`
  font-size: 18px;
  color: ${({theme}) => theme.colors.onPrimary};
`
export const StyledImageCVLogo = styled.Image`
  align-self: center;
  width: ${logoWidth}px;
  height: 150px;
`
export const StyledViewEnvironmentContainer = styled.View`
  position: absolute;
  right: 0;
  bottom: 0;
  left: 0;
  background-color: ${({theme}) => theme.colors.elevation.level1};
`
export const StyledApiIdentifier = styled(ApiIdentifier)`
  font-weight: bold;
`
