import {useApolloClient} from '@apollo/client/react'
import {use, useState} from 'react'

import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {dismissError, dismissToast, displayToast} from '@/store/toast'
import {Button} from '@/ui-kit/Button'
import {ToastContext} from '@/ui-kit/toast/ToastProvider'
import {FAILURE_TOAST} from '@/work-orders/failureToast'

import {TransactionStatus} from '../service/enumerations'
import {useCreateProviderToWorkOrderMutation, useStoreToWorkOrderMutation} from '../service/hooks'
import {requestOnce} from './requestOnce'
import {hasParts, type NewTransaction, type PartsRequest, toRequest} from './transactionRules'

const OUTDATED =
  'Your last try has arrived after all, without what you changed since. Submit again to request these parts as well.'

type Props = {
  isDirectPurchase: boolean
  transaction: NewTransaction
  workOrderId: number
  isProcessing: boolean
  setProcessing: (isProcessing: boolean) => void
  onSubmitted: () => void
}

/** Sends the request. What was entered stays until the service has confirmed it. */
export function SubmitTransactionButton({
  isDirectPurchase,
  transaction,
  workOrderId,
  isProcessing,
  setProcessing,
  onSubmitted,
}: Props) {
  const client = useApolloClient()
  const dispatch = useAppDispatch()
  const toast = use(ToastContext)
  const [request] = useState(() => requestOnce(client))
  const [storeToWorkOrder] = useStoreToWorkOrderMutation()
  const [providerToWorkOrder] = useCreateProviderToWorkOrderMutation()

  async function send(variables: PartsRequest) {
    const {selectedProvider} = transaction
    if (!isDirectPurchase) {
      const transactionStatus = TransactionStatus.Submitted
      const {data} = await storeToWorkOrder({variables: {...variables, transactionStatus}})
      return data?.createTransaction
    }
    const purchase = {...variables, providerId: selectedProvider!.id, storeId: variables.storeId!}
    const {data} = await providerToWorkOrder({variables: purchase})
    return data?.providerToWorkOrder?.workOrder
  }

  const submit = async () => {
    const userId = KernelAuthentication.getUserId()
    dispatch(dismissToast())
    setProcessing(true)
    toast.showLoading({message: 'Processing', duration: 0, toastStyle: {minWidth: 100, maxWidth: 100}})
    const variables = toRequest(transaction, workOrderId)
    const outcome = await request(variables, () => send(variables)).catch((error: Error) => ({error}))
    toast.hide()
    setProcessing(false)
    // Phones are shared: the next user learns nothing of it.
    if (KernelAuthentication.getUserId() !== userId) return

    if ('error' in outcome) {
      const {message} = outcome.error
      logError('submitTransaction', {error: outcome.error, context: {workOrderId}})
      toast.show({...FAILURE_TOAST, message})
      dispatch(displayToast(message, 'error'))
    } else if (outcome.isOutdated) {
      dispatch(displayToast(OUTDATED, 'warning'))
    } else {
      // The first try may have failed on the way back.
      dispatch(dismissError())
      toast.showSuccess({message: 'Success!'})
      onSubmitted()
    }
  }
  return (
    <Button
      buttonType="primary"
      title={isProcessing ? 'Processing' : 'Submit'}
      disabled={isProcessing || !hasParts(transaction.transactionItems)}
      onPress={() => void submit()}
    />
  )
}
