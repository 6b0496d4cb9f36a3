import type {StyleProp, ViewStyle} from 'react-native'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {openSupportChat} from '@/app/support/openMessaging'
import {Icon} from '@/components/Icon'
import {Touchable} from '@/ui-kit/Touchable'

const CustomerSupportCard = styled(Touchable)`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  padding: ${({theme}) => theme.spacing.md}px;
  border: 1px solid ${({theme}) => theme.colors.onSurface};
  border-radius: ${({theme}) => theme.spacing.sm}px;
`
const StyledViewTexts = styled.View`
  flex: 1;
`
const CustomerSupportHeading = styled(Text).attrs({variant: 'titleSmall'})``

const styles = {chatBubbleIcon: {marginBottom: 8}}

/** Opens a chat with customer support. */
export function CustomerSupport({style}: {style?: StyleProp<ViewStyle>}) {
  return (
    <CustomerSupportCard style={style} onPress={() => void openSupportChat()}>
      <StyledViewTexts>
        <Icon name="ri-chat-3-line" size={28} containerStyle={styles.chatBubbleIcon} />
        <CustomerSupportHeading>Customer Support</CustomerSupportHeading>
        <Text>Chat with a customer support specialist</Text>
      </StyledViewTexts>
      <Icon name="ri-arrow-right-s-line" size={24} />
    </CustomerSupportCard>
  )
}
