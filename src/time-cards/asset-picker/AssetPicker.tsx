import {useRef, useState} from 'react'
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
import {Button} from '@/ui-kit/Button'
import {Modal} from '@/ui-kit/Modal'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'
import type {SheetHandle} from '@/ui-kit/Sheet'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {assetIdsOf, type Selection, sectionsOf} from './assetFilters'
import {AssetFilterSheet} from './AssetFilterSheet'
import {useAssets, useAssetsAround, useFilteredAssets, useRecentAssets} from './useAssetChoices'

export type PickedAsset = Pick<AssetRecord, 'asset_id' | 'custom_name'> & Partial<AssetRecord>

type Props = {
  /** The current choice. */
  asset?: PickedAsset | null
  title: string
  isVisible: boolean
  /** The caller hides the picker. */
  onSelectAsset: (asset: PickedAsset) => void
  onCancel: () => void
}

/** One asset: of those that the user had last, of those around, or of all by filters. */
export function AssetPicker({title, isVisible, onCancel, ...choice}: Props) {
  const [pane, setPane] = useState(0)
  const [applied, setApplied] = useState<Selection>([])
  const [search, setSearch] = useState('')
  const shown = {...choice, search, setSearch}
  return (
    <Modal title={title} isVisible={isVisible} close={onCancel} roundedEdges={false}>
      <SegmentedControl values={['Nearby assets', 'All assets']} selectedIndex={pane} onTabPress={setPane} />
      {pane === 0 ? (
        <NearbyAssets {...shown} />
      ) : (
        <AllAssets {...shown} applied={applied} apply={setApplied} />
      )}
    </Modal>
  )
}

type Choice = Pick<Props, 'asset' | 'onSelectAsset'> & {search: string; setSearch: (text: string) => void}

type Source = {
  title: string
  assets?: AssetRecord[]
  isLoading: boolean
  hasFailed: boolean
  reload: () => void
  /** Why there is nothing. */
  emptyText: string
}

function NearbyAssets(choice: Choice) {
  return (
    <AssetSections
      {...choice}
      sources={[
        {
          ...useRecentAssets(),
          title: 'Recently used assets',
          emptyText: 'You have no recently used assets.',
        },
        {...useAssetsAround(), title: 'Nearby Assets', emptyText: 'There are no nearby assets.'},
      ]}
    />
  )
}

type AllAssetsProps = Choice & {applied: Selection; apply: (chosen: Selection) => void}

function AllAssets({applied, apply, ...choice}: AllAssetsProps) {
  const styles = useStyles()
  const sheet = useRef<SheetHandle>(null)
  const [isFilterWanted, setIsFilterWanted] = useState(applied.length > 0)
  const index = useFilteredAssets(isFilterWanted)
  const sections = sectionsOf(index.data)
  const found = useAssets(assetIdsOf(sections, applied))
  const hasFilters = applied.length > 0
  // Without the index nobody knows what the filters stand for.
  const needed = hasFilters && !index.data ? index : found

  const openFilters = () => {
    setIsFilterWanted(true)
    sheet.current?.setModalVisible(true)
  }
  return (
    <>
      <Button
        title="FILTERS"
        rounded
        textStyle={styles.filters}
        containerStyle={styles.centred}
        onPress={openFilters}
      />
      <AssetSections
        {...choice}
        sources={[
          {
            title: 'Assets',
            assets: hasFilters ? found.data : undefined,
            isLoading: found.isLoading || index.isLoading,
            hasFailed: needed.isError,
            reload: () => void needed.refetch(),
            emptyText: hasFilters
              ? 'No assets match these filters.'
              : 'Please select a filter to display assets',
          },
        ]}
      />
      <AssetFilterSheet
        setRef={sheet}
        sections={sections}
        isLoading={index.isLoading}
        reload={index.isError ? () => void index.refetch() : undefined}
        applied={applied}
        apply={apply}
      />
    </>
  )
}

const nameOf = (asset: PickedAsset) => [asset.year, getMakeModel(asset)].filter(Boolean).join(' ')

/** All words of the search, each of them anywhere. */
const matches = (asset: PickedAsset, search: string) => {
  const text = `${asset.custom_name} ${nameOf(asset)} ${asset.asset_id}`.toLowerCase()
  return search
    .toLowerCase()
    .split(/[\s,]+/)
    .every(word => text.includes(word))
}

/** The assets of each source under its heading, and a search in all of them. */
function AssetSections({
  asset: current,
  onSelectAsset,
  search,
  setSearch,
  sources,
}: Choice & {sources: Source[]}) {
  const styles = useStyles()
  const sections = sources.map(source => ({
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
        />
        {sources.some(({isLoading}) => isLoading) && <ListSpinner />}
      </View>
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  filters: {paddingHorizontal: 16},
  centred: {alignSelf: 'center'},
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
