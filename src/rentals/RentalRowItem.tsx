import {memo} from 'react'
import {Text, TouchableOpacity, View} from 'react-native'

import {getMakeModel} from '@/assets/assetHelpers'
import {useRowStyles} from '@/components/work-order-list/rowStyles'
import type {FlatRental} from '@/store/entities'
import {useAppSelector} from '@/store/hooks'
import {Icon} from '@/ui-kit/Icon'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {isQuick} from './rentalRules'

type Props = {rental: FlatRental; onPress: (rentalId: number) => void}

/** A row for one rental. Its machine and its order are separate records in the store. */
export const RentalRowItem = memo(function RentalRowItem({rental, onPress}: Props) {
  const styles = useRowStyles()
  const {colors} = useAppTheme()
  const {rental_id, equipment_class} = rental
  const equipment = useAppSelector(({assets}) => assets.assets[rental.equipment ?? ''])
  const order = useAppSelector(({rentals}) => rentals.orders[rental.order ?? ''])

  const lines = [
    equipment_class?.name,
    equipment && `Asset #${equipment.asset_id}`,
    `PO: ${order?.reference ?? ''}`,
  ].filter(Boolean)
  return (
    <TouchableOpacity
      accessibilityRole="button"
      style={styles.row}
      onPress={() => onPress(rental_id)}
      testID={`rental-row-${rental_id}`}
    >
      <View style={styles.content}>
        <View style={styles.titleLine}>
          {isQuick(rental) && <Icon name="shipping-fast" color={colors.primary} />}
          <Text style={[styles.bold, {flexShrink: 1}]}>
            {equipment ? getMakeModel(equipment) : 'No Equipment Assigned'}
          </Text>
        </View>
        {lines.map(line => (
          <Text key={line} style={styles.text}>
            {line}
          </Text>
        ))}
      </View>
      <Icon name="chevron-right" type="light" />
    </TouchableOpacity>
  )
})
