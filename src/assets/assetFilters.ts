import {isType as hasType, TYPES} from '@/api/rules/assetTypes'
import type {AssetRecord} from '@/api-types/assets'
import type {OrganizationRecord} from '@/api-types/people'

/**
 * Conditions for lists that are filtered on the device. No screen uses them, because the service filters the map and
 * its list: see `fleet/useAssetFilters`.
 */

type Asset = Partial<AssetRecord>
type AssetType = keyof typeof TYPES
type Flags<Name extends PropertyKey> = Partial<Record<Name, boolean>>

export const isType = (type: AssetType, typeId?: number | null) => typeId === TYPES[type]
export const isEquipment = (typeId?: number | null) => isType('equipment', typeId)
export const isVehicle = (typeId?: number | null) => isType('vehicle', typeId)
export const isTrailer = (typeId?: number | null) => isType('trailer', typeId)
export const isAttachment = (typeId?: number | null) => isType('attachment', typeId)
export const isBucket = (typeId?: number | null) => isType('bucket', typeId)
export const isSmallTool = (typeId?: number | null) => isType('smallTool', typeId)

/** Groups that no company has made: one for assets without a group, and one for assets without a tracker. */
export const SHARED_GROUPS_THAT_DONT_FIT_ANYWHERE_ELSE = {
  UNGROUPED: {organization_id: -1, name: 'ungrouped'},
  UNTRACKED: {organization_id: -2, name: 'untracked'},
}
const {UNGROUPED, UNTRACKED} = SHARED_GROUPS_THAT_DONT_FIT_ANYWHERE_ELSE

const TYPE_FLAGS = {
  equipment: asset => hasType('equipment', asset) && !asset.isTypeRental,
  vehicles: asset => hasType('vehicle', asset),
  trailers: asset => hasType('trailer', asset),
  buckets: asset => hasType('bucket', asset),
  attachments: asset => hasType('attachment', asset),
  smallTools: asset => hasType('smallTool', asset),
  rentals: asset => Boolean(asset.isTypeRental),
} satisfies Record<string, (asset: Asset) => boolean>

export const assetTypeFilter = (asset: Asset, flags: Flags<keyof typeof TYPE_FLAGS>) =>
  Object.entries(TYPE_FLAGS).some(([flag, passes]) => flags[flag as keyof typeof flags] && passes(asset))

export const assetBranchFilter = (asset: Asset, selected: Flags<number>) =>
  Boolean(selected[asset.inventory_branch_id ?? -1] || selected[asset.service_branch_id ?? -1])

export function assetGroupFilter({organizations_assets = [], tracker_id}: Asset, selected: Flags<number>) {
  if (!tracker_id && selected[UNTRACKED.organization_id]) return true
  const groups = organizations_assets.length > 0 ? organizations_assets : [UNGROUPED]
  return groups.some(({organization_id}) => selected[organization_id])
}

type IdList = {asset_ids?: number[]}
type ManagedAssets = {asset?: {asset_has_msp?: IdList; asset_has_tsp?: IdList}}

/** Assets that others service for the company (TSP), and that it services for others (MSP). */
export function managedAssetFilter(
  {asset_id}: Asset,
  {TSP, MSP}: Flags<'TSP' | 'MSP'>,
  {asset}: ManagedAssets,
) {
  const isIn = (list?: IdList) => Boolean(asset_id && list?.asset_ids?.includes(asset_id))
  const [isTsp, isMsp] = [isIn(asset?.asset_has_tsp), isIn(asset?.asset_has_msp)]
  return (TSP && MSP) || (!isTsp && !isMsp) || Boolean((TSP && isTsp) || (MSP && isMsp))
}

const searchedTexts = ({equipment, make, model, ...asset}: Asset) => [
  asset.custom_name,
  equipment?.custom_name,
  make?.name && model && `${make.name} ${model}`,
  make?.name,
  model,
  asset.driver_name,
  asset.serial_number,
  equipment?.serial_number,
  asset.description,
  equipment?.description,
  asset.vin,
]

export const searchQueryFilter = (asset: Asset, query?: string) =>
  !query || searchedTexts(asset).some(text => text?.toLowerCase().includes(query.toLowerCase()))

/** Ids of assets, by the name of their branch, group or type. */
type Facet = Record<string, IdList | undefined>
type Facets = {branch?: Facet; group?: Facet; asset_type?: Facet}

const TYPE_FACETS = {
  showAttachments: 'attachment',
  showBuckets: 'bucket',
  showEquipment: 'equipment',
  showPeople: 'person',
  showRentals: 'rental',
  showSmallTools: 'small tool',
  showTrailers: 'trailer',
  showVehicles: 'vehicle',
}

type FilterState = {
  activeBranches?: (number | string)[]
  activeGroups?: (number | string)[]
  typeFilters?: Flags<keyof typeof TYPE_FACETS>
}

/** Returns the assets of the active names. Names that the company doesn't know can't be chosen: they always count. */
function idsIn(facet: Facet = {}, idByName: Map<string, number>, active: (number | string)[] = []) {
  const isShown = (name: string) =>
    active.length === 0 || !idByName.has(name) || active.some(id => Number(id) === idByName.get(name))
  return new Set(Object.keys(facet).flatMap(name => (isShown(name) ? (facet[name]?.asset_ids ?? []) : [])))
}

function shuffle<Item>(items: Item[]) {
  for (let last = items.length - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1))
    ;[items[last], items[other]] = [items[other], items[last]]
  }
  return items
}

export function getFilteredAssetIds(
  facets: Facets,
  {activeBranches, activeGroups, typeFilters = {}}: FilterState,
  branches: {id: number; name: string}[],
  organizations: Pick<OrganizationRecord, 'organization_id' | 'name'>[],
  rentalIds: number[],
) {
  const branchIds = new Map(branches.map(({id, name}) => [name, id]))
  const groupIds = new Map(organizations.map(({organization_id, name}) => [name, organization_id]))
  const inGroups = idsIn(facets.group, groupIds, activeGroups)
  const ofTypes = new Set(
    Object.entries(TYPE_FACETS).flatMap(([flag, name]) =>
      typeFilters[flag as keyof typeof TYPE_FACETS] ? (facets.asset_type?.[name]?.asset_ids ?? []) : [],
    ),
  )
  const ids = [...idsIn(facets.branch, branchIds, activeBranches)].filter(
    id => inGroups.has(id) && ofTypes.has(id),
  )
  return shuffle(typeFilters.showRentals ? [...ids, ...rentalIds] : ids)
}
