import {useAssetPurchaseHistory} from '@/api/queries/purchaseHistory'
import {useUserOrganizations} from '@/api/queries/user'
import {isType} from '@/api/rules/assetTypes'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getHumanizedAssetType, getTrackerName} from '@/assets/assetHelpers'
import {isHired} from '@/assets/details/isHired'
import type {AssetDetailsNavigation} from '@/assets/details/routes'
import {useAuth} from '@/identity/useAuth'
import {formatDayMonthYear} from '@/utils/dates'
import {formatCurrency} from '@/utils/money'
import {localizeOdometer} from '@/utils/readings'

import {AssetDetailLineItem} from './AssetDetailLineItem'
import {Section} from './Section'

type Props = {asset: AssetRecord; assetStatus?: AssetStatusRecord; navigation: AssetDetailsNavigation}

const toPrice = (amount: unknown) => (typeof amount === 'number' ? formatCurrency(amount) : undefined)

/** What the user's company has recorded about the machine, such as its name, branch and price. */
export function AssetAdditionalDetails({asset, assetStatus, navigation}: Props) {
  const {asset_id: assetId} = asset
  const seesPrices = Boolean(useAuth().user?.can_read_asset_financial_records)
  const {data: purchase} = useAssetPurchaseHistory({assetId}, {enabled: seesPrices})
  const {data: organizations} = useUserOrganizations()

  const groupIds = asset.organizations_assets?.map(({organization_id}) => organization_id)
  const groups = organizations?.filter(({organization_id}) => groupIds?.includes(organization_id))
  const isVehicle = isType('vehicle', asset)

  return (
    <Section
      title="ADDITIONAL DETAILS"
      onEdit={() => navigation.navigate('EditAdditionalDetails', {assetId})}
    >
      <AssetDetailLineItem title="Asset ID" description={assetId} shareID="asset-id-share" />
      {!isVehicle && (
        <AssetDetailLineItem title="Asset Type" description={getHumanizedAssetType(asset.asset_type_id)} />
      )}
      <AssetDetailLineItem title="Owned By" description={isHired(asset) ? null : asset.company?.name} />
      <AssetDetailLineItem
        title="Asset Name"
        description={asset.custom_name}
        shareID="asset-custom-name-share"
      />
      <AssetDetailLineItem title="Branch" description={asset.inventory_branch?.name} />
      <AssetDetailLineItem title="What are you listing?" description={asset.name} />
      <AssetDetailLineItem
        title="Configuration/Options"
        description={asset.description}
        shareID="asset-description-share"
      />
      <AssetDetailLineItem title="Year" description={asset.year} />
      {seesPrices && (
        <>
          <AssetDetailLineItem
            title="Purchase Date"
            description={formatDayMonthYear(purchase?.invoice_purchase_date, null)}
          />
          <AssetDetailLineItem
            title="Purchase Price"
            description={toPrice(purchase?.purchase_price || purchase?.oec)}
          />
        </>
      )}
      <AssetDetailLineItem title="Hours" description={assetStatus?.hours} />
      {isVehicle && (
        <>
          <AssetDetailLineItem title="VIN" description={asset.vin} shareID="asset-vin-share" />
          <AssetDetailLineItem title="Odometer" description={localizeOdometer(assetStatus?.odometer)} />
          <AssetDetailLineItem title="DOT Number" description={asset.dot_number?.dot_number} />
          <AssetDetailLineItem title="Driver Name" description={asset.driver_name} />
        </>
      )}
      <AssetDetailLineItem title="Tracker" description={getTrackerName(asset.tracker)} />
      {!isVehicle && (
        <>
          <AssetDetailLineItem
            title="Serial Number"
            description={asset.serial_number}
            shareID="asset-serial-number-share"
          />
          <AssetDetailLineItem title="Price per hour" description={toPrice(asset.price_per_hour)} />
        </>
      )}
      <AssetDetailLineItem
        title="Placed in Service Date"
        description={formatDayMonthYear(asset.placed_in_service, null)}
      />
      <AssetDetailLineItem title="Groups" description={groups?.map(({name}) => name).join(', ')} />
    </Section>
  )
}
