import {Button, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type Props = {errorMessage: string; buttonText?: string; buttonOnPress?: () => void}

const StyledViewContainer = styled.View`
  align-items: center;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.lg}px;
`

const StyledTextMessage = styled(Text)`
  text-align: center;
`

/** A message that a search has found nothing, with a button for what to do next. */
export function AssetContainerEmptyMessage({errorMessage, buttonText, buttonOnPress}: Props) {
  return (
    <StyledViewContainer testID="asset-list-empty-container">
      <StyledTextMessage variant="titleMedium">{errorMessage}</StyledTextMessage>
      {buttonText && buttonOnPress ? (
        <Button
          mode="contained"
          onPress={buttonOnPress}
          contentStyle={{minHeight: MIN_TOUCH_SIZE}}
          testID="asset-list-empty-filter-toggle"
        >
          {buttonText}
        </Button>
      ) : null}
    </StyledViewContainer>
  )
}
