import {useRetry} from '@/components/useRetry'
import {Card} from '@/ui-kit/Card'

type Props = {
  /** What could not be loaded. */
  text: string
  /** Loads it again. */
  onPress: () => void
}

/** Stands on a card in place of the lines that could not be loaded. */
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
