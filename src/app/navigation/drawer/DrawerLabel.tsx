import {Badge, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

const StyledView = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
`
const StyledBadge = styled(Badge)`
  align-self: center;
  background-color: ${({theme}) => theme.colors.primary};
  color: ${({theme}) => theme.colors.onPrimary};
`

type Props = {title: string; badgeCount?: number; color?: string}

/** The label of a drawer entry. Its badge shows how many things wait there. */
export function DrawerLabel({title, badgeCount = 0, color}: Props) {
  return (
    <StyledView>
      <Text variant="bodyLarge" style={{color, fontWeight: '500'}}>
        {title}
      </Text>
      {badgeCount > 0 && (
        <StyledBadge size={18} testID={`drawer-label-${title}-badge`}>
          {badgeCount}
        </StyledBadge>
      )}
    </StyledView>
  )
}

export default DrawerLabel
