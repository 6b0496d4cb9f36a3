import type {ReactNode} from 'react'
import {useWindowDimensions} from 'react-native'
import {styled} from 'styled-components/native'

import {ScreenHeader} from '@/components/ScreenHeader'

export const StyledViewScreen = styled.View`
  flex: 1;
  background-color: ${({theme}) => theme.colors.background};
`
const StyledViewColumn = styled.View<{$isWide: boolean}>`
  flex: 1;
  flex-direction: ${({$isWide}) => ($isWide ? 'row' : 'column')};
`
const StyledViewMap = styled.View<{$isWide: boolean; $share: number}>`
  flex: ${({$isWide, $share}) => ($isWide ? 50 : $share)};
  /* The home button lies in the lower corner. It should cover the map there, not text. */
  flex-direction: ${({$isWide}) => ($isWide ? 'column-reverse' : 'column')};
  border: 0 solid ${({theme}) => theme.colors.outlineVariant};
  border-bottom-width: ${({$isWide}) => ($isWide ? 0 : 1)}px;
  border-right-width: ${({$isWide}) => ($isWide ? 1 : 0)}px;
`
const StyledViewRest = styled.View<{$isWide: boolean; $share: number}>`
  flex: ${({$isWide, $share}) => ($isWide ? 50 : 100 - $share)};
`

type Props = {
  title: string
  navigation: {goBack: () => void}
  /** The map, and what belongs below it. Without it, the children fill the whole screen. */
  top?: ReactNode
  /** How much of the height `top` takes, in percent. */
  share: number
  children: ReactNode
}

/** A screen with a map above the children. On a screen that is wider than high, the map is beside them. */
export function MapScreen({title, navigation, top, share, children}: Props) {
  const {width, height} = useWindowDimensions()
  const layout = {$isWide: width > height, $share: share}
  return (
    <StyledViewScreen>
      <ScreenHeader title={title} navigation={navigation} />
      {top ? (
        <StyledViewColumn {...layout}>
          <StyledViewMap {...layout}>{top}</StyledViewMap>
          <StyledViewRest {...layout}>{children}</StyledViewRest>
        </StyledViewColumn>
      ) : (
        children
      )}
    </StyledViewScreen>
  )
}
