import {createContext, use, useState} from 'react'
import {createPortal} from 'react-dom'
import {StyleSheet, View, type ViewStyle} from 'react-native'

import type {ModalPortal} from './portal.types'

type Element = HTMLElement | null
type Host = {element: Element; register: (view: View | null) => void}
const HostContext = createContext<Host>({element: null, register: () => {}})

export const PortalProvider: ModalPortal['PortalProvider'] = ({children}) => {
  const [element, setElement] = useState<Element>(null)
  const [register] = useState(() => (view: View | null) => setElement(view as unknown as Element))
  return <HostContext value={{element, register}}>{children}</HostContext>
}

export const PortalHost: ModalPortal['PortalHost'] = () => {
  const {register} = use(HostContext)
  return <View ref={register} style={styles.host} />
}

/**
 * Uses React's own portal, so that a text field can take the focus as soon as it is drawn. The web version of
 * react-native-teleport attaches the field too late.
 */
export const ToPortalHost: ModalPortal['ToPortalHost'] = ({children}) => {
  const {element} = use(HostContext)
  return element && createPortal(children, element)
}

const styles = StyleSheet.create({
  host: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'box-none',
    // With "hidden", a text field that takes the focus while its modal is still moving in would scroll this view.
    overflow: 'clip' as ViewStyle['overflow'],
  },
})
