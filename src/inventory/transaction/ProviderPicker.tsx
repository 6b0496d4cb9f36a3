import {useState} from 'react'
import {Keyboard} from 'react-native'

import {Modal} from '@/ui-kit/Modal'
import {CheckRow} from '@/work-orders/pickers/CheckRow'
import {SearchedList} from '@/work-orders/pickers/SearchedList'
import {compareTexts} from '@/work-orders/pickers/selectedFirst'
import {useInputDebounce} from '@/work-orders/useInputDebounce'

import {listState} from '../listState'
import {useProvidersQuery} from '../service/hooks'
import type {Provider} from '../service/records'
import {PickerField} from './PickerField'

const RESTS_FOR_MS = 400

type Props = {selectedProvider?: Provider; setSelectedProvider: (provider: Provider) => void}

/** The line that tells from whom the parts are bought. */
export function ProviderPicker({selectedProvider, setSelectedProvider}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  const open = () => {
    Keyboard.dismiss()
    setIsOpen(true)
  }
  const close = () => setIsOpen(false)
  const choose = (provider: Provider) => {
    setSelectedProvider(provider)
    close()
  }
  return (
    <>
      <PickerField
        label="Purchasing From"
        value={selectedProvider?.name ?? 'Select A Provider'}
        onPress={open}
      />
      {isOpen && <ProviderPickerModal selectedProvider={selectedProvider} choose={choose} close={close} />}
    </>
  )
}

type ModalProps = {selectedProvider?: Provider; choose: (provider: Provider) => void; close: () => void}

function ProviderPickerModal({selectedProvider, choose, close}: ModalProps) {
  const [search, setSearch] = useState('')
  const [name, setName] = useState('')
  useInputDebounce(search, RESTS_FOR_MS, setName)
  const [choice, setChoice] = useState(selectedProvider)
  const {data, ...result} = useProvidersQuery({
    fetchPolicy: 'no-cache',
    variables: name ? {names: [name]} : {},
  })
  return (
    <Modal title="Select A Provider" isVisible close={close} roundedEdges={false}>
      <SearchedList
        placeholder="Search for a provider"
        search={search}
        setSearch={setSearch}
        entries={[...(data?.providers ?? [])].sort((a, b) => compareTexts(a.name, b.name))}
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
      <Modal.ActionButton title="Select Provider" disabled={!choice} onPress={() => choose(choice!)} />
    </Modal>
  )
}
