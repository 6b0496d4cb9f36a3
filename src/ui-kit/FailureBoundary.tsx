import {QueryClientContext} from '@tanstack/react-query'
import {use} from 'react'

import {Boundary, type BoundaryProps} from './Boundary'

/** Keeps a failure while drawing to the part of the app in which it happens. */
export function FailureBoundary(props: BoundaryProps) {
  const cache = use(QueryClientContext)
  // The fault may lie in what the server has said: answers that nothing else shows are asked for anew.
  return <Boundary {...props} onTryAgain={() => cache?.removeQueries({type: 'inactive'})} />
}
