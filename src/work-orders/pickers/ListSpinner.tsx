import {ActivityIndicator, StyleSheet, View} from 'react-native'

import {colors} from '@/ui-kit/colors'

/** Stands over the middle of a list that is being loaded. What the list holds already can be read and pressed. */
export const ListSpinner = () => (
  <View style={styles.layer}>
    <ActivityIndicator size="large" color={colors.orange} accessibilityLabel="Loading" />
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
