import {useState} from 'react'
import {Divider} from 'react-native-paper'

import {Modal} from '@/ui-kit/Modal'

import {hasDescription, type NewInspectionItem, SOFT_DOWN} from './failedItems'
import {InspecitonItemSeverityPicker} from './InspecitonItemSeverityPicker'
import {StyledScrollView, StyledTextInputFullWidth} from './InspectionComplete.styles'

type Props = {
  isVisible: boolean
  closeModal: () => void
  onSubmit: (item: NewInspectionItem) => void
}

const EMPTY: NewInspectionItem = {description: '', severity_level_id: SOFT_DOWN}

/** Asks for something that failed. What was typed and not added is still there at the next opening. */
export function InspectionItemModal({isVisible, closeModal, onSubmit}: Props) {
  const [item, setItem] = useState(EMPTY)

  const submit = () => {
    onSubmit(item)
    setItem(EMPTY)
    closeModal()
  }
  return (
    <Modal title="New Inspection Item" isVisible={isVisible} close={closeModal} roundedEdges={false}>
      <StyledScrollView>
        <StyledTextInputFullWidth
          label="New Inspection Item"
          accessibilityLabel="New Inspection Item"
          placeholder="Describe inspection failure"
          value={item.description}
          onChangeText={description => setItem({...item, description})}
        />
        <InspecitonItemSeverityPicker
          inspectionItem={item}
          onChange={severity_level_id => setItem({...item, severity_level_id})}
        />
        <Divider />
      </StyledScrollView>
      <Modal.ActionButton
        title="Add Failed Inspection Item"
        disabled={!hasDescription(item)}
        onPress={submit}
      />
    </Modal>
  )
}
