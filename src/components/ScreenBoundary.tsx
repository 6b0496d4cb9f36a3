import {useFocusEffect, useNavigation} from '@react-navigation/native'
import {type ReactElement, useCallback, useRef} from 'react'

import {Button} from '@/ui-kit/Button'
import {Failure, FailureBoundary} from '@/ui-kit/FailureBoundary'

function BrokenScreen({tryAgain}: {tryAgain: () => void}) {
  const navigation = useNavigation()
  const wasLeft = useRef(false)

  // Whoever comes back to the screen expects it, not its old failure.
  useFocusEffect(
    useCallback(() => {
      if (wasLeft.current) tryAgain()
      return () => {
        wasLeft.current = true
      }
    }, [tryAgain]),
  )
  return (
    <Failure>
      <Button title="Try again" onPress={tryAgain} />
      {navigation.canGoBack() && <Button title="Back" outline onPress={navigation.goBack} />}
    </Failure>
  )
}

/** The `screenLayout` of every navigator: a screen that fails while it is drawn takes no other with it. */
export const inScreenBoundary = ({children}: {children: ReactElement}) => (
  <FailureBoundary renderFailure={tryAgain => <BrokenScreen tryAgain={tryAgain} />}>
    {children}
  </FailureBoundary>
)
