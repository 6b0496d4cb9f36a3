import {on} from 'node:events'

import {buildSchema} from 'graphql'

import type {Platform} from '../platform'
import type {Asset} from '../seed/assets'
import type {GraphqlService} from './graphqlService'

const schema = buildSchema(`
  type Query {
    assets(query: String): AssetSearch!
    asset(id: ID!): AssetResultHit
  }
  type Subscription {
    assetLocation: AssetLocation
  }

  type AssetSearch {
    summary: Summary!
    hits(page: SKPageInput, sortBy: String): Hits!
  }
  type Summary { total: Int! }
  type Hits { items: [AssetResultHit!]!, page: Page!, sortedBy: String }
  type Page { total: Int!, totalPages: Int!, pageNumber: Int!, from: Int!, size: Int! }
  input SKPageInput { from: Int, size: Int }

  type AssetResultHit {
    id: ID!
    customName: String
    photo: String
    address: String
    description: String
    companyAssetRelationships: [CompanyAssetRelationship!]!
    makeModel: String
    assetTypeName: String
    attributes: [Attribute!]!
    statusIndicator: StatusIndicator
    location: Location
    mapVisualIndicator: MapAssetVisualIndicator
    rentalStatus: RentalStatus
  }
  type Attribute { label: String, type: String }
  type StatusIndicator { color: String, label: String }
  type Location { lat: Float, lon: Float }
  type RentalStatus { assetId: ID, rentalId: ID }
  type AssetLocation { assetId: ID, lat: Float, lng: Float }

  enum CompanyAssetRelationship { MANAGING_SERVICE MANAGING_TELEMATICS RENTING }
  enum MapAssetVisualIndicator {
    DRIVING IDLING IS_BEING_HAULED MANUAL_LOCATION NO_TRACKER OFF RUNNING UNKNOWN
  }
`)

const TYPE_NAMES = ['', 'Equipment', 'Vehicle', 'Trailer', 'Attachment', 'Bucket', 'Small Tool']

const INDICATOR_COLORS: Record<string, string> = {
  'Ready To Rent': 'success',
  'On Rent': 'primary',
  'Soft Down': 'warning',
  'Hard Down': 'danger',
}

function indicatorOf({data}: Platform, {asset_id, tracker_id}: Asset) {
  const {is_being_hauled, start_idle_timestamp, engine_active, speed} = data.statuses.get(asset_id)!
  if (!tracker_id) return 'NO_TRACKER'
  if (is_being_hauled) return 'IS_BEING_HAULED'
  if (!engine_active) return 'OFF'
  if (start_idle_timestamp) return 'IDLING'
  return speed ? 'DRIVING' : 'RUNNING'
}

function hitOf(platform: Platform, companyId: number, asset: Asset) {
  const status = platform.data.statuses.get(asset.asset_id)!
  const {street, city, state, location, asset_inventory_status} = status
  return {
    id: asset.asset_id,
    customName: asset.custom_name,
    photo: asset.photo && `${platform.url}/uploads/small/${asset.photo.filename}`,
    address: [street, city, state?.abbreviation].filter(Boolean).join(', '),
    description: asset.description,
    companyAssetRelationships: [
      ...(asset.service_company_id === companyId ? ['MANAGING_SERVICE'] : []),
      ...(asset.company_id === companyId ? ['MANAGING_TELEMATICS'] : ['RENTING']),
    ],
    makeModel: `${asset.make!.name} ${asset.model}`,
    assetTypeName: TYPE_NAMES[asset.asset_type_id!],
    attributes: [],
    statusIndicator: {
      color: INDICATOR_COLORS[asset_inventory_status!] ?? 'hollow',
      label: asset_inventory_status,
    },
    location: location && {lat: location.latitude, lon: location.longitude},
    mapVisualIndicator: indicatorOf(platform, asset),
    rentalStatus: asset.rental_id ? {assetId: asset.asset_id, rentalId: asset.rental_id} : null,
  }
}

/** The search over a company's fleet. */
export const fleet: GraphqlService = {
  path: '/fleet-graphql/',
  schema,
  roots: (platform, {company_id}) => {
    const assets = [...platform.data.assets.values()].filter(asset =>
      [asset.company_id, asset.service_company_id].includes(company_id),
    )
    return {
      query: {
        asset({id}: {id: string}) {
          const asset = assets.find(({asset_id}) => String(asset_id) === id)
          return asset && hitOf(platform, company_id, asset)
        },
        assets({query = ''}: {query?: string}) {
          const found = assets.filter(({asset_id, custom_name, description}) =>
            `${asset_id} ${custom_name} ${description}`.toLowerCase().includes(query.toLowerCase()),
          )
          const total = found.length
          return {
            summary: {total},
            hits: ({page = {}, sortBy}: {page?: {from?: number; size?: number}; sortBy?: string}) => {
              const {from = 0, size = 10} = page
              return {
                items: found.slice(from, from + size).map(asset => hitOf(platform, company_id, asset)),
                page: {
                  total,
                  totalPages: Math.ceil(total / size),
                  pageNumber: Math.floor(from / size) + 1,
                  from,
                  size,
                },
                sortedBy: sortBy,
              }
            },
          }
        },
      },
      subscription: {
        async *assetLocation() {
          for await (const [{topic, message}] of on(platform.topics, 'entry')) {
            if (topic !== 'asset-statuses') continue
            const {latitude: lat, longitude: lng} = message.location
            yield {assetLocation: {assetId: message.asset_id, lat, lng}}
          }
        },
      },
    }
  },
}
