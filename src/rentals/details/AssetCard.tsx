import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {Rental} from '@/api-types/rentals'
import {AssetLinkConnected} from '@/assets/details/AssetLink'
import type {Navigation} from '@/components/canOpen'
import {ListRow} from '@/components/ListRow'
import {Card} from '@/ui-kit/Card'
import {useSurface} from '@/ui-kit/surface'

import {isMissingFinalInspection, isMissingInitialInspection} from '../rentalRules'

const {touchImagePreview, touchAsset} = AnalyticsEventCatalog.events.rentals

type Props = {
  rental: Rental
  navigation: Navigation
  /** Missing if there are no codes to see. */
  openKeypadCodes?: () => void
  openInspections: () => void
}

/** The card with the rented machine, its keypad codes and its condition inspections. */
export function AssetCard({rental, navigation, openKeypadCodes, openInspections}: Props) {
  const {negative, primaryBlue} = useSurface()
  const {rental_id, equipment} = rental
  const isMissingInspections = isMissingInitialInspection(rental) || isMissingFinalInspection(rental)
  return (
    <Card isInColumn>
      <Card.Header
        title="Asset"
        rightActionText={openKeypadCodes && 'View Keypad Codes'}
        rightActionOnPress={openKeypadCodes}
      />
      {equipment ? (
        <>
          <AssetLinkConnected
            asset={equipment}
            navigation={navigation}
            fetchSilently
            showPhotoPreviewIfPressed
            imagePreviewOnPress={() => touchImagePreview({rental_id})}
            assetOnPress={asset_id => touchAsset({rental_id, asset_id})}
            containerStyle={{borderTopWidth: 0}} // the card's header has a line of its own
          />
          <ListRow
            title={`${isMissingInspections ? 'Perform' : 'View'} Condition Inspections`}
            titleStyle={{color: primaryBlue}}
            leftIcon={
              isMissingInspections
                ? {name: 'exclamation-circle', type: 'light', size: 20, color: negative}
                : undefined
            }
            onPress={openInspections}
            hideBottomBorder
          />
        </>
      ) : (
        <Card.LineItem label="No asset assigned" hideBottomBorder />
      )}
    </Card>
  )
}
