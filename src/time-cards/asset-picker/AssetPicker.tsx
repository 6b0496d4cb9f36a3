import {useRef, useState} from 'react'
import {StyleSheet} from 'react-native'

import {Button} from '@/ui-kit/Button'
import {Modal} from '@/ui-kit/Modal'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'
import type {SheetHandle} from '@/ui-kit/Sheet'

import {assetIdsOf, type Selection, sectionsOf} from './assetFilters'
import {AssetFilterSheet} from './AssetFilterSheet'
import {AssetSections, type Choice} from './AssetSections'
import {useAssets, useAssetsAround, useFilteredAssets, useRecentAssets} from './useAssetChoices'

type Props = Pick<Choice, 'asset' | 'onSelectAsset'> & {
  title: string
  /** The caller must hide the picker, also after a choice. */
  isVisible: boolean
  onCancel: () => void
}

/** Lets the user choose an asset from recent ones, from nearby ones, or from all with filters. */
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
  const sheet = useRef<SheetHandle>(null)
  const [isFilterWanted, setIsFilterWanted] = useState(applied.length > 0)
  const index = useFilteredAssets(isFilterWanted)
  const sections = sectionsOf(index.data)
  const found = useAssets(assetIdsOf(sections, applied))
  const hasFilters = applied.length > 0
  // The index tells which assets belong to a filter. If it is missing, "Try again" must load it first.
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

const styles = StyleSheet.create({
  filters: {paddingHorizontal: 16},
  centred: {alignSelf: 'center'},
})
