import type {AssetPoint} from './assetPoints'
import type {AssetResultHit} from './records'

// Assets for tests.

export const examplePoint = (assetId: number, longitude = -97, latitude = 35): AssetPoint => ({
  type: 'Feature',
  id: assetId,
  geometry: {type: 'Point', coordinates: [longitude, latitude]},
  properties: {assetId},
})

/** Makes an asset as the search returns it. Fields that aren't given are null. */
export const exampleHit = (id: string, fields: Partial<AssetResultHit> = {}): AssetResultHit => ({
  __typename: 'AssetResultHit',
  id,
  customName: null,
  photo: null,
  address: null,
  description: null,
  companyAssetRelationships: null,
  makeModel: null,
  assetTypeName: null,
  attributes: null,
  statusIndicator: null,
  location: null,
  mapVisualIndicator: null,
  rentalStatus: null,
  ...fields,
})
