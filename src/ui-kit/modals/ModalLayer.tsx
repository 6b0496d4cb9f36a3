import {createContext, type PropsWithChildren, use, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {guardLastPress} from '../DoubleTapGuard'
import {Coverable} from './Coverable'
import {handFocusOn} from './focus'
import {createModalStack, type ModalStack} from './modalStack'
import {PortalHost, PortalProvider, ToPortalHost} from './portal'

type Layer = {stack: ModalStack; hasHost: boolean}

// Without a `ModalLayer`, as in a test, a modal is drawn where it is written, perhaps inside another modal. Then the
// outer modal must not be hidden from screen readers, because the inner one would be hidden too.
const LayerContext = createContext<Layer>({
  stack: {...createModalStack(), isCovered: () => false},
  hasHost: false,
})

export const useModalStack = () => use(LayerContext).stack

/**
 * Shows the app's screens and, above them, all open modals. The root of the app contains it once:
 *
 *     <OfflineBanner />
 *     <Toast />                        the store's banner: modals make room for it, as screens do
 *     <ModalLayer>…routes…</ModalLayer>
 *     <kit.Toast />                    above the modals
 *     <ConnectedLoadingIndicator />    above everything
 */
export function ModalLayer({children}: PropsWithChildren) {
  const [layer] = useState(() => ({stack: createModalStack(), hasHost: true}))
  useEffect(() => handFocusOn(), [])
  useEffect(() => layer.stack.subscribe(guardLastPress), [layer])
  return (
    <LayerContext value={layer}>
      <PortalProvider>
        <View style={styles.layer}>
          <Coverable stack={layer.stack} style={styles.layer}>
            {children}
          </Coverable>
          <PortalHost />
        </View>
      </PortalProvider>
    </LayerContext>
  )
}

/** Shows its children above the screens. */
export const OnModalLayer = ({children}: PropsWithChildren) =>
  use(LayerContext).hasHost ? <ToPortalHost>{children}</ToPortalHost> : children

const styles = StyleSheet.create({layer: {flex: 1}})
