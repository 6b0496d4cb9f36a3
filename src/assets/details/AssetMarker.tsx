import type {AssetRecord} from '@/api-types/assets'
import {getAssetName, getHeadingFromAsset} from '@/assets/assetHelpers'
import {getStatusIconSvg} from '@/assets/statusIcon'
import {MapMarker} from '@/platform/map'
import type {LatLng} from '@/platform/map.types'

const GLYPH_SIZE = 24

/** A marker on a map that shows what the machine is doing. */
export function AssetMarker({asset, place}: {asset: Partial<AssetRecord>; place: LatLng}) {
  return (
    <MapMarker
      coordinate={place}
      accessibilityLabel={getAssetName(asset)}
      testID={`asset-marker-${asset.asset_id}`}
    >
      {getStatusIconSvg(asset, getHeadingFromAsset(asset), GLYPH_SIZE, GLYPH_SIZE)}
    </MapMarker>
  )
}
