import {useEffect, useState} from 'react'
import {Button, TextInput} from 'react-native-paper'

import {askToDiscard} from '@/components/askToDiscard'
import {StyledScrollView, StyledTextInputFullWidth} from '@/components/formScreen.styles'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {Modal} from '@/ui-kit/Modal'
import {TOUCHABLE, TOUCHABLE_ICON} from '@/ui-kit/Touchable'

import {
  EMPTY_ITEM,
  type FailedInspectionItem,
  hasDescription,
  type NewInspectionItem,
  withItemChanged,
  withNewItem,
  withoutItem,
} from './failedItems'
import {InspecitonItemSeverityPicker} from './InspecitonItemSeverityPicker'
import {InspectionItemModal} from './InspectionItemModal'

type Props = {
  failedItems: FailedInspectionItem[]
  isVisible: boolean
  closeModal: () => void
  onSubmit: (items: FailedInspectionItem[]) => void
}

/** Changes the failed items. The changes count only after "Update items": closing the modal drops them. */
export function InspectionItemsEditModal({failedItems, isVisible, closeModal, onSubmit}: Props) {
  const [changedItems, change] = useState<FailedInspectionItem[]>()
  const [isAdding, setIsAdding] = useState(false)
  const [newItem, setNewItem] = useState(EMPTY_ITEM)
  const items = changedItems ?? failedItems
  useEffect(guardLastPress, [items.length]) // the next item moves up

  const close = async () => {
    const hasInput = changedItems || hasDescription(newItem)
    if (hasInput && !(await askToDiscard('Discard your changes?'))) return
    change(undefined)
    setNewItem(EMPTY_ITEM)
    closeModal()
  }
  const submit = () => {
    change(undefined)
    onSubmit(items)
  }
  const isComplete = items.every(item => !item.editable || hasDescription(item))
  return (
    <Modal title="Edit Failed Items" isVisible={isVisible} close={close} roundedEdges={false}>
      <StyledScrollView>
        {items.map(item => (
          <ItemFields
            key={item.key}
            item={item}
            onChange={changes => change(withItemChanged(items, item.key, changes))}
            onRemove={() => change(withoutItem(items, item.key))}
          />
        ))}
        <Button mode="outlined" contentStyle={TOUCHABLE} onPress={() => setIsAdding(true)}>
          + Add failed item
        </Button>
      </StyledScrollView>
      <Modal.ActionButton title="Update items" disabled={!changedItems || !isComplete} onPress={submit} />
      <InspectionItemModal
        item={newItem}
        setItem={setNewItem}
        isVisible={isAdding}
        closeModal={() => setIsAdding(false)}
        onSubmit={item => change(withNewItem(items, item))}
      />
    </Modal>
  )
}

type FieldsProps = {
  item: FailedInspectionItem
  onChange: (changes: Partial<NewInspectionItem>) => void
  onRemove: () => void
}

const ItemFields = ({item, onChange, onRemove}: FieldsProps) => (
  <>
    <StyledTextInputFullWidth
      label="Inspection Item"
      accessibilityLabel="Inspection Item"
      placeholder="Describe inspection failure"
      value={item.description}
      onChangeText={description => onChange({description})}
      // `disabled` would make the text grey, but users must read it to choose the severity.
      editable={item.editable}
      right={
        <TextInput.Icon
          icon="close-circle-outline"
          style={TOUCHABLE_ICON}
          onPress={onRemove}
          disabled={!item.editable}
          forceTextInputFocus={false}
          accessibilityLabel={`Remove ${item.description}`}
        />
      }
    />
    <InspecitonItemSeverityPicker
      inspectionItem={item}
      onChange={severity_level_id => onChange({severity_level_id})}
    />
  </>
)
