import {useRetry} from '@/components/useRetry'
import {Card} from '@/ui-kit/Card'

type Props = {
  /** Says what could not be loaded. */
  text: string
  /** Loads the missing lines again. */
  onPress: () => void
}

/** A line on a card that replaces lines that could not be loaded. */
export const LineTryAgain = ({text, onPress}: Props) => (
  <Card.LineItem
    label={text}
    labelNumberOfLines={3}
    labelStyles={{fontWeight: '400'}}
    leftSideStyles={{flex: 2}}
    value="Try again"
    onPress={useRetry(onPress)}
  />
)
