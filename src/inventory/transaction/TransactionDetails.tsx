import {Text, View} from 'react-native'

import {SectionHeader} from '@/components/modals/SectionHeader'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'

import type {Store} from '../service/records'
import {ProviderPicker} from './ProviderPicker'
import {StorePicker} from './StorePicker'
import type {NewTransaction} from './transactionRules'

type Props = {
  isDirectPurchase: boolean
  transaction: NewTransaction
  change: (changes: Partial<NewTransaction>) => void
  setSelectedStore: (store: Store) => void
}

/** The fields that apply to the whole request. */
export function TransactionDetails({isDirectPurchase, transaction, change, setSelectedStore}: Props) {
  const styles = useStyles()
  const {inputPlaceHolder} = useSurface()
  return (
    <>
      <SectionHeader title="Details" />
      {isDirectPurchase && (
        <ProviderPicker
          selectedProvider={transaction.selectedProvider}
          setSelectedProvider={selectedProvider => change({selectedProvider})}
        />
      )}
      <StorePicker
        isDirectPurchase={isDirectPurchase}
        hasPartsInState={transaction.transactionItems.length > 0}
        selectedStore={transaction.selectedStore}
        setSelectedStore={setSelectedStore}
      />
      <View style={styles.memo}>
        <Text style={styles.label}>Memo</Text>
        <TextArea
          style={styles.input}
          value={transaction.memo}
          onChangeText={memo => change({memo})}
          placeholder="Enter a description"
          placeholderTextColor={inputPlaceHolder}
          accessibilityLabel="Memo"
        />
      </View>
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  memo: {flexDirection: 'row', gap: 12, minHeight: 48, paddingHorizontal: 16, paddingVertical: 8},
  label: {paddingVertical: 12, color: colors.text, fontSize: normalizeText(13)},
  input: {flex: 1, textAlign: 'right'},
}))
