import {StyleSheet, Text, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Skeleton} from '@/ui-kit/Skeleton'
import {typography} from '@/ui-kit/typography'

import {scheduleColor} from '../kit/hourColors'
import {useUserSchedule} from '../queries/work'

/** Shows the name of the user's work schedule. */
export function Schedule() {
  const {data, isLoading} = useUserSchedule()
  const name = data?.[0]?.name
  return (
    <View style={styles.place} testID="schedule">
      {isLoading ? (
        <Skeleton width={116} height={16} borderRadius={4} />
      ) : (
        <Text
          numberOfLines={1}
          style={[styles.pill, {backgroundColor: name ? scheduleColor : colors.$color_gray_700}]}
        >
          {name ?? 'No schedule'}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  place: {alignItems: 'center', marginHorizontal: 24},
  pill: {
    ...typography.textXS,
    overflow: 'hidden',
    paddingHorizontal: 16,
    borderRadius: 4,
    color: colors.white,
  },
})
