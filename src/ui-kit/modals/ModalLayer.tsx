import {createContext, type PropsWithChildren, use, useEffect, useRef, useState} from 'react'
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

const TopContext = createContext(0)

/** How far below the top of the window modals begin. Banners above the layer move it down. */
export const useTopOfModals = () => use(TopContext)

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
  const view = useRef<View>(null)
  const [top, setTop] = useState(0)
  useEffect(() => handFocusOn(), [])
  useEffect(() => layer.stack.subscribe(guardLastPress), [layer])
  return (
    <LayerContext value={layer}>
      <PortalProvider>
        <TopContext value={top}>
          <View
            ref={view}
            style={styles.layer}
            // Measures here, because a modal that has just opened is still measured where it is written.
            onLayout={() => view.current?.measureInWindow((_x, y) => setTop(y))}
          >
            <Coverable stack={layer.stack} style={styles.layer}>
              {children}
            </Coverable>
            <PortalHost />
          </View>
        </TopContext>
      </PortalProvider>
    </LayerContext>
  )
}

/** Shows its children above the screens. */
export function OnModalLayer({children}: PropsWithChildren) {
  const top = useTopOfModals()
  return use(LayerContext).hasHost ? <ToPortalHost top={top}>{children}</ToPortalHost> : children
}

const styles = StyleSheet.create({layer: {flex: 1}})
