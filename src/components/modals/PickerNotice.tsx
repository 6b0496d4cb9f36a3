import type {PropsWithChildren} from 'react'
import {Text, View} from 'react-native'

import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'

/** Says why a picker has nothing to choose from. Its children can offer what to do next. */
export function PickerNotice({text, children}: PropsWithChildren<{text: string}>) {
  const styles = useStyles()
  return (
    <View style={styles.notice}>
      <Text style={styles.text}>{text}</Text>
      {children}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  notice: {alignItems: 'center', gap: 16, paddingHorizontal: 16, paddingTop: 15, paddingBottom: 24},
  text: {color: colors.cvGray700, fontSize: normalizeText(18), textAlign: 'center'},
}))
