import {updates} from '@/platform/updates'
import {Failure} from '@/ui-kit/Failure'

import {Button} from './Button'

const RESTART = 'Please try to restart the app. If the issue persists please uninstall and reinstall the app'

export const RestartPage = () => (
  <Failure text={RESTART}>
    <Button title="Restart" buttonType="primary" onPress={updates.restartApp} />
  </Failure>
)
