import {Button} from 'react-native-paper'

import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {Notice} from './Notice'
import {useBannerOfFailure, useRetry} from './useRetry'

type Props = {
  /** What could not be loaded. */
  text: string
  /** Loads it again. */
  onPress: () => void
}

/** Stands on a screen in place of what could not be loaded. In a picker, take `PickerTryAgain`. */
export function TryAgain({text, onPress}: Props) {
  useBannerOfFailure()
  return (
    <Notice text={text}>
      <Button mode="contained" contentStyle={{minHeight: MIN_TOUCH_SIZE}} onPress={useRetry(onPress)}>
        Try again
      </Button>
    </Notice>
  )
}
