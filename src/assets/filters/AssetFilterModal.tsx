import type {RefObject} from 'react'
import {Text, View} from 'react-native'
import {Button} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {Sheet, type SheetHandle} from '@/ui-kit/Sheet'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {useAssetFilters} from '../fleet/useAssetFilters'
import {AssetFilterStack} from './AssetFilterStack'

const {touchApplyFilters, touchClearFilters} = AnalyticsEventCatalog.events.map
const CONTENT = {minHeight: MIN_TOUCH_SIZE}

type Props = {
  /** `setModalVisible(true)` opens it. */
  bottomSheetModalRef: RefObject<SheetHandle | null>
  /** Called after the sheet has closed, no matter how. */
  onCloseFilterModal: () => void
  /** Whether the screen is still searching with the current filters. */
  loading: boolean
  /** How many assets the search has found. */
  totalAssetCount?: number
  /** Whether the search has failed, so that the number of assets is unknown. */
  hasFailed?: boolean
}

/** The sheet with the fleet's filters. Each choice changes the search of the surrounding `AssetSearchProvider`. */
export const AssetFilterModal = ({bottomSheetModalRef, onCloseFilterModal, ...props}: Props) => (
  <Sheet
    title="Filters"
    setRef={bottomSheetModalRef}
    height={0.9}
    hasCloseButton
    onClose={onCloseFilterModal}
  >
    <Filters {...props} close={() => bottomSheetModalRef.current?.setModalVisible(false)} />
  </Sheet>
)

type FiltersProps = Omit<Props, 'bottomSheetModalRef' | 'onCloseFilterModal'> & {close: () => void}

function Filters({loading, totalAssetCount = 0, hasFailed = false, close}: FiltersProps) {
  const {colors} = useAppTheme()
  const {activeFilters, query, selectedFilterCount, applyFilters, clearFilters} = useAssetFilters()

  const clear = () => {
    touchClearFilters()
    clearFilters()
  }
  const apply = () => {
    touchApplyFilters({
      number_of_selected_filters: activeFilters.length,
      filters: activeFilters.map(({identifier, value}) => `${identifier}:${value}|`).join(''),
    })
    applyFilters()
    close()
  }
  return (
    <>
      <AssetFilterStack count={selectedFilterCount} onClose={close} />
      <StyledViewFooter>
        <Button
          contentStyle={CONTENT}
          disabled={activeFilters.length === 0 && !query}
          onPress={clear}
          testID="clear-all-filters-button"
        >
          Clear All
        </Button>
        <View>
          <StyledButtonApply
            mode="contained"
            contentStyle={CONTENT}
            onPress={apply}
            accessibilityLabel={loading ? 'Show Results' : undefined}
            testID="apply-filters-button"
          >
            {!loading && (
              <Text testID="show-assets-button">
                {hasFailed ? 'Show Results' : `Show ${totalAssetCount.toLocaleString()} Results`}
              </Text>
            )}
          </StyledButtonApply>
          {loading && <CentredSpinner color={colors.onPrimary} testID="loading-indicator" />}
        </View>
      </StyledViewFooter>
    </>
  )
}

const StyledViewFooter = styled.View`
  flex-direction: row;
  justify-content: space-between;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.md}px ${({theme}) => theme.spacing.md}px 0;
`
const StyledButtonApply = styled(Button)`
  min-width: 200px;
`
