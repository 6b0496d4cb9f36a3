import {Text, type TextInputProps, View} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'
import {typography} from '@/ui-kit/typography'

type Props = Pick<TextInputProps, 'value' | 'onChangeText' | 'placeholder' | 'testID'> & {label: string}

export function NotesField({label, ...input}: Props) {
  const styles = useStyles()
  return (
    <View style={styles.notes}>
      <Text style={styles.label}>{label}</Text>
      <TextArea
        {...input}
        accessibilityLabel={label}
        autoCapitalize="none"
        autoCorrect={false}
        style={styles.input}
      />
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  notes: {gap: 8, padding: 16},
  label: {...typography.textM, color: colors.text},
  input: {height: 150},
}))
