import {useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {useTrackerHealth} from '@/api/queries/assetStatuses'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getAssetRunningStatus, getLastGpsSyncTimestamp} from '@/assets/assetHelpers'
import {getAddress, getAddressFromAssetStatus, getGeofenceFromAssetStatus} from '@/assets/details/places'
import type {AssetDetailsNavigation} from '@/assets/details/routes'
import {DetailLineItem} from '@/components/DetailLineItem'
import {useAppSelector} from '@/store/hooks'
import {colors} from '@/ui-kit/colors'
import {useSurface} from '@/ui-kit/surface'
import {time} from '@/utils/dates'
import {openMap} from '@/utils/mapLinks'

import {Section} from './Section'

type Props = {
  /** The asset with its live status in `asset_status`. */
  asset: AssetRecord
  navigation: AssetDetailsNavigation
  distanceFromAssetInMiles?: number
}

type Reading = [label: string, value: number | null | undefined, unit?: string]

/** The values that the tracker measures. */
const readingsOf = (status: Partial<AssetStatusRecord>): Reading[] => [
  ['Speed', status.speed],
  ['Fuel Level', status.fuel_level],
  ['Battery', status.battery_voltage],
  ['Average MPG', Math.round(status.average_fuel_economy ?? 0)],
  ['Coolant Temp', status.coolant_temperature, ' °F'],
  ['Oil Pressure', status.engine_oil_pressure],
  ['Oil Temp', status.engine_oil_temperature],
  ['RPM', status.engine_rpm],
]

/**
 * Returns the readings that have a value. A reading that had a value earlier stays: otherwise the speed would disappear
 * at each red light, and the lines below it would jump under the user's finger.
 */
function useReadings(status: Partial<AssetStatusRecord>) {
  const [seen, setSeen] = useState<string[]>([])
  const readings = readingsOf(status)
  const appeared = readings.filter(([label, value]) => value && !seen.includes(label))
  if (appeared.length > 0) setSeen([...seen, ...appeared.map(([label]) => label)])
  return readings.filter(([label, value]) => value || seen.includes(label))
}

/** What the machine was doing at its last report. */
export function AssetStatus({asset, navigation, distanceFromAssetInMiles}: Props) {
  const {primaryBlue} = useSurface()
  const {asset_id: assetId, diagnostic_codes} = asset
  const status: Partial<AssetStatusRecord> = asset.asset_status ?? {}
  const geofences = useAppSelector(state => state.geofences.byGeofenceId)
  const {data: health} = useTrackerHealth({assetId})
  const readings = useReadings(status)

  const place = getGeofenceFromAssetStatus(status, Object.values(geofences)) || getAddress(status, asset)
  const address = getAddressFromAssetStatus(status)
  const openCodes = () => {
    AnalyticsEventCatalog.events.assetDetails.touchDiagnosticCodes({
      asset_id: assetId,
      distance_in_miles: distanceFromAssetInMiles,
    })
    navigation.navigate('DiagnosticCodes', {assetId})
  }

  return (
    <Section title="STATUS">
      {asset.asset_status &&
        getAssetRunningStatus(asset).map(({header, value}) => (
          <DetailLineItem key={header} label={header} value={value} />
        ))}
      <DetailLineItem
        label="Location"
        value={place}
        onPress={address ? () => void openMap({address}) : undefined}
        chevronStyle={{display: 'none'}}
        valueStyle={address ? {color: primaryBlue} : undefined}
      />
      <DetailLineItem label="Last GPS Sync" value={getLastGpsSyncTimestamp(health?.stale_gps)} />
      {readings.map(([label, value, unit = '']) => (
        <DetailLineItem key={label} label={label} value={value == null ? '--' : `${value}${unit}`} />
      ))}
      <DetailLineItem label="Unplugged" value={time(status.unplugged_timestamp)} />
      {diagnostic_codes && diagnostic_codes.length > 0 && (
        <DetailLineItem
          label="Diagnostic Codes"
          badge={{
            value: diagnostic_codes.length,
            containerStyle: {backgroundColor: colors.negative},
            textStyle: {color: colors.white},
          }}
          onPress={openCodes}
        />
      )}
    </Section>
  )
}
