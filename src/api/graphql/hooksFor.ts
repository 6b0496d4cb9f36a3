import type {OperationVariables, TypedDocumentNode} from '@apollo/client'
import {useLazyQuery, useQuery, useSubscription} from '@apollo/client/react'

/** Makes two hooks for a GraphQL query: one runs it when the screen is drawn, the other when the screen asks for it. */
export function hooksFor<Data, Variables extends OperationVariables>(
  document: TypedDocumentNode<Data, Variables>,
) {
  const useDocument = (options: useQuery.Options<Data, Variables>) => useQuery(document, options)
  const useLazyDocument = (options?: useLazyQuery.Options<Data, Variables>) => useLazyQuery(document, options)
  return [useDocument, useLazyDocument] as const
}

export const subscriptionHookFor =
  <Data, Variables extends OperationVariables>(document: TypedDocumentNode<Data, Variables>) =>
  (options: useSubscription.Options<Data, Variables>) =>
    useSubscription(document, options)
