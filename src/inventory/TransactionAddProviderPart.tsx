import {useState} from 'react'

import {listState} from './listState'
import {PartChooser} from './PartChooser'
import type {InventoryScreenProps} from './routes'
import {useFullPartSearchQuery} from './service/hooks'

/**
 * The screen where the user chooses a part to buy. It offers the parts that the company already has, and
 * all others of the catalogue.
 */
export function TransactionAddProviderPart({
  navigation,
  route,
}: InventoryScreenProps<'WorkOrderTransactionAddProviderPart'>) {
  const {workOrderId, idsOfCurrentTransactionItems} = route.params
  const [search, setSearch] = useState('')
  const {data, ...result} = useFullPartSearchQuery({fetchPolicy: 'network-only', variables: {search}})
  const {companyOwned, masterList} = (!result.loading && data?.fullPartSearch) || {}
  const found = [...(companyOwned ?? []), ...(masterList ?? [])]

  return (
    <PartChooser
      navigation={navigation}
      workOrderId={workOrderId}
      search={search}
      setSearch={setSearch}
      parts={found.filter(({id}) => !idsOfCurrentTransactionItems.includes(id))}
      {...listState(result)}
    />
  )
}
