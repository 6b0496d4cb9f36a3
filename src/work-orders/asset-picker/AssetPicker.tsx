import {useCallback, useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'

import type {AssetRecord} from '@/api-types/assets'
import type {Coordinates} from '@/api-types/people'
import {AnalyticsEventCatalog} from '@/app/analytics/AnalyticsEventCatalog'
import {Search} from '@/app/components/modals/Search'
import {getMakeModel} from '@/assets/assetHelpers'
import {canOpen, type Navigation} from '@/assets/canOpen'
import {getDistanceInMiles} from '@/assets/distances'
import {useAppSelector} from '@/store/hooks'
import {useLocation} from '@/time-cards/location/LocationContext'
import {Button} from '@/ui-kit/Button'
import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {Modal} from '@/ui-kit/Modal'
import {normalizeText} from '@/ui-kit/normalizeText'

import {AssetPickerRow} from './AssetPickerRow'
import {useAssetChoices} from './useAssetChoices'

export type AssetPickerProps = {
  isVisible?: boolean
  title?: string
  /** On: the server is asked for what the user types. Off: the serviced assets are listed, and filtered here. */
  deferLoading?: boolean
  /** Lists only the serviced assets of this branch. */
  branchId?: number
  companyId?: number
  /** The device's position, for analytics. */
  location?: Partial<Coordinates>
  navigation?: Navigation
  close?: () => void
  /** Told of every pressed row, also when that ends its selection. */
  onSelect?: (asset: AssetRecord) => void
  actionTitle?: string
  actionPress?: (asset: AssetRecord) => void
}

const ADD_ASSET_ROUTE = 'AddAssetStack'
const {touchAddAsset, touchAsset} = AnalyticsEventCatalog.events.assetPicker

const searchableText = (asset: AssetRecord) =>
  [asset.custom_name, asset.asset_id, getMakeModel(asset), asset.vin, asset.serial_number]
    .join('\n')
    .toLowerCase()

/** Lets the user choose one asset. What the choice is for is up to the caller. */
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

  const act = () => {
    if (selected) actionPress?.(selected)
    close?.()
  }

  const getEmptyText = () => {
    if (phase === 'loading' || phase === 'waiting') return 'Loading ...'
    if (!hasAsked || !searchText) return 'Begin typing to search for an asset'
    return `No asset could be found matching '${searchText}'`
  }

  return (
    <Modal
      title={title}
      isVisible={isVisible}
      close={close}
      roundedEdges={false}
      onShow={() => !deferLoading && companyId && loadServiced(companyId, branchId)}
    >
      <View style={styles.searchRow}>
        <Search
          placeholder="Search Items"
          value={searchText}
          onChangeText={changeText}
          autoFocus={deferLoading}
          containerStyles={styles.search}
        />
        {canOpen(navigation, ADD_ASSET_ROUTE) && (
          <Icon
            name="plus"
            size={24}
            color={colors.primary}
            onPress={addAsset}
            accessibilityLabel="Add asset"
          />
        )}
      </View>
      {phase === 'failed' && (
        <View style={styles.failure}>
          <Text style={styles.message}>The assets could not be loaded.</Text>
          <Button title="Try Again" onPress={tryAgain} />
        </View>
      )}
      {/* The layer lies over the list alone: on a slow connection the user must be able to type on, or leave. */}
      <View style={styles.list}>
        <FlatList
          data={shown}
          extraData={selected}
          keyExtractor={({asset_id}) => `${asset_id}`}
          renderItem={({item}) => (
            <AssetPickerRow asset={item} isSelected={item.asset_id === selected?.asset_id} onPress={press} />
          )}
          ListEmptyComponent={
            deferLoading && phase !== 'failed' ? <Text style={styles.message}>{getEmptyText()}</Text> : null
          }
          initialNumToRender={10}
          keyboardShouldPersistTaps="handled"
        />
        <LoadingIndicator isVisible={phase === 'loading'} />
      </View>
      {selected && <Modal.ActionButton title={actionTitle} onPress={act} />}
    </Modal>
  )
}

/** The picker of the signed-in user's company. */
export default function AssetPickerWithLocation(props: Omit<AssetPickerProps, 'companyId' | 'location'>) {
  const companyId = useAppSelector(({auth}) => auth.user.company?.company_id)
  const {coords} = useLocation().location ?? {}
  return <AssetPicker {...props} companyId={companyId} location={coords} />
}

const styles = StyleSheet.create({
  searchRow: {flexDirection: 'row', alignItems: 'center', paddingRight: 10},
  search: {flex: 1},
  failure: {alignItems: 'center', gap: 12, padding: 15},
  message: {padding: 15, color: colors.cvGray700, fontSize: normalizeText(14), textAlign: 'center'},
  list: {flex: 1},
})
