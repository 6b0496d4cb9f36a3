import {useApolloClient} from '@apollo/client/react'
import {use, useEffect, useEffectEvent, useRef, useState} from 'react'

import {refusalOf} from '@/api/request/ApiError'
import {ignoreFailure} from '@/api/thunks/runRequest'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {dismissError, dismissToast, displayToast} from '@/store/toast'
import {FAILURE_TOAST} from '@/ui-kit/toast/failureToast'
import {ToastContext} from '@/ui-kit/toast/ToastProvider'

import {PartsOnWorkOrderDocument} from '../service/documents'
import {TransactionStatus} from '../service/enumerations'
import {useCreateProviderToWorkOrderMutation, useStoreToWorkOrderMutation} from '../service/hooks'
import {LOOK_FIRST, requestOnce} from './requestOnce'
import {type NewTransaction, type PartsRequest, toRequest} from './transactionRules'

const OUTDATED =
  'Your last request did arrive, without your latest changes. Submit again only if you need these parts as well.'

/**
 * Returns a function that sends a request for parts. It tells the user the result, even if they have left the screen.
 * It resolves with true if the service has confirmed the request. Otherwise, the form must keep all that was entered.
 * Each screen needs its own function, because the function remembers its last try.
 */
export function useSubmitTransaction(workOrderId: number, isDirectPurchase: boolean) {
  const client = useApolloClient()
  const dispatch = useAppDispatch()
  const toast = use(ToastContext)
  const [request] = useState(() => requestOnce(client))
  const [storeToWorkOrder] = useStoreToWorkOrderMutation()
  const [providerToWorkOrder] = useCreateProviderToWorkOrderMutation()

  /** Loads the parts again, because the user went back to the work order before the request had ended. */
  const showParts = () =>
    client
      .query({query: PartsOnWorkOrderDocument, variables: {workOrderId}, fetchPolicy: 'network-only'})
      .catch(ignoreFailure)

  async function send(variables: PartsRequest, providerId?: number) {
    if (!isDirectPurchase) {
      const transactionStatus = TransactionStatus.Submitted
      const {data} = await storeToWorkOrder({variables: {...variables, transactionStatus}})
      return data?.createTransaction
    }
    const purchase = {...variables, providerId: providerId!, storeId: variables.storeId!}
    const {data} = await providerToWorkOrder({variables: purchase})
    return data?.providerToWorkOrder?.workOrder
  }

  const isWaiting = useRef(false)
  /** Hides the toast. Returns whether the user was still on the screen. */
  function endWait() {
    const wasWaiting = isWaiting.current
    isWaiting.current = false
    if (wasWaiting) toast.hide()
    return wasWaiting
  }
  const leave = useEffectEvent(endWait)
  useEffect(() => () => void leave(), [])

  return async function submit(transaction: NewTransaction) {
    const userId = KernelAuthentication.getUserId()
    dispatch(dismissToast())
    isWaiting.current = true
    toast.showLoading({message: 'Processing', duration: 0, toastStyle: {minWidth: 100, maxWidth: 100}})
    const variables = toRequest(transaction, workOrderId)
    const outcome = await request(variables, () => send(variables, transaction.selectedProvider?.id)).catch(
      (error: Error) => ({error}),
    )
    const isOpen = endWait()
    // Phones are shared, so the next user must not see the result.
    if (KernelAuthentication.getUserId() !== userId) return false

    if ('error' in outcome) {
      const message = isOpen ? outcome.error.message : (refusalOf(outcome.error) ?? LOOK_FIRST)
      logError('submitTransaction', {error: outcome.error, context: {workOrderId}})
      toast.show({...FAILURE_TOAST, message})
      dispatch(displayToast(message, 'error'))
      return false
    }
    if (outcome.isOutdated) {
      dispatch(displayToast(OUTDATED, 'warning'))
      return false
    }
    dispatch(dismissError()) // an earlier try seemed to have failed
    toast.showSuccess({message: isOpen ? 'Success!' : 'Your parts have been requested.'})
    if (!isOpen) void showParts()
    return true
  }
}
