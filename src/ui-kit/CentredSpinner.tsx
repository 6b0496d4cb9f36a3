import {ActivityIndicator, type ActivityIndicatorProps, StyleSheet, View} from 'react-native'

/** Stands over the middle of what holds it, which keeps its size. Without a label, only the eye learns of it. */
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
