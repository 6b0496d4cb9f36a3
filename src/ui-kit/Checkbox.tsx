import {StyleSheet, Text} from 'react-native'

import {colors} from './colors'
import {Icon} from './Icon'
import {useSurface} from './surface'
import {MIN_TOUCH_SIZE, Touchable} from './Touchable'

type Props = {
  name?: string
  checked?: boolean
  onPress?: () => void
  /** What a screen reader says. Set it if the name is empty or says too little. */
  accessibilityLabel?: string
  testID?: string
}

export function Checkbox({name, checked = false, onPress, accessibilityLabel = name, testID}: Props) {
  const {text} = useSurface()
  return (
    <Touchable
      style={styles.row}
      onPress={onPress}
      accessibilityRole="checkbox"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{checked}}
      aria-checked={checked}
      testID={testID}
    >
      <Text style={[styles.name, {color: text}]}>{name}</Text>
      <Icon
        name={checked ? 'check-square' : 'square'}
        type={checked ? 'solid' : 'light'}
        size={24}
        color={checked ? colors.primary : text}
        containerStyle={styles.box}
      />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: MIN_TOUCH_SIZE,
    marginHorizontal: '5%',
    marginVertical: 10,
    paddingVertical: 5,
  },
  name: {flexShrink: 1, fontSize: 14},
  box: {marginLeft: 0},
})
