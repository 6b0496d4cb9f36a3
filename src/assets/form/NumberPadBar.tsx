import {Keyboard, StyleSheet, View} from 'react-native'
import {Button} from 'react-native-paper'

import {KeyboardBar} from '@/platform/keyboardBar'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type Props = {id: string; onNext: () => void}

/** The buttons "Done" and "Next" above a number pad, which has no such keys. */
export function NumberPadBar({id, onNext}: Props) {
  const {colors} = useAppTheme()
  return (
    <KeyboardBar id={id}>
      <View style={[styles.bar, {backgroundColor: colors.background}]}>
        <Button contentStyle={styles.touchable} onPress={Keyboard.dismiss}>
          Done
        </Button>
        <Button contentStyle={styles.touchable} onPress={onNext}>
          Next
        </Button>
      </View>
    </KeyboardBar>
  )
}

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', justifyContent: 'space-between'},
  touchable: {minHeight: MIN_TOUCH_SIZE},
})
