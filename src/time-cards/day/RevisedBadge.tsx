import {StyleSheet, Text} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {typography} from '@/ui-kit/typography'

/** Marks time that was corrected later. */
export const RevisedBadge = () => <Text style={styles.badge}>Revised</Text>

const styles = StyleSheet.create({
  badge: {
    ...typography.textXS,
    alignSelf: 'flex-start',
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 10,
    backgroundColor: '#8CCCE2',
    color: colors.$color_primary_black,
  },
})
