import {Text, View} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

type Props = {
  text?: string
  /** Stands above the text. Users change their own texts on other devices, so it need not be from a colleague. */
  title?: string
}

/** Shows what has been saved from another device while the user was typing. */
export function ConflictingText({text, title = 'A colleague wrote:'}: Props) {
  const styles = useStyles()
  if (text === undefined) return null
  return (
    <View style={styles.frame} accessibilityLiveRegion="polite">
      <Text style={styles.title}>{text ? title : 'A colleague has deleted this text.'}</Text>
      {text ? (
        <Text style={styles.text} selectable>
          {text}
        </Text>
      ) : null}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  frame: {gap: 4, marginTop: 12, padding: 10, borderLeftWidth: 3, borderLeftColor: colors.border},
  title: {...typography.textS, ...typography.semiBold, color: colors.text},
  text: {...typography.textS, color: colors.text},
}))
