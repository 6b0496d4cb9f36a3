import {ScrollView} from 'react-native'

import type {Rental} from '@/api-types/rentals'
import {ListRow} from '@/components/ListRow'
import {Notice} from '@/components/Notice'
import {Modal} from '@/ui-kit/Modal'
import {useSurface} from '@/ui-kit/surface'

import {isInspected, isMissingFinalInspection, isMissingInitialInspection} from '../rentalRules'
import {ConditionInspectionItem} from './ConditionInspectionItem'

type Props = {
  rental: Rental
  isVisible: boolean
  closeModal: () => void
  /** Opens the form for the inspection at this delivery. */
  onPerform: (deliveryId?: number | null) => void
}

function describeNone({rental_id, equipment}: Rental) {
  return equipment?.asset_id
    ? `No condition inspection was performed on Asset #${equipment.asset_id} for Rental #${rental_id}`
    : `No equipment assigned to Rental #${rental_id}`
}

/** Lists the inspections at the start and at the end of a rental. Missing ones can be started here. */
export function ConditionInspections({rental, isVisible, closeModal, onPerform}: Props) {
  const {drop_off_delivery, drop_off_delivery_id, return_delivery, return_delivery_id} = rental
  const recorded = [drop_off_delivery, return_delivery].filter(isInspected)
  return (
    <Modal title="Condition Inspections" isVisible={isVisible} close={closeModal} roundedEdges={false}>
      <ScrollView>
        {isMissingInitialInspection(rental) && (
          <PerformConditionInspection
            title="Perform Initial Inspection"
            deliveryId={drop_off_delivery_id}
            onPress={onPerform}
          />
        )}
        {isMissingFinalInspection(rental) && (
          <PerformConditionInspection
            title="Perform Final Inspection"
            deliveryId={return_delivery_id}
            onPress={onPerform}
          />
        )}
        {recorded.map(delivery => (
          <ConditionInspectionItem key={delivery!.delivery_id} rental={rental} delivery={delivery!} />
        ))}
        {recorded.length === 0 && <Notice text={describeNone(rental)} />}
      </ScrollView>
    </Modal>
  )
}

type PerformProps = {
  title: string
  deliveryId?: number | null
  onPress: (deliveryId?: number | null) => void
}

function PerformConditionInspection({title, deliveryId, onPress}: PerformProps) {
  const {negative} = useSurface()
  return (
    <ListRow
      title={title}
      leftIcon={{name: 'exclamation-circle', type: 'light', size: 20, color: negative}}
      onPress={() => onPress(deliveryId)}
    />
  )
}
