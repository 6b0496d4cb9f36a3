import type {PropsWithChildren} from 'react'

import {Boundary} from '@/ui-kit/Boundary'

function renderRestart() {
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- read only when it is needed
  const {RestartPage} = require('./RestartPage')
  return <RestartPage />
}

/** Shows a restart page if the whole app fails. Screens and modals have error boundaries of their own. */
export const ErrorBoundary = ({children}: PropsWithChildren) => (
  <Boundary renderFailure={renderRestart}>{children}</Boundary>
)
