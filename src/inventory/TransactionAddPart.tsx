import {useState} from 'react'
import {Text, View} from 'react-native'

import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {listState} from './listState'
import {PartChooser} from './PartChooser'
import type {InventoryScreenProps} from './routes'
import {useStorePartInventoryQuery} from './service/hooks'
import {getQuantityOnHand} from './transaction/transactionRules'

/** The screen where the user chooses a part from a store. */
export function TransactionAddPart({navigation, route}: InventoryScreenProps<'WorkOrderTransactionAddPart'>) {
  const {workOrderId, selectedStore, idsOfCurrentTransactionItems} = route.params
  const [search, setSearch] = useState('')
  const {data, ...result} = useStorePartInventoryQuery({
    fetchPolicy: 'network-only',
    variables: {search, storeIds: [selectedStore.id], workOrderId: Number(workOrderId)},
  })
  const found = (!result.loading && data?.storeParts) || []

  return (
    <PartChooser
      navigation={navigation}
      workOrderId={workOrderId}
      subtitle={selectedStore.name ? `Viewing ${selectedStore.name}` : undefined}
      search={search}
      setSearch={setSearch}
      parts={found.filter(({id}) => !idsOfCurrentTransactionItems.includes(id))}
      canAdd={part => getQuantityOnHand(part) > 0}
      getDetails={({location}) => `Location: ${location ?? ''}`}
      drawEnd={part => <Availability quantity={getQuantityOnHand(part)} />}
      {...listState(result, found.length > 0 ? 'All of these parts are in your request.' : undefined)}
    />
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
