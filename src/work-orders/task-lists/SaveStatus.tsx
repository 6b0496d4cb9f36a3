import {Text, View} from 'react-native'

import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

type Props = {
  isWaiting?: boolean
  isSaving?: boolean
  isSaved?: boolean
  isRefused?: boolean
  /** It waits for a signal. */
  isDelayed?: boolean
  /** Why it was refused, or what its user has to do. */
  reason?: string
  tryAgain?: () => void
}

/** After what could not get through. */
export const KEEPS_TRYING = 'Ambrel keeps trying.'

/** How far what was entered is on its way to the server. */
export function SaveStatus({isWaiting, isSaving, isSaved, isRefused, isDelayed, reason, tryAgain}: Props) {
  const styles = useStyles()
  return (
    <View style={styles.line} accessibilityLiveRegion="polite">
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
