import {Button} from 'react-native-paper'

import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {Notice} from './Notice'
import {useBannerOfFailure, useRetry} from './useRetry'

type Props = {
  /** Says what could not be loaded. */
  text: string
  /** Loads the missing content again. */
  onPress: () => void
}

/** Replaces content of a screen that could not be loaded. In a picker, use `PickerTryAgain`. */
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
