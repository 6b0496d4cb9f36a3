import {useBannerOfFailure, useRetry} from '@/components/useRetry'
import {Button} from '@/ui-kit/Button'

import {PickerNotice} from './PickerNotice'

type Props = {
  /** What could not be loaded. */
  text: string
  /** Loads it again. */
  onPress: () => void
}

/** Stands in a picker in place of the entries that could not be loaded. On a screen, take `TryAgain`. */
export function PickerTryAgain({text, onPress}: Props) {
  useBannerOfFailure()
  return (
    <PickerNotice text={text}>
      <Button title="Try again" containerStyle={{paddingHorizontal: 24}} onPress={useRetry(onPress)} />
    </PickerNotice>
  )
}
