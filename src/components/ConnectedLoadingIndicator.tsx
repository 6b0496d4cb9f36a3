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

/** An operation that hangs must not lock the user out of the app. */
const LETS_GO_AFTER_MS = 10_000

type OwnProps = ComponentProps<typeof LoadingIndicator> & {
  /** false: behind it there is nothing to do before the operation ends, as during a sign-in. */
  hasExit?: boolean
}

function Overlay({hasExit = true, ...props}: OwnProps) {
  const {colors} = useAppTheme()
  const [isSeen, setIsSeen] = useState(false)
  const [isSlow, setIsSlow] = useState(false)
  const [isDismissed, setIsDismissed] = useState(false)
  useEffect(() => {
    const timers = [
      setTimeout(() => setIsSeen(true), APPEARS_AFTER_MS),
      setTimeout(() => setIsSlow(true), LETS_GO_AFTER_MS),
    ]
    return () => timers.forEach(clearTimeout)
  }, [])

  if (isDismissed) return null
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
function ConnectedLoadingIndicator(props: OwnProps) {
  // Mounted anew each time, so that the next operation is covered again.
  return props.isVisible ? <Overlay {...props} /> : null
}

export const mapStateToProps = ({loading}: StoreState, {isVisible, text}: OwnProps) => ({
  isVisible: isVisible || loading.isVisible || Object.keys(loading.fetchesInProgress).length > 0,
  text: text || loading.text,
})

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
