import {StyleSheet, Text} from 'react-native'
import {SafeAreaView} from 'react-native-safe-area-context'

import {colors} from '@/ui-kit/colors'

/** Reminds testers that these hours are not real. */
export const StageWarning = () => (
  <SafeAreaView edges={['top']} style={styles.bar}>
    <Text style={styles.text}>You are using stage data.</Text>
  </SafeAreaView>
)

const styles = StyleSheet.create({
  bar: {width: '100%', backgroundColor: colors.$color_primary_yellow},
  text: {padding: 5, color: colors.$color_primary_black, textAlign: 'center'},
})
