import {StyleSheet, Text, View} from 'react-native'
import ReanimatedSwipeable from 'react-native-gesture-handler/ReanimatedSwipeable'

import {colors} from '@/ui-kit/colors'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'

import {PartRow} from '../PartRow'
import {CostInput} from './CostInput'
import {QuantityPicker} from './QuantityPicker'
import {getMaximum, type NewTransactionItem, partOf} from './transactionRules'

type Props = {
  transactionItem: NewTransactionItem
  updatePart: (item: NewTransactionItem) => void
  removePart: (id: number) => void
}

/** Shows one part of the request. When the row is slid to the side, it shows a button that removes the part. */
export function PartPreview({transactionItem, updatePart, removePart}: Props) {
  const {id, currentQuantity, cost} = transactionItem
  const remove = () => removePart(id)
  const {colors: theme} = useAppTheme()
  return (
    <ReanimatedSwipeable
      rightThreshold={40}
      overshootRight={false}
      renderRightActions={(_progress, _translation, row) => (
        <Touchable
          style={styles.delete}
          onPress={remove}
          onFocus={() => row.openRight()} // by keyboard
          onBlur={() => row.close()}
          accessibilityLabel={`Delete ${partOf(transactionItem)?.partType?.description ?? ''}`}
        >
          <Text style={styles.deleteText}>Delete</Text>
        </Touchable>
      )}
    >
      {/* The background hides the button behind the row. */}
      <View style={{backgroundColor: theme.background}}>
        <PartRow part={partOf(transactionItem)} remove={remove}>
          <QuantityPicker
            current={currentQuantity}
            max={getMaximum(transactionItem)}
            setQuantity={currentQuantity => updatePart({...transactionItem, currentQuantity})}
          />
        </PartRow>
        {!('part' in transactionItem) && (
          <CostInput
            cost={cost ?? undefined}
            setCost={newCost => updatePart({...transactionItem, cost: newCost})}
          />
        )}
      </View>
    </ReanimatedSwipeable>
  )
}

const styles = StyleSheet.create({
  delete: {width: 100, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.negative},
  deleteText: {color: colors.white, fontSize: 16, fontWeight: '700'},
})
