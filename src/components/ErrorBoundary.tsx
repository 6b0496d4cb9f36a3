import type {PropsWithChildren} from 'react'

import {Boundary} from '@/ui-kit/Boundary'

function renderRestart() {
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- read only when it is needed
  const {RestartPage} = require('./RestartPage')
  return <RestartPage />
}

/** The last resort, around the whole app: screens and modals keep their own failures to themselves. */
export const ErrorBoundary = ({children}: PropsWithChildren) => (
  <Boundary renderFailure={renderRestart}>{children}</Boundary>
)
