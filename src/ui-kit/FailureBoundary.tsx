import {QueryClientContext} from '@tanstack/react-query'
import {use} from 'react'

import {Boundary, type BoundaryProps} from './Boundary'

/** Catches a failure in the rendering of its children, so that the rest of the app keeps working. */
export function FailureBoundary(props: BoundaryProps) {
  const cache = use(QueryClientContext)
  // The server's answers may have caused the failure. So remove all that nothing else shows: they are loaded again.
  return <Boundary {...props} onTryAgain={() => cache?.removeQueries({type: 'inactive'})} />
}
