import type {Ref} from 'react'
import {StyleSheet, View} from 'react-native'

/** The first element of a modal. When the modal opens, the keyboard and screen readers start here. */
export const FocusStart = ({ref, label}: {ref: Ref<View>; label?: string}) => (
  <View ref={ref} style={styles.start} tabIndex={-1} accessible role="group" accessibilityLabel={label} />
)

const styles = StyleSheet.create({start: {position: 'absolute', top: 0, left: 0, width: 1, height: 1}})
