import {useState} from 'react'

import {CheckRow} from '@/components/modals/CheckRow'
import {SearchedList} from '@/components/modals/SearchedList'
import {compareCharacterCodes} from '@/components/modals/selectedFirst'
import {Modal} from '@/ui-kit/Modal'
import {useDebouncedValue} from '@/utils/useDebouncedValue'

import {listState} from '../listState'
import {useProvidersQuery} from '../service/hooks'
import type {Provider} from '../service/records'
import {PickerField} from './PickerField'

const RESTS_FOR_MS = 400

type Props = {selectedProvider?: Provider; setSelectedProvider: (provider: Provider) => void}

/** Shows who sells the parts. A press lets the user change this. */
export const ProviderPicker = (props: Props) => (
  <PickerField
    label="Purchasing From"
    value={props.selectedProvider?.name ?? 'Select A Provider'}
    drawPicker={close => <ProviderPickerModal {...props} close={close} />}
  />
)

function ProviderPickerModal({selectedProvider, setSelectedProvider, close}: Props & {close: () => void}) {
  const [search, setSearch] = useState('')
  const name = useDebouncedValue(search, RESTS_FOR_MS)
  const [choice, setChoice] = useState(selectedProvider)
  const {data, ...result} = useProvidersQuery({
    fetchPolicy: 'no-cache',
    variables: name ? {names: [name]} : {},
  })
  const apply = () => {
    close()
    setSelectedProvider(choice!)
  }
  return (
    <Modal title="Select A Provider" isVisible close={close} roundedEdges={false}>
      <SearchedList
        placeholder="Search for a provider"
        search={search}
        setSearch={setSearch}
        entries={[...(data?.providers ?? [])].sort((a, b) => compareCharacterCodes(a.name, b.name))}
        keyOf={({id}) => id}
        renderEntry={provider => (
          <CheckRow
            label={provider.name}
            isRadio
            isChecked={provider.id === choice?.id}
            onPress={() => setChoice(provider)}
          />
        )}
        {...listState(result)}
      />
      <Modal.ActionButton title="Select Provider" disabled={!choice} onPress={apply} />
    </Modal>
  )
}
