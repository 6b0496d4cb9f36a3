import {Text, type TextProps} from 'react-native'

import type {AppTheme} from './theme/themes'
import {useAppTheme} from './theme/useAppTheme'

type Props = TextProps & {variant?: `${keyof AppTheme['fonts']}`}

/** Looks like Paper's text. Use it for everything before the sign-in, because Paper is loaded only after it. */
export function ThemedText({variant = 'default', style, ...props}: Props) {
  const {colors, fonts} = useAppTheme()
  return <Text {...props} style={[fonts[variant], {color: colors.onSurface}, style]} />
}
