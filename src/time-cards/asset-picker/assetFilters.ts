import {compareTexts} from '@/utils/texts'

import {capitalizeAllWords} from '../texts'

/** The filters of the asset picker: the options, and which assets belong to them. */

type Assets = {asset_ids?: number[] | null} | null

/** The signed-in user's assets by type, by group and by branch, and the managed assets. */
export type FilteredAssets = {
  asset_type?: Record<string, Assets> | null
  group?: Record<string, Assets> | null
  branch?: Record<string, Assets> | null
  asset?: {asset_is_msp?: Assets; asset_is_tsp?: Assets} | null
}

export type Option = {key: string; label: string; assetIds: number[]}
export type FilterSection = {key: string; label: string; options: Option[]}

const idsOf = (assets?: Assets) => assets?.asset_ids ?? []

const optionsOf = (category?: Record<string, Assets> | null): Option[] =>
  Object.entries(category ?? {})
    .map(([name, assets]) => ({key: name, label: name, assetIds: idsOf(assets)}))
    .sort((a, b) => compareTexts(a.label.trim(), b.label.trim()))

const ALL_MANAGED = 'allManagedAssets'
const MANAGED = ['asset_is_msp', 'asset_is_tsp']

export const sectionsOf = ({asset_type, group, branch, asset}: FilteredAssets = {}): FilterSection[] => [
  {
    key: 'type',
    label: 'Asset Type',
    options: optionsOf(asset_type).map(option => ({...option, label: capitalizeAllWords(option.label)})),
  },
  {key: 'groups', label: 'Groups', options: optionsOf(group)},
  {key: 'branches', label: 'Branches', options: optionsOf(branch)},
  {
    key: 'managedAssets',
    label: 'Managed Assets',
    options: [
      {key: ALL_MANAGED, label: 'All Managed Assets', assetIds: []},
      {key: MANAGED[0], label: 'MSP', assetIds: idsOf(asset?.asset_is_msp)},
      {key: MANAGED[1], label: 'TSP', assetIds: idsOf(asset?.asset_is_tsp)},
    ],
  },
]

/** The chosen options, each as "section/option". */
export type Selection = string[]

export const nameOf = (section: string, option: string) => `${section}/${option}`

const inManaged = (option: string) => nameOf('managedAssets', option)

/** Switches an option on or off. "All Managed Assets" switches its two parts, too. */
export function toggle(chosen: Selection, section: string, option: string): Selection {
  const name = nameOf(section, option)
  const isOn = !chosen.includes(name)
  const moved = [name]
  if (name === inManaged(ALL_MANAGED)) moved.push(...MANAGED.map(inManaged))
  else if (!isOn && MANAGED.map(inManaged).includes(name)) moved.push(inManaged(ALL_MANAGED))
  const others = chosen.filter(one => !moved.includes(one))
  return isOn ? [...others, ...moved] : others
}

/** Returns the ids of all assets that belong to at least one chosen option. */
export const assetIdsOf = (sections: FilterSection[], chosen: Selection) => [
  ...new Set(
    sections.flatMap(({key, options}) =>
      options.flatMap(option => (chosen.includes(nameOf(key, option.key)) ? option.assetIds : [])),
    ),
  ),
]

const countOf = (chosen: Selection) => chosen.filter(name => name !== inManaged(ALL_MANAGED)).length

export function applyLabel(chosen: Selection, applied: Selection) {
  const count = Math.abs(countOf(chosen) - countOf(applied))
  return count === 0 ? 'Apply filters' : `Apply ${count} filter${count > 1 ? 's' : ''}`
}
