import {Surface} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {TryAgain} from '@/components/TryAgain'

const StyledViewPlace = styled.View`
  position: absolute;
  top: ${({theme}) => theme.spacing.md}px;
  left: ${({theme}) => theme.spacing.md}px;
  right: 76px;
  z-index: 210;
`
const StyledSurfaceFailure = styled(Surface).attrs({elevation: 2})`
  align-items: center;
  border-radius: 5px;
  background-color: ${({theme}) => theme.colors.surface};
`

/** Tells that the map has failed. It lies above the list, which alone would look as if all were well. */
export const MapFailure = ({tryAgain}: {tryAgain: () => void}) => (
  <StyledViewPlace>
    <StyledSurfaceFailure>
      <TryAgain text="The assets could not be put on the map." onPress={tryAgain} />
    </StyledSurfaceFailure>
  </StyledViewPlace>
)
