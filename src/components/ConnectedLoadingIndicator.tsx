import {type ComponentProps, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {connect} from 'react-redux'

import type {StoreState} from '@/store/hooks'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {ThemedText} from '@/ui-kit/ThemedText'
import {Touchable} from '@/ui-kit/Touchable'

/** Most operations are over by then: the screen must not flash dark for them. */
const APPEARS_AFTER_MS = 300

/** While something is only loaded, all else on the screen can be used. */
const APPEARS_OVER_LOADS_AFTER_MS = 1000

/** An operation that hangs must not lock the user out of the app. */
const LETS_GO_AFTER_MS = 10_000

type OwnProps = ComponentProps<typeof LoadingIndicator> & {
  /** false: behind it there is nothing to do before the operation ends, as during a sign-in. */
  hasExit?: boolean
}

type Props = OwnProps & {isOnlyLoading?: boolean}

function Overlay({hasExit = true, isOnlyLoading, ...props}: Props) {
  const {colors} = useAppTheme()
  const [isSeen, setIsSeen] = useState(false)
  const [isSlow, setIsSlow] = useState(false)
  const [isDismissed, setIsDismissed] = useState(false)
  useEffect(() => {
    const timers = [
      setTimeout(() => setIsSeen(true), isOnlyLoading ? APPEARS_OVER_LOADS_AFTER_MS : APPEARS_AFTER_MS),
      setTimeout(() => setIsSlow(true), LETS_GO_AFTER_MS),
    ]
    return () => timers.forEach(clearTimeout)
  }, [isOnlyLoading])

  if (isDismissed || (isOnlyLoading && !isSeen)) return null
  // A second press must not get through meanwhile. (A view that is only transparent lets it through on iPhones.)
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

/** The busy overlay while any operation of the store's `loading` slice runs, or while its owner asks for it. */
function ConnectedLoadingIndicator(props: Props) {
  // Mounted anew each time, so that the next operation is covered again.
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
