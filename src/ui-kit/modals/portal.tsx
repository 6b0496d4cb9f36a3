import {useEffect, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Portal, PortalHost as TeleportHost, PortalProvider as TeleportProvider} from 'react-native-teleport'

import type {ModalPortal} from './portal.types'
import {useIsScreenShown} from './useIsScreenShown'

const HOST = 'modals'
const LOOKS_EVERY_MS = 300

export const PortalProvider: ModalPortal['PortalProvider'] = ({children}) => (
  <TeleportProvider>{children}</TeleportProvider>
)

export const PortalHost: ModalPortal['PortalHost'] = () => (
  <TeleportHost name={HOST} style={StyleSheet.absoluteFill} />
)

/**
 * Phones measure the content from the place where it is written. The library adds the distance to the host, but doesn't
 * notice when the screen behind moves this place. Then React Native looks for the buttons elsewhere, and ignores every
 * press whose finger moves a little. Moving the portal itself makes the library measure the distance again.
 */
export const ToPortalHost: ModalPortal['ToPortalHost'] = ({top, children}) => {
  const content = useRef<View>(null)
  const isShown = useIsScreenShown()
  const [isMoved, setIsMoved] = useState(false)

  useEffect(() => {
    if (!isShown) return
    const look = () =>
      content.current?.measureInWindow((_x, y) => {
        if (Math.abs(y - top) > 2) setIsMoved(was => !was)
      })
    const timer = setInterval(look, LOOKS_EVERY_MS)
    return () => clearInterval(timer)
  }, [isShown, top])

  return (
    <Portal hostName={HOST} style={[styles.portal, isMoved && styles.moved]}>
      <View ref={content} />
      {children}
    </Portal>
  )
}

const styles = StyleSheet.create({
  portal: {...StyleSheet.absoluteFill, pointerEvents: 'box-none'},
  moved: {top: 1}, // invisible, because the content is in the host
})
