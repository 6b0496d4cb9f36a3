import {Text, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'

type Props = {
  value: string
  onChangeText: (text: string) => void
  onFocus: () => void
}

/** The field for the description of the work. */
export function Description(props: Props) {
  const styles = useStyles()
  return (
    <View style={styles.description}>
      <Text style={styles.label}>Description (Required)</Text>
      <TextArea
        {...props}
        style={styles.input}
        placeholder="Enter Description..."
        placeholderTextColor={colors.inputPlaceHolder}
        accessibilityLabel="Description (Required)"
      />
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  description: {gap: 8, padding: 16},
  label: {color: colors.text, fontSize: normalizeText(13)},
  input: {height: 150},
}))
