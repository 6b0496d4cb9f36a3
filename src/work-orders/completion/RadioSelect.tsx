import {createContext, type PropsWithChildren, use} from 'react'
import {type GestureResponderEvent, View} from 'react-native'
import {styled} from 'styled-components/native'

import {Icon} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

type Group = {value?: string; onValueChange?: (value: string) => void}

const GroupContext = createContext<Group>({})

/**
 * Lets the user choose one of several options. Only an option's icon selects it, so its text
 * may have buttons of its own.
 */
export const RadioSelect = ({value, onValueChange, children}: PropsWithChildren<Group>) => (
  <GroupContext value={{value, onValueChange}}>
    <View accessibilityRole="radiogroup">{children}</View>
  </GroupContext>
)

export function RadioIcon({isSelected}: {isSelected: boolean}) {
  const {colors} = useAppTheme()
  const {text} = useSurface()
  return (
    <Icon
      name={isSelected ? 'dot-circle' : 'circle'}
      type={isSelected ? 'solid' : 'regular'}
      size={22}
      color={isSelected ? colors.primary : text}
    />
  )
}

const StyledViewOption = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${({theme}) => theme.spacing.xs}px;
  margin-top: -1px; /* neighbours share one line */
  padding: ${({theme}) => theme.spacing.xs}px;
  border: 1px solid ${({theme}) => theme.colors.outlineVariant};
`
const StyledTouchableIcon = styled(Touchable)`
  align-items: center;
  justify-content: center;
  width: ${MIN_TOUCH_SIZE}px;
  height: ${MIN_TOUCH_SIZE}px;
`
const StyledViewContent = styled.View`
  flex: 1;
`

type OptionProps = PropsWithChildren<{
  value?: string
  /** Whether the option is selected. It is used only if the group has no value. */
  status?: 'checked' | 'unchecked'
  onPress?: (event: GestureResponderEvent) => void
  accessibilityLabel?: string
}>

function Option({value = '', status, onPress, accessibilityLabel, children}: OptionProps) {
  const {value: chosen, onValueChange} = use(GroupContext)
  const isSelected = chosen === undefined ? status === 'checked' : chosen === value
  return (
    <StyledViewOption>
      <StyledTouchableIcon
        onPress={onValueChange ? () => onValueChange(value) : onPress}
        accessibilityRole="radio"
        accessibilityLabel={accessibilityLabel}
        aria-checked={isSelected}
      >
        <RadioIcon isSelected={isSelected} />
      </StyledTouchableIcon>
      <StyledViewContent>{children}</StyledViewContent>
    </StyledViewOption>
  )
}

RadioSelect.Option = Option
