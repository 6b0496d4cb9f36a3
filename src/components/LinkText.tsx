import type {ReactNode} from 'react'
import {type GestureResponderEvent, Text} from 'react-native'

import {useSurface} from '@/ui-kit/surface'

type Props = {url: string; onPress: () => void; onLongPress?: () => void; children: ReactNode}

/** A part of a text that can be pressed. */
export function LinkText({url, onPress, onLongPress, children}: Props) {
  const {primaryBlue} = useSurface()
  // What happens is up to the app, not to the browser.
  const instead = (act: () => void) => (event: GestureResponderEvent) => {
    event.preventDefault()
    act()
  }
  // Only a link with an address is reached by a browser's keyboard, and only its menu tells of a long press there.
  const inBrowsers = {href: url, ...(onLongPress && {onContextMenu: instead(onLongPress)})}
  return (
    <Text
      {...inBrowsers}
      accessibilityRole="link"
      style={{color: primaryBlue, textDecorationLine: 'underline'}}
      onPress={instead(onPress)}
      onLongPress={onLongPress}
    >
      {children}
    </Text>
  )
}
