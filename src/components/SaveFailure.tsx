import {StyleSheet, Text} from 'react-native'

import {useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import {useAnnouncement} from '@/ui-kit/useAnnouncement'

/** Says why the user's input could not be saved. Place it near the input. */
export function SaveFailure({text}: {text?: string | null}) {
  const {negative} = useSurface()
  useAnnouncement(text)
  if (!text) return null
  return (
    <Text style={[styles.text, {color: negative}]} accessibilityRole="alert" accessibilityLiveRegion="polite">
      {text}
    </Text>
  )
}

const styles = StyleSheet.create({
  text: {...typography.textS, paddingTop: 12, paddingHorizontal: 16, textAlign: 'center'},
})
