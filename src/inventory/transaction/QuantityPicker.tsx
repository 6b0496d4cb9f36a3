import {Text, View} from 'react-native'

import {announce} from '@/platform/announce'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'

type Props = {
  current: number
  /** The largest quantity that can be chosen. Without it, there is no limit. */
  max?: number
  setQuantity: (quantity: number) => void
}

export function QuantityPicker({current, max, setQuantity}: Props) {
  const styles = useStyles()
  const {primaryBlue, border} = useSurface()
  const change = (quantity: number) => {
    setQuantity(quantity)
    announce(String(quantity))
  }
  const drawStep = (name: 'minus' | 'plus', step: number, accessibilityLabel: string, isAtEnd: boolean) => (
    <Icon
      name={name}
      type="light"
      size={24}
      color={isAtEnd ? border : primaryBlue}
      disabled={isAtEnd}
      onPress={() => change(current + step)}
      accessibilityLabel={accessibilityLabel}
    />
  )
  return (
    <View style={styles.picker}>
      {drawStep('minus', -1, 'One less', current <= 1)}
      <Text style={styles.count} accessibilityLiveRegion="polite">
        {max ? `${current} / ${max}` : current}
      </Text>
      {drawStep('plus', 1, 'One more', Boolean(max) && current >= max!)}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  picker: {flexDirection: 'row', alignItems: 'center', gap: 8},
  count: {minWidth: 44, color: colors.cvGray800, fontSize: normalizeText(14), textAlign: 'center'},
}))
