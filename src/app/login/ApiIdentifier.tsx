import type {StyleProp, TextStyle} from 'react-native'
import {Text} from 'react-native-paper'

import {BuildConfig} from '@/config/BuildConfig'

/** Marks a build that talks to the staging servers. */
export default function ApiIdentifier({style}: {style?: StyleProp<TextStyle>}) {
  if (BuildConfig.level !== 'staging') return null
  return <Text style={[{textAlign: 'center'}, style]}>api - {BuildConfig.level}</Text>
}
