import {type ComponentProps, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Button} from 'react-native-paper'
import {connect} from 'react-redux'

import type {StoreState} from '@/store/hooks'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'

/** Most operations are over by then: the screen must not flash dark for them. */
const APPEARS_AFTER_MS = 300

/** An operation that hangs must not lock the user out of the app. */
const LETS_GO_AFTER_MS = 10_000

type OwnProps = ComponentProps<typeof LoadingIndicator> & {
  /** false: behind it there is nothing to do before the operation ends, as during a sign-in. */
  hasExit?: boolean
}

function Overlay({hasExit = true, ...props}: OwnProps) {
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
        <View style={styles.exit}>
          <Button mode="contained-tonal" contentStyle={{minHeight: 48}} onPress={() => setIsDismissed(true)}>
            Continue without waiting
          </Button>
        </View>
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
  exit: {position: 'absolute', left: 0, right: 0, bottom: '20%', zIndex: 1000, alignItems: 'center'},
})
