import {StyleSheet} from 'react-native'
import {Portal, PortalHost as TeleportHost, PortalProvider as TeleportProvider} from 'react-native-teleport'

import type {ModalPortal} from './portal.types'

const HOST = 'modals'

export const PortalProvider: ModalPortal['PortalProvider'] = ({children}) => (
  <TeleportProvider>{children}</TeleportProvider>
)

export const PortalHost: ModalPortal['PortalHost'] = () => (
  <TeleportHost name={HOST} style={StyleSheet.absoluteFill} />
)

export const ToPortalHost: ModalPortal['ToPortalHost'] = ({children}) => (
  <Portal hostName={HOST} style={styles.portal}>
    {children}
  </Portal>
)

const styles = StyleSheet.create({portal: {...StyleSheet.absoluteFill, pointerEvents: 'box-none'}})
