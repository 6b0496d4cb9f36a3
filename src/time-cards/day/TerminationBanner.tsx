import {StyleSheet, Text, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {typography} from '@/ui-kit/typography'

/** Tells users that they have forgotten to clock out. */
export const TerminationBanner = () => (
  <View style={styles.banner}>
    <View style={styles.header}>
      <Icon name="stopwatch" size={20} color={colors.red} />
      <Text style={[styles.text, typography.semiBold]}>Terminated Entry</Text>
    </View>
    <Text style={styles.text}>This entry exceeded 24 hours, at which you were clocked out.</Text>
  </View>
)

const styles = StyleSheet.create({
  banner: {gap: 4, padding: 12, backgroundColor: '#F7E6E9'},
  header: {flexDirection: 'row', alignItems: 'center', gap: 8},
  text: {...typography.textS, color: colors.$color_primary_black},
})
