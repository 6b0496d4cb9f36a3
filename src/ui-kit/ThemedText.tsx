import {Text, type TextProps} from 'react-native'

import type {AppTheme} from './theme/themes'
import {useAppTheme} from './theme/useAppTheme'

type Props = TextProps & {variant?: `${keyof AppTheme['fonts']}`}

/** Looks like Paper's text, for all that may be drawn before anybody has signed in: Paper is loaded after that. */
export function ThemedText({variant = 'default', style, ...props}: Props) {
  const {colors, fonts} = useAppTheme()
  return <Text {...props} style={[fonts[variant], {color: colors.onSurface}, style]} />
}
