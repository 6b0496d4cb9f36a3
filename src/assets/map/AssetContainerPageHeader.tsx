import {View} from 'react-native'

import {useAssetFilters} from '@/assets/fleet/useAssetFilters'
import {
  PaperHeader,
  PaperHeaderBackIcon,
  PaperHeaderButton,
  PaperHeaderCenter,
  PaperHeaderSearchbar,
  StyledBadge,
  StyledEqualizerLineIcon,
} from '@/assets/PaperHeader'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

type Props = {
  goBack: () => void
  onOpenFilters: () => void
  onSearchPressIn: () => void
  onChangeSearch?: (text: string) => void
}

export function AssetContainerPageHeader({goBack, onOpenFilters, onSearchPressIn, onChangeSearch}: Props) {
  const {colors, fonts} = useAppTheme()
  const {query, selectedFilterCount, handleSearchChange} = useAssetFilters()

  const search = (text: string) => {
    handleSearchChange(text)
    onChangeSearch?.(text)
  }
  return (
    <PaperHeader style={{backgroundColor: colors.surface}}>
      <PaperHeaderButton width={15} onPress={goBack} accessibilityLabel="Back" testID="back-button">
        <PaperHeaderBackIcon />
      </PaperHeaderButton>
      <PaperHeaderCenter>
        <PaperHeaderSearchbar
          value={query}
          onChangeText={search}
          onPressIn={onSearchPressIn}
          onPointerDown={onSearchPressIn} // for browsers, which don't support onPressIn here
          placeholder="Search assets"
          placeholderTextColor={colors.outline}
          inputStyle={fonts.bodyMedium}
          elevation={0}
          allowFontScaling
          testID="search-bar"
        />
      </PaperHeaderCenter>
      <PaperHeaderButton
        width={15}
        onPress={onOpenFilters}
        accessibilityLabel={selectedFilterCount > 0 ? `Filters, ${selectedFilterCount} selected` : 'Filters'}
        testID="filter-button"
      >
        <View style={{alignSelf: 'center'}}>
          <StyledEqualizerLineIcon />
          {selectedFilterCount > 0 && (
            <StyledBadge size={18} testID="asset-filter-count-badge">
              {selectedFilterCount}
            </StyledBadge>
          )}
        </View>
      </PaperHeaderButton>
    </PaperHeader>
  )
}
