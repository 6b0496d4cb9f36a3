import {Button, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type Props = {
  text: string
  /** Offered where something could not be loaded. */
  tryAgain?: () => void
}

const StyledViewNotice = styled.View`
  align-items: center;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.lg}px;
`
const StyledTextNotice = styled(Text).attrs({variant: 'bodyLarge'})`
  text-align: center;
  color: ${({theme}) => theme.colors.onSurfaceVariant};
`

/** Says why a screen has nothing to show. */
export const Notice = ({text, tryAgain}: Props) => (
  <StyledViewNotice>
    <StyledTextNotice>{text}</StyledTextNotice>
    {tryAgain && (
      <Button mode="contained" contentStyle={{minHeight: MIN_TOUCH_SIZE}} onPress={tryAgain}>
        Try again
      </Button>
    )}
  </StyledViewNotice>
)
