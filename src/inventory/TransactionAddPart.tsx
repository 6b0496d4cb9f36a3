import {useState} from 'react'
import {Text, View} from 'react-native'

import {Button} from '@/ui-kit/Button'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {SearchedList} from '@/work-orders/pickers/SearchedList'

import {listState} from './listState'
import {PartRow} from './PartRow'
import type {InventoryScreenProps} from './routes'
import {ScreenFrame} from './ScreenFrame'
import {useStorePartInventoryQuery} from './service/hooks'
import type {StorePart} from './service/records'
import {getQuantityOnHand} from './transaction/transactionRules'

/** Chooses one part out of what a store has. */
export function TransactionAddPart({navigation, route}: InventoryScreenProps<'WorkOrderTransactionAddPart'>) {
  const {workOrderId, selectedStore, idsOfCurrentTransactionItems} = route.params
  const [search, setSearch] = useState('')
  const [choice, setChoice] = useState<StorePart>()
  const {data, ...result} = useStorePartInventoryQuery({
    fetchPolicy: 'network-only',
    variables: {search, storeIds: [selectedStore.id], workOrderId: Number(workOrderId)},
  })
  const found = result.loading ? [] : (data?.storeParts ?? [])
  const parts = found.filter(({id}) => !idsOfCurrentTransactionItems.includes(id))

  const add = (part: StorePart) => navigation.popTo('WorkOrderTransactionView', {workOrderId, chosen: {part}})
  return (
    <ScreenFrame
      title="Add Part"
      subtitle={selectedStore.name ? `Viewing ${selectedStore.name}` : undefined}
      navigation={navigation}
      button={
        <Button
          buttonType="primary"
          title="Add Part to Order"
          disabled={!choice || getQuantityOnHand(choice) <= 0}
          onPress={() => add(choice!)}
        />
      }
    >
      <SearchedList
        placeholder="Search for a part"
        search={search}
        setSearch={setSearch}
        entries={parts}
        keyOf={({id}) => id}
        renderEntry={storePart => (
          <PartRow
            part={storePart.part}
            details={`Location: ${storePart.location ?? ''}`}
            choice={{isSelected: storePart.id === choice?.id, select: () => setChoice(storePart)}}
          >
            <Availability quantity={getQuantityOnHand(storePart)} />
          </PartRow>
        )}
        {...listState(result, found.length > 0 ? 'All of these parts are in your request.' : undefined)}
      />
    </ScreenFrame>
  )
}

function Availability({quantity}: {quantity: number}) {
  const styles = useStyles()
  const {success, error} = useAppTheme().colors
  if (quantity <= 0) return <Text style={[styles.text, {color: error}]}>Out of Stock</Text>
  return (
    <View style={styles.lines}>
      <Text style={[styles.text, {color: success}]}>In Stock</Text>
      <Text style={styles.text}>Available: {quantity}</Text>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  lines: {alignItems: 'flex-end', gap: 2},
  text: {color: colors.cvGray700, fontSize: normalizeText(12)},
}))
