import type {LatLng} from '@/platform/map.types'

import type {AssetResultHit, PagedAssetsAnswer} from './records'

/** An asset as the map and its list show it. */
export type MapAsset = ReturnType<typeof mapSingleAsset>

export const mapSingleAsset = ({
  id,
  customName,
  address,
  assetTypeName,
  statusIndicator,
  attributes,
  companyAssetRelationships,
  photo,
  makeModel,
  rentalStatus,
  mapVisualIndicator,
  location,
}: AssetResultHit) => ({
  id: String(id),
  title: customName || String(id),
  location: address ?? '',
  type: assetTypeName ?? 'unknown type',
  status: statusIndicator ?? undefined,
  attributes: attributes ?? [],
  companyAssetRelationships: companyAssetRelationships ?? [],
  /** A file name. */
  imageUrl: photo ?? '',
  makeModel: makeModel ?? '',
  rentalId: rentalStatus?.rentalId ?? undefined,
  mapVisualIndicator: mapVisualIndicator ?? undefined,
  coordinates: location ? ({latitude: location.lat, longitude: location.lon} satisfies LatLng) : undefined,
})

/** The assets of one page, in the order of the service. */
export const mapAssetResponse = (answer?: PagedAssetsAnswer | null) =>
  (answer?.assets?.hits?.items ?? []).flatMap(hit =>
    hit?.__typename === 'AssetResultHit' ? [mapSingleAsset(hit)] : [],
  )
