import type {PropsWithChildren} from 'react'

import {updates} from '@/platform/updates'
import {Failure, FailureBoundary} from '@/ui-kit/FailureBoundary'

import {Button} from './Button'

const RESTART = 'Please try to restart the app. If the issue persists please uninstall and reinstall the app'

const renderRestart = () => (
  <Failure text={RESTART}>
    <Button title="Restart" buttonType="primary" onPress={updates.restartApp} />
  </Failure>
)

/** The last resort, around the whole app: screens and modals keep their own failures to themselves. */
export const ErrorBoundary = ({children}: PropsWithChildren) => (
  <FailureBoundary renderFailure={renderRestart}>{children}</FailureBoundary>
)
