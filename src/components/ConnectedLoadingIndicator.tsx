import {type ComponentProps, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {connect} from 'react-redux'

import type {StoreState} from '@/store/hooks'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {ThemedText} from '@/ui-kit/ThemedText'
import {Touchable} from '@/ui-kit/Touchable'

/** Most operations end earlier. The screen must not flash dark for them. */
const APPEARS_AFTER_MS = 300

/** While data is only being loaded, the user can use the screen for this long before it is covered. */
const APPEARS_OVER_LOADS_AFTER_MS = 1000

/** After this time, the user can close the overlay: an operation that hangs must not lock them out of the app. */
const LETS_GO_AFTER_MS = 10_000

type OwnProps = ComponentProps<typeof LoadingIndicator> & {
  /** Whether the user can close a slow overlay. Set it to false if there is nothing to do behind the overlay. */
  hasExit?: boolean
}

type Props = OwnProps & {isOnlyLoading?: boolean}

function Overlay({hasExit = true, isOnlyLoading, ...props}: Props) {
  const {colors} = useAppTheme()
  const [isSeen, setIsSeen] = useState(false)
  const [isSlow, setIsSlow] = useState(false)
  const [isDismissed, setIsDismissed] = useState(false)
  useEffect(() => {
    const delay = isOnlyLoading ? APPEARS_OVER_LOADS_AFTER_MS : APPEARS_AFTER_MS
    const timer = setTimeout(() => setIsSeen(true), delay)
    return () => clearTimeout(timer)
  }, [isOnlyLoading])
  useEffect(() => {
    const timer = setTimeout(() => setIsSlow(true), LETS_GO_AFTER_MS)
    return () => clearTimeout(timer)
  }, [])

  if (isDismissed || (isOnlyLoading && !isSeen)) return null
  // Catches a second press before the overlay appears. (On iPhones, a view that is only transparent doesn't.)
  if (!isSeen) return <View style={styles.shield} onStartShouldSetResponder={() => true} />
  return (
    <>
      <LoadingIndicator {...props} />
      {isSlow && hasExit && (
        <Touchable
          style={[styles.exit, {backgroundColor: colors.secondaryContainer}]}
          onPress={() => setIsDismissed(true)}
        >
          <ThemedText variant="labelLarge">Continue without waiting</ThemedText>
        </Touchable>
      )}
    </>
  )
}

/** Covers the screen while an operation of the store's `loading` slice runs, or while `isVisible` is set. */
function ConnectedLoadingIndicator(props: Props) {
  // Mounts the overlay anew for each operation. If the user has closed it, it appears again for the next operation.
  return props.isVisible ? <Overlay {...props} /> : null
}

export const mapStateToProps = ({loading}: StoreState, {isVisible, text}: OwnProps) => {
  const isFlagged = isVisible || loading.isVisible
  const keys = Object.keys(loading.fetchesInProgress)
  return {
    isVisible: isFlagged || keys.length > 0,
    isOnlyLoading: !isFlagged && keys.every(key => key.startsWith('fetch')),
    text: text || loading.text,
  }
}

export default connect(mapStateToProps, {})(ConnectedLoadingIndicator)

const styles = StyleSheet.create({
  shield: {...StyleSheet.absoluteFill, zIndex: 999},
  exit: {
    position: 'absolute',
    bottom: '20%',
    zIndex: 1000,
    alignSelf: 'center',
    padding: 14,
    paddingHorizontal: 24,
    borderRadius: 24,
  },
})
