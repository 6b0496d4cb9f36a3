import {useCallback, useState} from 'react'
import {StyleSheet} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {ignoreFailure} from '@/api/thunks/runRequest'
import type {AssetRecord} from '@/api-types/assets'
import type {Coordinates} from '@/api-types/people'
import {getMakeModel} from '@/assets/assetHelpers'
import {getDistanceInMiles} from '@/assets/distances'
import {AssetPickerListItem} from '@/assets/find-asset/AssetPickerListItem'
import {askToDiscard} from '@/components/askToDiscard'
import {canOpen, type Navigation} from '@/components/canOpen'
import {useLocation} from '@/components/location/LocationContext'
import {SearchedList} from '@/components/modals/SearchedList'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppSelector} from '@/store/hooks'
import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {Modal} from '@/ui-kit/Modal'

import {useAssetChoices} from './useAssetChoices'

export type AssetPickerProps = {
  isVisible?: boolean
  title?: string
  /**
   * If true, the server searches for what the user types. If false, the picker loads the assets that the company
   * services, and filters them itself.
   */
  deferLoading?: boolean
  /** Lists only the serviced assets of this branch. */
  branchId?: number
  companyId?: number
  /** The device's position, for analytics. */
  location?: Partial<Coordinates>
  navigation?: Navigation
  close?: () => void
  /** Called each time the user presses a row, also to deselect it. */
  onSelect?: (asset: AssetRecord) => void
  actionTitle?: string
  /**
   * Called with the chosen asset. If it returns a promise, the picker stays open until that has succeeded. The caller
   * must tell the user of a failure.
   */
  actionPress?: (asset: AssetRecord) => void | Promise<unknown>
  /** The question before a chosen asset is dropped. Use it if the asset is all that a form holds. */
  discardQuestion?: string
}

const ADD_ASSET_ROUTE = 'AddAssetStack'
const {touchAddAsset, touchAsset} = AnalyticsEventCatalog.events.assetPicker

const searchableText = (asset: AssetRecord) =>
  [asset.custom_name, asset.asset_id, getMakeModel(asset), asset.vin, asset.serial_number]
    .join('\n')
    .toLowerCase()

/** Lets the user choose one asset. The caller decides what happens with it. */
export function AssetPicker({
  isVisible = false,
  title = 'Select Asset',
  deferLoading = false,
  branchId,
  companyId,
  location,
  navigation,
  close,
  onSelect,
  actionTitle = 'Select Asset',
  actionPress,
  discardQuestion,
}: AssetPickerProps) {
  const {assets, phase, hasAsked, search, loadServiced, tryAgain} = useAssetChoices()
  const [searchText, setSearchText] = useState('')
  const [selected, setSelected] = useState<AssetRecord>()

  const searchables = assets.map(asset => ({asset, text: searchableText(asset)}))
  const shown = deferLoading
    ? assets
    : searchables.filter(({text}) => text.includes(searchText.toLowerCase())).map(({asset}) => asset)

  const changeText = (text: string) => {
    setSearchText(text)
    if (deferLoading) search(text)
  }

  const press = useCallback(
    (asset: AssetRecord, wasSelected: boolean) => {
      setSelected(wasSelected ? undefined : asset)
      if (!wasSelected) {
        touchAsset({
          asset_id: asset.asset_id,
          distance_in_miles: getDistanceInMiles(asset.location, location),
        })
      }
      onSelect?.(asset)
    },
    [location, onSelect],
  )

  const addAsset = () => {
    touchAddAsset()
    navigation?.navigate(ADD_ASSET_ROUTE)
    close?.()
  }

  const leave = async () => {
    if (!selected || !discardQuestion || (await askToDiscard(discardQuestion))) close?.()
  }

  const {run} = useOneAtATime()
  const act = async () => {
    const saving = selected && actionPress?.(selected)
    if (saving) await saving
    close?.()
  }

  const getEmptyText = () => {
    if (phase === 'loading' || phase === 'waiting') return 'Loading ...'
    if (deferLoading && !(hasAsked && searchText)) return 'Begin typing to search for an asset'
    if (!hasAsked) return undefined
    return searchText ? `No asset could be found matching '${searchText}'` : 'No asset could be found'
  }

  return (
    <Modal
      title={title}
      isVisible={isVisible}
      close={leave}
      roundedEdges={false}
      onShow={() => !deferLoading && companyId && loadServiced(companyId, branchId)}
    >
      <SearchedList
        placeholder="Search Items"
        search={searchText}
        setSearch={changeText}
        autoFocus={deferLoading}
        besideSearch={
          canOpen(navigation, ADD_ASSET_ROUTE) && (
            <Icon
              name="plus"
              size={24}
              color={colors.primary}
              onPress={addAsset}
              accessibilityLabel="Add asset"
              containerStyle={styles.add}
            />
          )
        }
        entries={shown}
        keyOf={({asset_id}) => asset_id}
        renderEntry={asset => (
          <AssetPickerListItem
            asset={asset}
            isSelected={asset.asset_id === selected?.asset_id}
            onPress={press}
          />
        )}
        emptyText={getEmptyText()}
        isLoading={phase === 'loading'}
        failure={
          phase === 'failed' ? {text: 'The assets could not be loaded.', onPress: tryAgain} : undefined
        }
      />
      {selected && (
        <Modal.ActionButton title={actionTitle} onPress={() => void run(act).catch(ignoreFailure)} />
      )}
    </Modal>
  )
}

/** The asset picker for the company and the position of the signed-in user. */
export default function AssetPickerWithLocation(props: Omit<AssetPickerProps, 'companyId' | 'location'>) {
  const companyId = useAppSelector(({auth}) => auth.user.company?.company_id)
  const {coords} = useLocation().location ?? {}
  return <AssetPicker {...props} companyId={companyId} location={coords} />
}

const styles = StyleSheet.create({add: {marginRight: 10}})
