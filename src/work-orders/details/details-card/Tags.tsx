import {useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {addTag, removeTag} from '@/api/thunks/workOrders'
import type {CompanyTag, WorkOrder} from '@/api-types/workOrders'
import {Modal} from '@/ui-kit/Modal'

import {TagChips} from '../../pickers/TagChips'
import {TagList} from '../../pickers/TagList'
import {useOptimisticToggles} from '../../useOptimisticToggles'

type Props = {workOrder: WorkOrder; allowTagAssignments: boolean}

/** Shows the tags of a work order. If the user may change them, a press opens the list of all tags. */
export function Tags({workOrder, allowTagAssignments}: Props) {
  const {id, work_order_type_id, tags} = workOrder
  const [isOpen, setIsOpen] = useState(false)
  const {ids, press} = useOptimisticToggles<CompanyTag>({
    workOrder,
    idOf: tag => tag.id,
    idsOn: held => held.tags.map(tag => tag.id),
    turn: ({entry: tag, turnsOn}) => (turnsOn ? addTag(id, tag) : removeTag(id, tag.id)),
  })

  const open = () => {
    getWorkOrderTypeEvents(work_order_type_id).touchAddTags({workorder_id: id})
    setIsOpen(true)
  }
  return (
    <View style={styles.tags}>
      <TagChips tags={tags} onPress={allowTagAssignments ? open : undefined} />
      <Modal title="Add Tag" isVisible={isOpen} close={() => setIsOpen(false)} roundedEdges={false}>
        <TagList currentIds={ids} onPressTag={tag => void press(tag)} />
      </Modal>
    </View>
  )
}

const styles = StyleSheet.create({tags: {paddingHorizontal: 9, paddingTop: 8}})
