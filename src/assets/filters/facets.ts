import {compareCharacterCodes, selectedFirst} from '@/components/modals/selectedFirst'

import type {Facet, FacetEntry, FacetIdentifier} from '../fleet/records'

export type FilterFacet = Exclude<FacetIdentifier, 'MAP_DATA'>

/** The filters of the fleet, in the order in which they are listed. */
export const ASSET_FILTER_TYPES_MAP = {
  BRANCHES: {
    title: 'Asset Locations',
    placeholder: 'Search Asset Locations',
    pickerTitle: 'Asset Locations',
    route: 'AssetFilterListPickerBranch',
  },
  ASSET_TYPE_ID: {
    title: 'Asset Type',
    placeholder: 'Search Asset Type',
    pickerTitle: 'Asset Types',
    route: 'AssetFilterListPickerAssetType',
  },
  GROUPS_ORGANIZATION_NAME: {
    title: 'Groups',
    placeholder: 'Search Asset Group',
    pickerTitle: 'Asset Groups',
    route: 'AssetFilterListPickerGroups',
  },
  COMPUTED_STATUS: {
    title: 'Status',
    placeholder: 'Search Status',
    pickerTitle: 'Asset Status',
    route: 'AssetFilterListPickerAssetStatus',
  },
} as const satisfies Record<FilterFacet, object>

export const FILTER_FACETS = Object.keys(ASSET_FILTER_TYPES_MAP) as FilterFacet[]

const STATUS_LABELS: Record<string, string | undefined> = {
  DRIVING: 'Driving',
  IDLING: 'Idling',
  IS_BEING_HAULED: 'Being Hauled',
  NO_TRACKER: 'No Tracker',
  OFF: 'Off',
  RUNNING: 'Running',
  UNKNOWN: 'Unknown',
}

/** "smallTool" becomes "Small tool". */
function toSentence(name: string) {
  const words = name
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replace(/([a-z])(\d)/gi, '$1 $2')
    .replace(/(\d)([a-z])/gi, '$1 $2')
    .replace(/[\s!-/:-@[-`{-~]+/g, ' ')
    .trim()
  return words.charAt(0).toUpperCase() + words.slice(1).toLowerCase()
}

/** Returns the text for one value of a filter. */
export function getItemLabel({id, label}: Pick<FacetEntry, 'id' | 'label'>, identifier: FilterFacet) {
  const name = label || id
  if (identifier === 'COMPUTED_STATUS') return STATUS_LABELS[id] ?? name
  return identifier === 'ASSET_TYPE_ID' ? toSentence(name) : name
}

/** Returns the values of a filter, or undefined if the service doesn't know the filter or it has no values. */
export const entriesOf = (facet?: Facet | null): FacetEntry[] | undefined =>
  facet?.__typename === 'HierarchicalMenuFacet' || facet?.__typename === 'RefinementSelectFacet'
    ? (facet.entries ?? [])
    : undefined

/** Returns the entries whose name contains the search text. Entries that were chosen before come first. */
export function listEntries(entries: FacetEntry[], search: string, chosenBefore: string[]) {
  const text = search.toLowerCase()
  return selectedFirst(
    entries.filter(({id, label}) => id && label && label.toLowerCase().includes(text)),
    ({id}) => chosenBefore.includes(id),
    (a, b) => compareCharacterCodes(a.label, b.label),
  )
}
