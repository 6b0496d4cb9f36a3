import {useState} from 'react'

import {useServicedAssets} from '@/api/queries/servicedAssets'
import type {AssetRecord} from '@/api-types/assets'
import {AssetPickerListItem} from '@/assets/find-asset/AssetPickerListItem'
import {SearchedList} from '@/components/modals/SearchedList'
import {useAppSelector} from '@/store/hooks'
import {Modal} from '@/ui-kit/Modal'

import {sortFoundAssets} from './servicedAssets'

type Props = {
  isVisible?: boolean
  /** Called when the picker closes, also after `actionPress`. */
  close: () => void
  title?: string
  /** Called with the selected asset when the user presses the button. */
  actionPress?: (asset: AssetRecord) => void
  /** Called each time the user presses a row. */
  onSelect?: (asset: AssetRecord) => void
  /** Searches only the assets of this branch. */
  branchId?: number
}

/** Lets the user search the assets that their company services, and choose one. */
export function ServicedAssetPicker({isVisible = false, title = 'Select Asset', ...props}: Props) {
  return (
    <Modal
      title={title}
      isVisible={isVisible}
      close={props.close}
      roundedEdges={false}
      testID="serviced-asset-picker"
    >
      <AssetSearch {...props} />
    </Modal>
  )
}

export default ServicedAssetPicker

function AssetSearch({close, actionPress, onSelect, branchId}: Props) {
  const companyId = useAppSelector(({auth}) => auth.user.company?.company_id)
  const {data, isError, isLoading, isSearching, refetch, searchTerm, setSearchTerm} = useServicedAssets(
    branchId,
    companyId,
  )
  const [selected, setSelected] = useState<AssetRecord>()

  const toggle = (asset: AssetRecord) => {
    setSelected(asset.asset_id === selected?.asset_id ? undefined : asset)
    onSelect?.(asset)
  }
  const hand = (asset: AssetRecord) => {
    actionPress?.(asset)
    close()
  }
  const getEmptyText = () => {
    if (!searchTerm) return 'Begin typing to search for an asset'
    return data && !isSearching ? `No asset could be found matching '${searchTerm}'` : 'Loading ...'
  }

  return (
    <>
      <SearchedList
        placeholder="Search Items"
        search={searchTerm}
        setSearch={setSearchTerm}
        autoFocus
        entries={sortFoundAssets(data ?? [], searchTerm)}
        keyOf={({asset_id}) => asset_id}
        renderEntry={asset => (
          <AssetPickerListItem
            asset={asset}
            isSelected={asset.asset_id === selected?.asset_id}
            onPress={toggle}
          />
        )}
        emptyText={getEmptyText()}
        isLoading={isLoading}
        failure={
          isError ? {text: 'The assets could not be searched.', onPress: () => void refetch()} : undefined
        }
        searchTestID="serviced-asset-picker-search"
        listTestID="serviced-asset-picker-flat-list"
      />
      {selected && (
        <Modal.ActionButton
          title={`Select ${selected.custom_name || selected.asset_id}`}
          onPress={() => hand(selected)}
        />
      )}
    </>
  )
}
