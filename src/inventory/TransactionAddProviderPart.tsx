import {useState} from 'react'

import {Button} from '@/ui-kit/Button'
import {SearchedList} from '@/work-orders/pickers/SearchedList'

import {listState} from './listState'
import {PartRow} from './PartRow'
import type {InventoryScreenProps} from './routes'
import {ScreenFrame} from './ScreenFrame'
import {useFullPartSearchQuery} from './service/hooks'
import type {Part} from './service/records'

/** Chooses a part to buy: one that the company has already, or any other of the catalogue. */
export function TransactionAddProviderPart({
  navigation,
  route,
}: InventoryScreenProps<'WorkOrderTransactionAddProviderPart'>) {
  const {workOrderId, idsOfCurrentTransactionItems} = route.params
  const [search, setSearch] = useState('')
  const [choice, setChoice] = useState<Part>()
  const {data, ...result} = useFullPartSearchQuery({fetchPolicy: 'network-only', variables: {search}})
  const {companyOwned, masterList} = (!result.loading && data?.fullPartSearch) || {}
  const parts = [...(companyOwned ?? []), ...(masterList ?? [])].filter(
    ({id}) => !idsOfCurrentTransactionItems.includes(id),
  )

  const add = (part: Part) => navigation.popTo('WorkOrderTransactionView', {workOrderId, chosen: {part}})
  return (
    <ScreenFrame
      title="Add Part"
      navigation={navigation}
      button={
        <Button
          buttonType="primary"
          title="Add Part to Order"
          disabled={!choice}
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
        renderEntry={part => (
          <PartRow part={part} choice={{isSelected: part.id === choice?.id, select: () => setChoice(part)}} />
        )}
        {...listState(result)}
      />
    </ScreenFrame>
  )
}
