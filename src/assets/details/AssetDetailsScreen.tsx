import {styled} from 'styled-components/native'

import {refusalOf} from '@/api/request/fetchAndValidate'
import {isRefusal} from '@/api/request/isRefusal'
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
  contentContainerStyle: {paddingBottom: 100}, // lets the last row come out from under the home button
  keyboardShouldPersistTaps: 'handled',
  // What comes and goes above with the live status must not move what is being read.
  maintainVisibleContentPosition: {minIndexForVisible: 0},
})`
  flex: 1;
`

const NOT_LOADED = 'The asset could not be loaded.'

/** One machine: where it is, what it is doing, and all else that is known of it. */
export function AssetDetailsScreen({navigation, route}: AssetScreenProps<'AssetDetails'>) {
  const {colors} = useAppTheme()
  const {name, asset, assetStatus, failure, hasStatusFailed, isRefreshing, refresh} = useAssetDetails(
    route.params.assetId,
  )

  const drawContent = () => {
    // What came with a work order is no leave to look at the machine.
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
