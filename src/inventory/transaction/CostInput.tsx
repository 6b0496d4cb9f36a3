import {Text, TextInput, View} from 'react-native'

import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'

type Props = {cost?: number; setCost: (cost: number) => void}

const format = (cost: number) =>
  cost.toLocaleString('en-US', {minimumFractionDigits: 2, maximumFractionDigits: 2})

/**
 * A field for an amount in dollars. The last two digits are always the cents, so users don't have to type the point.
 */
export function CostInput({cost = 0, setCost}: Props) {
  const styles = useStyles()
  return (
    <View style={styles.line}>
      <Text style={styles.text}>Cost</Text>
      <View style={styles.field}>
        <Text style={styles.text}>$</Text>
        <TextInput
          style={styles.input}
          value={format(cost)}
          onChangeText={text => setCost(Number(text.replace(/\D/g, '')) / 100)}
          inputMode="numeric"
          maxLength={12}
          accessibilityLabel="Cost"
        />
      </View>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 15,
    paddingTop: 0,
  },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 44,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: colors.border,
  },
  text: {color: colors.cvGray800, fontSize: normalizeText(13)},
  input: {width: 110, height: 42, color: colors.text, fontSize: 16, textAlign: 'right'},
}))
