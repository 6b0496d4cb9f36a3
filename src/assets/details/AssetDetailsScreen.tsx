import {styled} from 'styled-components/native'

import {isRefusal, refusalOf} from '@/api/request/ApiError'
import {Notice} from '@/components/Notice'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'
import {RefreshControl} from '@/platform/RefreshControl'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {AssetDetails} from './AssetDetails'
import {AssetDetailsSkeleton} from './AssetDetailsSkeleton'
import type {AssetScreenProps} from './routes'
import {useAssetDetails} from './useAssetDetails'

const StyledScrollView = styled.ScrollView.attrs({
  contentContainerStyle: {paddingBottom: 100}, // so that the home button doesn't cover the last row
  keyboardShouldPersistTaps: 'handled',
  // Lines above may come and go with the live status. They must not move the lines that the user is reading.
  maintainVisibleContentPosition: {minIndexForVisible: 0},
})`
  flex: 1;
`

const NOT_LOADED = 'The asset could not be loaded.'

/** The screen of one machine: where it is, what it is doing, and all its details. */
export function AssetDetailsScreen({navigation, route}: AssetScreenProps<'AssetDetails'>) {
  const {colors} = useAppTheme()
  const {name, asset, assetStatus, failure, hasStatusFailed, isRefreshing, refresh} = useAssetDetails(
    route.params.assetId,
  )

  const drawContent = () => {
    // The store may know the asset from a work order. That doesn't mean that the user may see its details.
    if (isRefusal(failure)) return <Notice text={refusalOf(failure) ?? NOT_LOADED} />
    if (asset) {
      return (
        <>
          {failure && <Notice text="The asset could not be refreshed." />}
          <AssetDetails
            navigation={navigation}
            asset={asset}
            assetStatus={assetStatus}
            hasStatusFailed={hasStatusFailed}
            reload={() => void refresh()}
          />
        </>
      )
    }
    return failure ? <TryAgain text={NOT_LOADED} onPress={() => void refresh()} /> : <AssetDetailsSkeleton />
  }
  return (
    <>
      <ScreenHeader title={`Asset ${name}`} navigation={navigation} />
      <StyledScrollView
        refreshControl={
          <RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh()} color={colors.primary} />
        }
      >
        {drawContent()}
      </StyledScrollView>
    </>
  )
}
