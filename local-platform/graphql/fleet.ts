import {on} from 'node:events'

import type {AssetStatusRecord} from '@/api-types/assets'
import {ASSET_TYPE_ID} from '@/api-types/ids'

import {isAssetSeenBy} from '../access'
import type {Platform} from '../platform'
import type {Asset} from '../seed/assets'
import type {Data} from '../seed/seed'
import {tripsOn} from '../seed/trips'
import {fleetSchema} from './fleetSchema'
import type {GraphqlService} from './graphqlService'

type Machine = {asset: Asset; status: AssetStatusRecord}
type Filter = {identifier: string; value: string}

/** The possible activities of a machine, each with its badge. */
const BADGES = {
  DRIVING: {label: 'Driving', color: 'primary'},
  RUNNING: {label: 'Running', color: 'success'},
  IDLING: {label: 'Idling', color: 'warning'},
  IS_BEING_HAULED: {label: 'Being Hauled', color: 'accent'},
  OFF: {label: 'Off', color: 'neutral'},
  NO_TRACKER: {label: 'No Tracker', color: 'hollow'},
  UNKNOWN: {label: 'Unknown', color: 'danger'},
}

function doingOf({asset, status}: Machine): keyof typeof BADGES {
  if (!asset.tracker_id) return 'NO_TRACKER'
  if (status.out_of_lock_timestamp) return 'UNKNOWN'
  if (status.is_being_hauled) return 'IS_BEING_HAULED'
  if (!status.engine_active) return 'OFF'
  if (status.start_idle_timestamp) return 'IDLING'
  return status.speed ? 'DRIVING' : 'RUNNING'
}

const TYPE_NAMES = ['', 'Equipment', 'Vehicle', 'Trailer', 'Attachment', 'Bucket', 'Small Tool']

type FacetRule = {
  kind: 'HierarchicalMenuFacet' | 'RefinementSelectFacet'
  label: string
  valuesOf: (machine: Machine) => (number | string)[]
  nameOf: (value: string) => string | undefined
}
type Facets = Record<string, FacetRule>

const facetsFor = ({branches}: Data, companyId: number): Facets => ({
  BRANCHES: {
    kind: 'HierarchicalMenuFacet',
    label: 'Branches',
    valuesOf: ({asset}) => [asset.inventory_branch_id],
    // Branches of other companies get no name.
    nameOf(value) {
      const branch = branches.get(Number(value))
      return branch?.company_id === companyId ? branch.name : undefined
    },
  },
  ASSET_TYPE_ID: {
    kind: 'RefinementSelectFacet',
    label: 'Asset Type',
    valuesOf: ({asset}) => [asset.asset_type_id!],
    nameOf: value => ASSET_TYPE_ID[Number(value)],
  },
  GROUPS_ORGANIZATION_NAME: {
    kind: 'RefinementSelectFacet',
    label: 'Groups',
    valuesOf: ({asset}) =>
      asset.organizations_assets!.flatMap(({company_id, name}) => (company_id === companyId ? name! : [])),
    nameOf: value => value,
  },
  COMPUTED_STATUS: {
    kind: 'RefinementSelectFacet',
    label: 'Status',
    valuesOf: machine => [doingOf(machine)],
    nameOf: value => BADGES[value as keyof typeof BADGES]?.label,
  },
})

/** Returns the machines that match every facet of the filters. If a facet has several values, one must match. */
function filterBy(machines: Machine[], filters: Filter[], facets: Facets) {
  const chosen = Object.entries(facets).flatMap(([identifier, {valuesOf}]) => {
    const values = new Set(filters.filter(one => one.identifier === identifier).map(({value}) => value))
    return values.size > 0 ? [{values, valuesOf}] : []
  })
  return machines.filter(machine =>
    chosen.every(({values, valuesOf}) => valuesOf(machine).some(value => values.has(String(value)))),
  )
}

const searchedTexts = ({asset}: Machine) =>
  [
    asset.asset_id,
    asset.custom_name,
    asset.description,
    asset.serial_number,
    asset.vin,
    asset.driver_name,
  ].join('\n')

const matches = (machine: Machine, query: string) =>
  query === '' || searchedTexts(machine).toLowerCase().includes(query)

function attributesOf({asset, status}: Machine) {
  const told: Record<string, unknown> = {
    driver: asset.driver_name,
    fuel: status.fuel_level && `${status.fuel_level}%`,
    unplugged: status.unplugged,
    bleLowBattery: status.ble_low_battery,
    keypad: asset.keypad,
    camera: asset.camera_id,
    bluetoothNode: status.is_ble_node,
    diagnosticCodes: asset.diagnostic_codes?.length && `${asset.diagnostic_codes.length} codes`,
    brakeStatus: asset.asset_type_id === ASSET_TYPE_ID.trailer && String(asset.asset_id % 4),
  }
  return Object.entries(told).flatMap(([type, value]) =>
    value ? [{type, label: typeof value === 'string' ? value : null}] : [],
  )
}

function hitOf(machine: Machine, companyId: number) {
  const {asset, status} = machine
  const {street, city, state, location} = status
  const doing = doingOf(machine)
  return {
    __typename: 'AssetResultHit',
    id: asset.asset_id,
    customName: asset.custom_name,
    photo: asset.photo?.filename,
    address: location && [street, city, state?.abbreviation].filter(Boolean).join(', '),
    description: asset.description,
    companyAssetRelationships: [
      ...(asset.service_company_id === companyId ? ['MANAGING_SERVICE'] : []),
      ...(asset.company_id === companyId ? ['MANAGING_TELEMATICS'] : []),
      ...(asset.company_id !== companyId && asset.rental_id ? ['RENTING'] : []),
    ],
    makeModel: [asset.make?.name, asset.model].filter(Boolean).join(' '),
    assetTypeName: TYPE_NAMES[asset.asset_type_id!],
    attributes: attributesOf(machine),
    statusIndicator: BADGES[doing],
    location: location && {lat: location.latitude, lon: location.longitude},
    mapVisualIndicator: doing === 'NO_TRACKER' && location ? 'MANUAL_LOCATION' : doing,
    rentalStatus: asset.rental_id ? {assetId: asset.asset_id, rentalId: asset.rental_id} : null,
  }
}

const mapDataOf = (machines: Machine[]) =>
  machines
    .map(({asset, status: {direction, location}}) => {
      const place = [location?.longitude, location?.latitude].map(degrees => degrees?.toFixed(5) ?? '')
      return [asset.asset_id, asset.asset_type_id, direction ?? 0, ...place].join(',')
    })
    .join('\n')

function search(data: Data, companyId: number, fleet: Machine[], query: string, filters: Filter[]) {
  const facets = facetsFor(data, companyId)
  const named = fleet.filter(machine => matches(machine, query.trim().toLowerCase()))
  const found = filterBy(named, filters, facets)
  const total = found.length
  const isSelected = (identifier: string, value: string) =>
    filters.some(filter => filter.identifier === identifier && filter.value === value)

  /** Counts the machines for each value of a facet, as if this value were the only filter in the facet. */
  function countEntries(identifier: string, {valuesOf, nameOf}: FacetRule) {
    const counts = new Map(fleet.flatMap(valuesOf).map(value => [String(value), 0]))
    const others = filters.filter(filter => filter.identifier !== identifier)
    for (const value of filterBy(named, others, facets).flatMap(valuesOf))
      counts.set(String(value), counts.get(String(value))! + 1)
    return Array.from(counts, ([id, count]) => ({
      id,
      count,
      label: nameOf(id),
      isSelected: isSelected(identifier, id),
    }))
  }

  return {
    summary: {
      total,
      appliedFilters: filters.map(({identifier, value}) => ({
        __typename: 'ValueSelectedFilter',
        id: `${identifier}_${value}`,
        identifier,
        value,
        display: 'ListFacet',
        label: facets[identifier]?.nameOf(value),
      })),
    },
    hits({page, sortBy}: {page?: {from?: number; size?: number}; sortBy?: string}) {
      const {from = 0, size = 10} = page ?? {}
      return {
        items: found.slice(from, from + size).map(machine => hitOf(machine, companyId)),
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
    facet({identifier}: {identifier: string}) {
      if (identifier === 'MAP_DATA')
        return {__typename: 'MapDataFacet', identifier, label: 'Map', mapData: mapDataOf(found)}
      const rule = facets[identifier]
      const entries = rule ? countEntries(identifier, rule) : []
      // For example, a company without groups has no facet for groups.
      return entries.length > 0
        ? {__typename: rule.kind, identifier, label: rule.label, display: 'ListFacet', entries}
        : null
    },
  }
}

/** Yields each new tracker report with a position, for the assets that the company may see. */
async function* reports(platform: Platform, companyId: number) {
  for await (const [{topic, message}] of on(platform.topics, 'entry')) {
    const asset = platform.data.assets.get(message.asset_id)
    const isPlace = topic === 'asset-statuses' && message.location
    if (isPlace && asset && isAssetSeenBy(platform.data, companyId, asset)) yield message as AssetStatusRecord
  }
}

const placeOf = ({asset_id, location}: AssetStatusRecord) => ({
  assetId: asset_id,
  lat: location!.latitude,
  lng: location!.longitude,
})

/** The search over a company's fleet. */
export const fleet: GraphqlService = {
  path: '/fleet-graphql/',
  schema: fleetSchema,
  roots: (platform, {company_id}) => {
    const {data} = platform
    const find = (id: string) => {
      const asset = data.assets.get(Number(id))
      return asset && isAssetSeenBy(data, company_id, asset)
        ? {asset, status: data.statuses.get(asset.asset_id)!}
        : undefined
    }
    return {
      query: {
        asset({id}: {id: string}) {
          const machine = find(id)
          return machine && hitOf(machine, company_id)
        },
        assets({query, filters}: {query?: string; filters?: Filter[]}) {
          const machines = [...data.assets.values()]
            .filter(asset => isAssetSeenBy(data, company_id, asset))
            .map(asset => ({asset, status: data.statuses.get(asset.asset_id)!}))
          return search(data, company_id, machines, query ?? '', filters ?? [])
        },
      },
      subscription: {
        async *assetLocation() {
          for await (const status of reports(platform, company_id)) yield {assetLocation: placeOf(status)}
        },
        /** Yields the positions of an asset during the last minutes, and then each new one. */
        async *assetLiveView({assetId, minutes = 0}: {assetId: string; minutes?: number}) {
          const machine = find(assetId)
          if (!machine) return
          const began = Date.now() - minutes * 60_000
          const today = new Date().toISOString().slice(0, 10)
          const past = tripsOn(machine.asset, machine.status, today).flatMap(({events}) => events ?? [])
          const tell = (
            type: string,
            timestamp: string,
            {speed, direction, ...status}: AssetStatusRecord,
          ) => ({
            assetLiveView: {...placeOf(status), speed, direction, timestamp, type},
          })
          for (const event of past)
            if (Date.parse(event.report_timestamp) > began)
              yield tell('historic', event.report_timestamp, event)
          for await (const status of reports(platform, company_id))
            if (status.asset_id === machine.asset.asset_id)
              yield tell('live', new Date().toISOString(), status)
        },
      },
    }
  },
}
