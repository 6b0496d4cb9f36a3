import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {ScrollView} from 'react-native'
import {Text} from 'react-native-paper'

import {ListRow} from '@/components/ListRow'
import {ArrowRightSLineIcon} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {useAssetFilters} from '../fleet/useAssetFilters'
import {ASSET_FILTER_TYPES_MAP, FILTER_FACETS, type FilterFacet} from './facets'
import type {AssetFilterRoutes} from './routes'

/** Lists the filters of the fleet, each with the number of its chosen values. */
export const AssetFilterHome = ({
  navigation,
}: NativeStackScreenProps<AssetFilterRoutes, 'AssetFilterHome'>) => (
  <ScrollView testID="asset-filter-home">
    {FILTER_FACETS.map(facet => (
      <AssetFilterItem
        key={facet}
        activeFacet={facet}
        onPress={() => navigation.navigate(ASSET_FILTER_TYPES_MAP[facet].route, {activeFacet: facet})}
      />
    ))}
  </ScrollView>
)

function AssetFilterItem({activeFacet, onPress}: {activeFacet: FilterFacet; onPress: () => void}) {
  const {colors} = useAppTheme()
  const {activeFilters} = useAssetFilters()
  const count = activeFilters.filter(({identifier}) => identifier === activeFacet).length
  return (
    <ListRow
      title={<Text variant="bodyLarge">{ASSET_FILTER_TYPES_MAP[activeFacet].title}</Text>}
      subtitle={
        count > 0 && (
          <Text variant="bodyMedium" numberOfLines={1} style={{color: colors.primary}}>
            {count} selected
          </Text>
        )
      }
      rightIcon={<ArrowRightSLineIcon fill={colors.onSurface} testID="arrow-right-s-line-icon" />}
      containerStyle={{minHeight: 56}}
      onPress={onPress}
      testID={`asset-filter-item-${activeFacet}`}
    />
  )
}
