import {SectionList, Text, View} from 'react-native'

import type {AssetRecord} from '@/api-types/assets'
import {getMakeModel} from '@/assets/assetHelpers'
import {AssetPickerListItem} from '@/assets/find-asset/AssetPickerListItem'
import {ListSpinner} from '@/components/modals/ListSpinner'
import {PickerNotice} from '@/components/modals/PickerNotice'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {Search} from '@/components/modals/Search'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {ROWS_NEARBY} from '@/ui-kit/rowsNearby'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

export type PickedAsset = Pick<AssetRecord, 'asset_id' | 'custom_name'> & Partial<AssetRecord>

export type Choice = {
  /** The current asset. */
  asset?: PickedAsset | null
  onSelectAsset: (asset: PickedAsset) => void
  search: string
  setSearch: (text: string) => void
}

type Source = {
  title: string
  assets?: AssetRecord[]
  isLoading: boolean
  hasFailed: boolean
  reload: () => void
  /** Says why there are no assets. */
  emptyText: string
}

const nameOf = (asset: PickedAsset) => [asset.year, getMakeModel(asset)].filter(Boolean).join(' ')

/** Whether the asset contains all words of the search, in any order. */
const matches = (asset: PickedAsset, search: string) => {
  const text = `${asset.custom_name} ${nameOf(asset)} ${asset.asset_id}`.toLowerCase()
  return search
    .toLowerCase()
    .split(/[\s,]+/)
    .every(word => text.includes(word))
}

/** Lists the assets of each source under its heading, below a search box for all of them. */
export function AssetSections({
  asset: current,
  onSelectAsset,
  search,
  setSearch,
  sources,
}: Choice & {sources: Source[]}) {
  const styles = useStyles()
  // Sections below one that is loading are hidden: they would move while the user wants to press an asset.
  const firstAwaited = sources.findIndex(({isLoading}) => isLoading)
  const shown = firstAwaited < 0 ? sources : sources.slice(0, firstAwaited + 1)
  const sections = shown.map(source => ({
    ...source,
    data: (source.assets ?? []).filter(asset => matches(asset, search)),
  }))
  return (
    <>
      <Search placeholder="Search..." value={search} onChangeText={setSearch} />
      {current && (
        <View style={styles.current}>
          <Text style={styles.caption}>Current asset</Text>
          <Text style={styles.name}>{current.custom_name}</Text>
        </View>
      )}
      <View style={styles.list}>
        <SectionList
          sections={sections}
          keyExtractor={({asset_id}) => String(asset_id)}
          renderSectionHeader={({section}) => <SectionHeader title={section.title} />}
          renderItem={({item}) => (
            <AssetPickerListItem
              asset={{...item, make_model: nameOf(item)}}
              isSelected={item.asset_id === current?.asset_id}
              onPress={() => onSelectAsset(item)}
            />
          )}
          renderSectionFooter={({
            section: {assets, data, hasFailed, isLoading, reload, title, emptyText},
          }) => {
            if (hasFailed && !assets) {
              return <PickerTryAgain text={`${title} could not be loaded.`} onPress={reload} />
            }
            if (data.length > 0 || isLoading) return null
            return <PickerNotice text={assets?.length ? 'Nothing matches this search.' : emptyText} />
          }}
          stickySectionHeadersEnabled={false}
          {...scrollWhileTyping}
          {...ROWS_NEARBY}
        />
        {sources.some(({isLoading}) => isLoading) && <ListSpinner />}
      </View>
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  current: {
    marginHorizontal: 16,
    marginBottom: 10,
    padding: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: colors.border,
  },
  caption: {...typography.textXS, color: colors.cvGray700},
  name: {...typography.textS, ...typography.semiBold, color: colors.text},
  list: {flex: 1},
}))
