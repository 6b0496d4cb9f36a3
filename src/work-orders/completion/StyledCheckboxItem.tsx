import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {Icon} from '@/ui-kit/Icon'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

type Props = {label: string; status: 'checked' | 'unchecked'; onPress: () => void}

const StyledTouchableRow = styled(Touchable)`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  gap: ${({theme}) => theme.spacing.sm}px;
  min-height: ${MIN_TOUCH_SIZE}px;
`
const StyledTextLabel = styled(Text)`
  flex: 1;
`

/** A line that is ticked and unticked as a whole. */
export function StyledCheckboxItem({label, status, onPress}: Props) {
  const {colors} = useAppTheme()
  const isChecked = status === 'checked'
  return (
    <StyledTouchableRow
      onPress={onPress}
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={isChecked}
    >
      <StyledTextLabel variant="bodyLarge">{label}</StyledTextLabel>
      <Icon
        name={isChecked ? 'check-square' : 'square'}
        type={isChecked ? 'solid' : 'light'}
        size={24}
        color={isChecked ? colors.primary : colors.onSurface}
      />
    </StyledTouchableRow>
  )
}
