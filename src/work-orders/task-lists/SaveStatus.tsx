import {Text, View} from 'react-native'

import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

type Props = {
  isWaiting?: boolean
  isSaving?: boolean
  isSaved?: boolean
  isRefused?: boolean
  /** The entry could not be sent yet. The app keeps trying. */
  isDelayed?: boolean
  /** Why the entry was refused, or what the user has to do. */
  reason?: string
  tryAgain?: () => void
}

/** Tells the user that the app sends failed entries again by itself. */
export const KEEPS_TRYING = 'Ambrel keeps trying.'

/** Shows whether an entry is saved on the server. */
export function SaveStatus({isWaiting, isSaving, isSaved, isRefused, isDelayed, reason, tryAgain}: Props) {
  const styles = useStyles()
  return (
    <View style={styles.line} accessibilityLiveRegion="polite" collapsable={false}>
      {isRefused ? (
        <>
          <Text style={[styles.text, styles.failed]}>{reason}</Text>
          {tryAgain && (
            <Touchable onPress={tryAgain} style={styles.again}>
              <Text style={[styles.text, styles.link]}>Try again</Text>
            </Touchable>
          )}
        </>
      ) : isDelayed ? (
        <Text style={styles.text}>Not sent yet. {reason ?? KEEPS_TRYING}</Text>
      ) : isSaving ? (
        <Text style={styles.text}>Saving Changes!</Text>
      ) : isWaiting ? (
        <Text style={styles.text}>Unsaved Changes</Text>
      ) : isSaved ? (
        <Text style={[styles.text, styles.saved]}>Successfully Saved!</Text>
      ) : null}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: 12,
    minHeight: 28,
  },
  text: {color: colors.cvGray700, fontSize: normalizeText(13)},
  failed: {flexShrink: 1, color: colors.negative, textAlign: 'center'},
  saved: {color: colors.positive},
  again: {minHeight: 44, justifyContent: 'center'},
  link: {color: colors.primaryBlue, fontWeight: '600'},
}))
