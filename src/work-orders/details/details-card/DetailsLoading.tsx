import {StyleSheet, View} from 'react-native'

import {LoadingRow, SIZES} from '@/ui-kit/LoadingRow'

/** Shows grey bars while the tags and the description are being loaded. */
export const DetailsLoading = () => (
  <View style={styles.rows} accessible role="status" accessibilityLabel="Loading" aria-busy>
    <LoadingRow width={SIZES.SMALL} height={14} />
    <LoadingRow width={SIZES.FULL} height={18} />
    <LoadingRow width={SIZES.FULL} height={18} />
    <LoadingRow width={SIZES.LARGE} height={18} />
  </View>
)

const styles = StyleSheet.create({rows: {gap: 10, padding: 15}})
