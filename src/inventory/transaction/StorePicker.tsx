import {useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {askToConfirm} from '@/components/askToConfirm'
import {CheckRow} from '@/components/modals/CheckRow'
import {SearchedList} from '@/components/modals/SearchedList'
import {Icon} from '@/ui-kit/Icon'
import {Modal} from '@/ui-kit/Modal'
import {useSurface} from '@/ui-kit/surface'

import {listState} from '../listState'
import {Permission} from '../service/enumerations'
import {useStoreQuery} from '../service/hooks'
import type {Store} from '../service/records'
import {findStores, formatStores, keyOfStore} from './formatStores'
import {PickerField} from './PickerField'

type Props = {
  isDirectPurchase: boolean
  /** Whether the request has parts. If the user changes the store, they are removed. */
  hasPartsInState: boolean
  selectedStore?: Store
  setSelectedStore: (store: Store) => void
}

/** Shows the store that the parts come from. A press lets the user change it. */
export const StorePicker = ({isDirectPurchase, ...props}: Props) => (
  <PickerField
    label={isDirectPurchase ? 'Pulling Parts Through' : 'Pulling Parts From'}
    value={props.selectedStore?.name ?? 'Select A Store'}
    drawPicker={close => <StorePickerModal {...props} close={close} />}
  />
)

type ModalProps = Omit<Props, 'isDirectPurchase'> & {close: () => void}

function StorePickerModal({hasPartsInState, selectedStore, setSelectedStore, close}: ModalProps) {
  const [search, setSearch] = useState('')
  const [choice, setChoice] = useState(selectedStore)
  const {data, ...result} = useStoreQuery({
    variables: {permissions: [Permission.CanRequestPartsOnWorkOrderByStoreId]},
  })
  const stores = formatStores(data?.stores)

  const apply = async () => {
    if (hasPartsInState && !(await askToConfirm('Confirm?', 'Changing Stores will erase existing part data')))
      return
    close()
    setSelectedStore(choice!)
  }
  return (
    <Modal title="Select A Store" isVisible close={close} roundedEdges={false}>
      <SearchedList
        placeholder="Search for a store"
        search={search}
        setSearch={setSearch}
        entries={findStores(stores, search)}
        keyOf={keyOfStore}
        renderEntry={({disabled, ...store}) => (
          <CheckRow
            label={store.name}
            subtitle={store.parent && `Member of ${store.parent.name}`}
            leftIcon={store.parent && !search && <MemberIcon />}
            isRadio
            isChecked={store.id === choice?.id}
            disabled={disabled}
            onPress={() => setChoice(store)}
          />
        )}
        {...listState(result)}
      />
      <Modal.ActionButton title="View Inventory" disabled={!choice} onPress={() => void apply()} />
    </Modal>
  )
}

/** Shows that a store belongs to the store above it. */
function MemberIcon() {
  const {subtitle} = useSurface()
  return (
    <View style={styles.member}>
      <Icon name="level-up" color={subtitle} />
    </View>
  )
}

const styles = StyleSheet.create({member: {transform: [{rotate: '90deg'}]}})
