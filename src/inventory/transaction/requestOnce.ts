import type {ApolloClient} from '@apollo/client'

import {toApiError} from '@/api/graphql/handleErrors'
import {isRefusal} from '@/api/isRefusal'
import {sendOnce} from '@/api/sendOnce'

import {PartsOnWorkOrderDocument} from '../service/documents'
import type {PartOnWorkOrder, Transaction} from '../service/records'
import type {PartsRequest} from './transactionRules'

const UNCLEAR =
  'It is not known whether your request has arrived. Submit it again: it will not be made twice.'

const countOf = (parts: PartOnWorkOrder[], partId: number) =>
  parts.reduce((sum, {part, quantity}) => (part?.id === partId ? sum + quantity : sum), 0)

/** All that the work order has got since is what was asked for, at least. */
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

/** Makes a function that requests parts once, however often it is called with what one form holds. */
export function requestOnce(client: ApolloClient) {
  const sendRequest = sendOnce<PartsRequest, true>()
  /** Unknown to those who may request parts, but not see them. */
  let before: PartOnWorkOrder[] | undefined

  async function readParts(workOrderId: number) {
    try {
      const {data} = await client.query({
        query: PartsOnWorkOrderDocument,
        variables: {workOrderId},
        fetchPolicy: 'network-only',
      })
      return [...(data?.completed ?? []), ...(data?.awaitingApproval ?? [])]
    } catch (failure) {
      const error = toApiError(failure)
      if (!isRefusal(error)) throw error
    }
  }

  return (request: PartsRequest, send: () => Promise<Transaction | null | undefined>) =>
    sendRequest(request, {
      async check() {
        before = await readParts(request.workOrderId)
      },
      async send() {
        const transaction = await send().catch(failure => {
          throw toApiError(failure)
        })
        if (!transaction?.id) throw new Error('The request was not confirmed. Please try again.')
        return true
      },
      async find(earlier) {
        if (!before) return undefined
        const now = await readParts(earlier.workOrderId).catch(() => {
          throw new Error(UNCLEAR)
        })
        return now && hasArrived(earlier, before, now) ? true : undefined
      },
    })
}
