import type {StyleProp, TextStyle} from 'react-native'

import {BuildConfig} from '@/config/BuildConfig'
import {ThemedText} from '@/ui-kit/ThemedText'

/** Marks a build that talks to the staging servers. */
export default function ApiIdentifier({style}: {style?: StyleProp<TextStyle>}) {
  if (BuildConfig.level !== 'staging') return null
  return <ThemedText style={[{textAlign: 'center'}, style]}>api - {BuildConfig.level}</ThemedText>
}
