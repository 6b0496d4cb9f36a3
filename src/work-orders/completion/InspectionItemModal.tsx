import {Divider} from 'react-native-paper'

import {StyledScrollView, StyledTextInputFullWidth} from '@/components/formScreen.styles'
import {Modal} from '@/ui-kit/Modal'

import {EMPTY_ITEM, hasDescription, type NewInspectionItem} from './failedItems'
import {InspecitonItemSeverityPicker} from './InspecitonItemSeverityPicker'

type Props = {
  /** The caller keeps the item, so that a text that wasn't added is still there when the modal opens again. */
  item: NewInspectionItem
  setItem: (item: NewInspectionItem) => void
  isVisible: boolean
  closeModal: () => void
  onSubmit: (item: NewInspectionItem) => void
}

/** Asks for a new failed item. */
export function InspectionItemModal({item, setItem, isVisible, closeModal, onSubmit}: Props) {
  const submit = () => {
    onSubmit(item)
    setItem(EMPTY_ITEM)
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
