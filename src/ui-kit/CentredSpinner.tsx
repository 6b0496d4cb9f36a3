import {ActivityIndicator, type ActivityIndicatorProps, StyleSheet, View} from 'react-native'

/** Shows a spinner over the middle of its parent, which keeps its size. Screen readers ignore it if it has no label. */
export const CentredSpinner = (props: ActivityIndicatorProps) => (
  <View style={styles.layer} aria-hidden={!props.accessibilityLabel}>
    <ActivityIndicator accessible={Boolean(props.accessibilityLabel)} {...props} />
  </View>
)

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
})
