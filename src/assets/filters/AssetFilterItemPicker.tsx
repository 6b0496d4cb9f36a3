import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {useEffect, useState} from 'react'
import {styled} from 'styled-components/native'

import {CheckRow} from '@/components/modals/CheckRow'
import {SearchedList} from '@/components/modals/SearchedList'
import {CheckboxBlankLineIcon, CheckboxFillIcon} from '@/ui-kit/icons/iconKit'
import {onBackPress} from '@/ui-kit/modals/backPress'
import {Skeleton} from '@/ui-kit/Skeleton'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {AssetContainerEmptyMessage} from '../AssetContainerEmptyMessage'
import {useMapFacetData} from '../fleet/searches'
import {useAssetFilters} from '../fleet/useAssetFilters'
import {ASSET_FILTER_TYPES_MAP, entriesOf, getItemLabel, listEntries} from './facets'
import type {AssetFilterRoutes, PickerRoute} from './routes'

const ROWS_WHILE_LOADING = 5

/** Lists the values of one filter. Each press searches the fleet at once. */
export function AssetFilterItemPicker({
  navigation,
  route,
}: NativeStackScreenProps<AssetFilterRoutes, PickerRoute>) {
  const {activeFacet} = route.params
  const {fonts} = useAppTheme()
  const {activeFilters, isFilterSelected, toggleFilter, applyFilters} = useAssetFilters()
  const {data, previousData, loading, error, refetch} = useMapFacetData({facet: activeFacet})
  const [search, setSearch] = useState('')
  // Chosen values are listed first. This order doesn't change while the user chooses, so that no row moves.
  const [chosenBefore] = useState(() =>
    activeFilters.filter(({identifier}) => identifier === activeFacet).map(({value}) => value),
  )

  // The back button must reach this screen before it reaches the sheet, which would close.
  useEffect(
    () =>
      onBackPress(() => {
        navigation.goBack()
        return true
      }),
    [navigation],
  )

  // While new values load, the user can still press the old ones.
  const entries = entriesOf(data?.assets?.facet ?? previousData?.assets?.facet)

  if (loading && !previousData) return <AssetFilterItemPickerSkeleton />
  if (!entries && !error) {
    return (
      <AssetContainerEmptyMessage
        errorMessage="No available options."
        buttonText="Return to Filters"
        buttonOnPress={navigation.goBack}
      />
    )
  }
  return (
    <SearchedList
      placeholder={ASSET_FILTER_TYPES_MAP[activeFacet].placeholder}
      search={search}
      setSearch={setSearch}
      entries={listEntries(entries ?? [], search, chosenBefore)}
      keyOf={({id}) => id}
      renderEntry={entry => {
        const filter = {identifier: activeFacet, value: entry.id}
        const isSelected = isFilterSelected(filter)
        return (
          <CheckRow
            label={`${getItemLabel(entry, activeFacet)} (${entry.count})`}
            labelStyle={fonts.bodyLarge}
            isChecked={isSelected}
            onPress={() => {
              toggleFilter(filter)
              applyFilters()
            }}
            mark={<AssetFilterListPickerItemIcon isSelected={isSelected} />}
            testID="asset-filter-list-picker-item"
          />
        )
      }}
      emptyText="No available options."
      failure={
        error && {
          text: 'The filters could not be loaded.',
          // If this fails, too, the query reports it in `error`.
          onPress: () => void refetch().catch(() => {}),
        }
      }
      searchTestID="asset-filter-item-picker-search-bar"
      listTestID="asset-filter-item-picker-list"
    />
  )
}

function AssetFilterListPickerItemIcon({isSelected}: {isSelected: boolean}) {
  const {colors} = useAppTheme()
  return isSelected ? (
    <CheckboxFillIcon fill={colors.primary} testID="asset-filter-list-picker-item-selected-icon" />
  ) : (
    <CheckboxBlankLineIcon fill={colors.onSurface} testID="asset-filter-list-picker-item-unselected-icon" />
  )
}

const StyledViewSkeleton = styled.View`
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.md}px;
`

const AssetFilterItemPickerSkeleton = () => (
  <StyledViewSkeleton
    accessible
    accessibilityRole="progressbar"
    accessibilityLabel="Filter Item Picker Loading Skeleton"
    testID="asset-filter-item-picker-skeleton"
  >
    <Skeleton size="full" height={48} />
    {Array.from({length: ROWS_WHILE_LOADING}, (_, index) => (
      <Skeleton key={index} size="full" height={32} />
    ))}
  </StyledViewSkeleton>
)
