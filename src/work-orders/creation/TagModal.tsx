import type {CompanyTag} from '@/api-types/workOrders'
import {Modal} from '@/ui-kit/Modal'

import {TagList} from '../pickers/TagList'

type Props = {
  isVisible: boolean
  closeModal: () => void
  currentTags?: CompanyTag[]
  /** Called after each press, so closing the modal keeps the chosen tags. */
  setTags: (tags: CompanyTag[]) => void
}

export function TagModal({isVisible, closeModal, currentTags = [], setTags}: Props) {
  const toggleTag = (tag: CompanyTag) => {
    const others = currentTags.filter(({id}) => id !== tag.id)
    setTags(others.length < currentTags.length ? others : [...currentTags, tag])
  }
  return (
    <Modal title="Add Tag" isVisible={isVisible} close={closeModal} roundedEdges={false}>
      <TagList currentIds={currentTags.map(({id}) => id)} onPressTag={toggleTag} />
    </Modal>
  )
}

export default TagModal
