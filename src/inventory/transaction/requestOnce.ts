import type {ApolloClient} from '@apollo/client'

import {toApiError} from '@/api/graphql/handleErrors'
import {sendOnce} from '@/api/request/sendOnce'

import {PartsOnWorkOrderDocument} from '../service/documents'
import type {PartOnWorkOrder, Transaction} from '../service/records'
import type {PartsRequest} from './transactionRules'

const SAFE_TO_REPEAT = 'Your request may not have arrived. Submit it again: it will not be made twice.'
/** Shown if the user can't submit the same form again, or if this might request the parts twice. */
export const LOOK_FIRST =
  'Your request may have arrived. Check the parts of the work order before you request them again.'

const countOf = (parts: PartOnWorkOrder[], partId: number) =>
  parts.reduce((sum, {part, quantity}) => (part?.id === partId ? sum + quantity : sum), 0)

/** Whether the work order has at least got all requested parts since `before`. */
export const hasArrived = (
  {transactionItems}: PartsRequest,
  before: PartOnWorkOrder[],
  now: PartOnWorkOrder[],
) =>
  transactionItems.every(({partId}) => {
    const asked = transactionItems.filter(item => item.partId === partId)
    const wanted = asked.reduce((sum, {quantity}) => sum + quantity, 0)
    return countOf(now, partId) - countOf(before, partId) >= wanted
  })

/**
 * Makes a function for one form that requests its parts. After a lost answer, the next call first looks whether the
 * parts have arrived, so that they aren't requested twice.
 */
export function requestOnce(client: ApolloClient) {
  const sendRequest = sendOnce<PartsRequest, true>()
  /** The parts that the work order had before the request. Undefined if the service didn't show them. */
  let before: PartOnWorkOrder[] | undefined

  async function readParts(workOrderId: number) {
    const {data} = await client.query({
      query: PartsOnWorkOrderDocument,
      variables: {workOrderId},
      fetchPolicy: 'network-only',
    })
    return [...(data?.completed ?? []), ...(data?.awaitingApproval ?? [])]
  }

  return (request: PartsRequest, send: () => Promise<Transaction | null | undefined>) =>
    sendRequest(request, {
      async check() {
        before = await readParts(request.workOrderId).catch(failure => {
          const error = toApiError(failure)
          const isOffline = !error.status && !error.reason
          if (isOffline) throw error
          return undefined
        })
      },
      async send() {
        const transaction = await send().catch(failure => {
          const error = toApiError(failure)
          throw before || error.reason ? error : new Error(LOOK_FIRST)
        })
        if (!transaction?.id) throw new Error('The request was not confirmed. Please try again.')
        return true
      },
      async find(earlier) {
        if (!before) return undefined
        const now = await readParts(earlier.workOrderId).catch(() => {
          throw new Error(SAFE_TO_REPEAT)
        })
        return hasArrived(earlier, before, now) || undefined
      },
    })
}
