import {View} from 'react-native'
import {Switch, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {Concealable} from '@/components/Concealable'
import {Icon} from '@/ui-kit/Icon'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

type Props = {
  label: string
  status: 'checked' | 'unchecked'
  onPress: () => void
  /** Shows a switch instead of a checkbox. */
  isSwitch?: boolean
  testID?: string
}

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

/** A row with a checkbox. A press anywhere on the row changes it. */
export function StyledCheckboxItem({label, status, onPress, isSwitch = false, testID}: Props) {
  const {colors} = useAppTheme()
  const isChecked = status === 'checked'
  return (
    <StyledTouchableRow
      onPress={onPress}
      accessibilityRole={isSwitch ? 'switch' : 'checkbox'}
      accessibilityLabel={label}
      aria-checked={isChecked}
      testID={testID}
    >
      <StyledTextLabel variant="bodyLarge">{label}</StyledTextLabel>
      {isSwitch ? (
        <View pointerEvents="none">
          <Concealable isConcealed>
            <Switch value={isChecked} />
          </Concealable>
        </View>
      ) : (
        <Icon
          name={isChecked ? 'check-square' : 'square'}
          type={isChecked ? 'solid' : 'light'}
          size={24}
          color={isChecked ? colors.primary : colors.onSurface}
        />
      )}
    </StyledTouchableRow>
  )
}
