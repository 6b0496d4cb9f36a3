import {useBannerOfFailure, useRetry} from '@/components/useRetry'
import {Button} from '@/ui-kit/Button'

import {PickerNotice} from './PickerNotice'

type Props = {
  /** Says what could not be loaded. */
  text: string
  /** Loads the missing entries again. */
  onPress: () => void
}

/** Replaces entries of a picker that could not be loaded. On a screen, use `TryAgain`. */
export function PickerTryAgain({text, onPress}: Props) {
  useBannerOfFailure()
  return (
    <PickerNotice text={text}>
      <Button title="Try again" containerStyle={{paddingHorizontal: 24}} onPress={useRetry(onPress)} />
    </PickerNotice>
  )
}
