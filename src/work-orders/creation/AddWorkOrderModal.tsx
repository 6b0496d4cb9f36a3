import {useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'

import type {AssetRecord} from '@/api-types/assets'
import {askToDiscard} from '@/components/askToDiscard'
import type {Navigation} from '@/components/canOpen'
import {canOpenWorkOrders, openWorkOrder} from '@/components/openWorkOrder'
import {useForm} from '@/components/useForm'
import {useOneAtATime} from '@/components/useOneAtATime'
import {reloadLists} from '@/components/work-order-list/useWorkOrderRows'
import {useAppDispatch} from '@/store/hooks'
import {Modal} from '@/ui-kit/Modal'

import {createOnce} from './createOnce'
import {showCreated, submitWorkOrder} from './submitWorkOrder'
import {WorkOrderFields} from './WorkOrderFields'
import {emptyForm, withAsset} from './workOrderForm'

type Props = {
  isVisible: boolean
  close: () => void
  navigation: Navigation
  /** The asset that needs the work, if it is already known. */
  defaultAsset?: AssetRecord
}

/** The form that creates a work order. Mount it only while it is open, so that it starts empty each time. */
export function AddWorkOrderModal({isVisible, close, navigation, defaultAsset}: Props) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const {form, setForm, hasInput} = useForm(() => {
    const empty = emptyForm(new Date())
    return defaultAsset ? withAsset(empty, defaultAsset) : empty
  })
  const [create] = useState(createOnce)
  const {isRunning: isProcessing, run} = useOneAtATime()
  const [sentPercent, setSentPercent] = useState(100)

  const submit = async () => {
    setSentPercent(100)
    const workOrder = await dispatch(submitWorkOrder(form, {create, onProgress: setSentPercent}))
    if (!workOrder) return
    close()
    reloadLists(cache)
    // If the user has opened another screen in the meantime, stay there.
    const canOpen = canOpenWorkOrders(navigation) && navigation.isFocused()
    dispatch(showCreated(workOrder, canOpen ? id => openWorkOrder(navigation, id) : undefined))
  }

  const leave = async () => {
    if (!hasInput || (await askToDiscard('Discard this work order?'))) close()
  }

  return (
    <Modal
      title="New Work Order"
      isVisible={isVisible}
      // The form must stay open until the outcome is known. If the answer gets lost, only this form can find out
      // whether the work order was created. A new form would create it a second time.
      close={isProcessing ? undefined : leave}
      showLoadingSpinner={isProcessing}
      roundedEdges={false}
    >
      <WorkOrderFields
        form={form}
        setForm={setForm}
        submit={() => void run(submit)}
        isProcessing={isProcessing}
        sentPercent={sentPercent}
      />
    </Modal>
  )
}

export default AddWorkOrderModal
