import {useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getTrackerName} from '@/assets/assetHelpers'
import {isHired} from '@/assets/details/isHired'
import {Share} from '@/assets/details/Share'
import {DetailLineItem} from '@/components/DetailLineItem'
import {formatDecimals} from '@/utils/LocaleSettings'
import {getDistanceName, localizeOdometer} from '@/utils/readings'
import {capitalizeFirstLetter} from '@/utils/texts'

import {EditTrackerModal} from './EditTrackerModal'
import {EditUsageModal} from './EditUsageModal'
import {Section} from './Section'

type Props = {asset: AssetRecord; assetStatus?: AssetStatusRecord; distanceFromAssetInMiles?: number}

const {touchEditOdometer, touchEditHours, touchSelectTracker} = AnalyticsEventCatalog.events.assetDetails

const EDITORS = {odometer: touchEditOdometer, hours: touchEditHours, tracker: touchSelectTracker}
type Editor = keyof typeof EDITORS

const getOdometer = (miles?: number | null) => ({
  label: capitalizeFirstLetter(`${getDistanceName()}s`),
  value: formatDecimals(localizeOdometer(miles) ?? 0),
})

/** The machine's details, for users who don't have the newer sections `AssetInfoV2` and `AssetAdditionalDetails`. */
export function AssetInfo({asset, assetStatus, distanceFromAssetInMiles}: Props) {
  const [openEditor, setOpenEditor] = useState<Editor>()
  const {asset_id} = asset
  const isOwn = !isHired(asset)

  const sendTouch = (editor: Editor) =>
    EDITORS[editor]({asset_id, distance_in_miles: distanceFromAssetInMiles})
  const open = (editor: Editor) => () => {
    sendTouch(editor)
    setOpenEditor(editor)
  }
  const close = () => {
    if (openEditor) sendTouch(openEditor)
    setOpenEditor(undefined)
  }

  return (
    <Section title="DETAILS">
      <SharedLine label="Type" value={asset.description} />
      <SharedLine label="Serial Number" value={asset.serial_number} />
      <SharedLine label="VIN" value={asset.vin} />
      <DetailLineItem label="Owned By" value={isOwn ? asset.company?.name : undefined} />
      <DetailLineItem {...getOdometer(assetStatus?.odometer)} onPress={open('odometer')} />
      {isOwn && Boolean(assetStatus?.hours) && (
        <DetailLineItem label="Hours" value={`${assetStatus?.hours} hrs`} onPress={open('hours')} />
      )}
      <DetailLineItem
        label="Tracker"
        value={getTrackerName(asset.tracker) || 'Not Assigned'}
        onPress={open('tracker')}
      />
      <SharedLine label="Asset ID" value={asset_id} />
      {(openEditor === 'hours' || openEditor === 'odometer') && (
        <EditUsageModal
          asset={asset}
          assetStatus={assetStatus}
          usagePropertyName={openEditor}
          cancelPress={close}
        />
      )}
      {openEditor === 'tracker' && <EditTrackerModal asset={asset} cancelPress={close} />}
    </Section>
  )
}

/** A line whose value can be shared by a long press. */
const SharedLine = ({label, value}: {label: string; value?: string | number | null}) =>
  value ? (
    <Share content={value} accessibilityLabel={`${label}: ${value}`}>
      <DetailLineItem label={label} value={value} />
    </Share>
  ) : null
