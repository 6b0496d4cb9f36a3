import type {ReactNode} from 'react'
import {type GestureResponderEvent, Text} from 'react-native'

import {useSurface} from '@/ui-kit/surface'

type Props = {url: string; onPress: () => void; onLongPress?: () => void; children: ReactNode}

/** A link within a text. */
export function LinkText({url, onPress, onLongPress, children}: Props) {
  const {primaryBlue} = useSurface()
  // The app handles the press, so the browser must not open the link itself.
  const instead = (act: () => void) => (event: GestureResponderEvent) => {
    event.preventDefault()
    act()
  }
  // In browsers, the keyboard reaches only links with an address, and a long press is reported only as a context menu.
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
