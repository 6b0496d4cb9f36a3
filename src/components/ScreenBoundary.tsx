import {useNavigation} from '@react-navigation/native'
import {type ReactElement, useEffect, useRef} from 'react'
import {Button} from 'react-native-paper'

import {Failure} from '@/ui-kit/Failure'
import {FailureBoundary} from '@/ui-kit/FailureBoundary'
import {enterScreen} from '@/ui-kit/modals/focus'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {useRetry} from './useRetry'

const CONTENT = {minHeight: MIN_TOUCH_SIZE}

function BrokenScreen({tryAgain}: {tryAgain: () => void}) {
  const navigation = useNavigation()
  const retry = useRetry(tryAgain)
  return (
    <Failure>
      <Button mode="contained" contentStyle={CONTENT} onPress={retry}>
        Try again
      </Button>
      {navigation.canGoBack() && (
        <Button mode="outlined" contentStyle={CONTENT} onPress={navigation.goBack}>
          Back
        </Button>
      )}
    </Failure>
  )
}

/** In a browser, lets users of the keyboard or a screen reader continue where they have left the screen. */
function ScreenFocus() {
  const isShown = useIsScreenShown()
  const goOn = useRef<() => void>(undefined)
  useEffect(() => {
    if (!isShown) return
    const leave = enterScreen(goOn.current)
    return () => {
      goOn.current = leave()
    }
  }, [isShown])
  return null
}

/** The `screenLayout` of every navigator. If a screen fails while it is drawn, all other screens still work. */
export const inScreenBoundary = ({children}: {children: ReactElement}) => (
  <>
    <FailureBoundary renderFailure={tryAgain => <BrokenScreen tryAgain={tryAgain} />}>
      {children}
    </FailureBoundary>
    <ScreenFocus />
  </>
)
