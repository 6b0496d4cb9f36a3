import type {AssetRecord, TrackerRecord} from '@/api-types/assets'

const TYPES = ['Slap and Track', 'MCX101']

const tracker = (tracker_id: number): TrackerRecord => ({
  tracker_id,
  device_serial: `46${tracker_id}`,
  tracker_type: {name: TYPES[tracker_id % 2]},
})

export const trackerOn = ({tracker_id}: Pick<AssetRecord, 'tracker_id'>) =>
  tracker_id ? tracker(tracker_id) : null

/** Returns the trackers on the company's machines, and up to four trackers that are not assigned yet. */
export function trackersOf(companyId: number, assets: Iterable<AssetRecord>) {
  const assigned: TrackerRecord[] = []
  for (const asset of assets) {
    const {asset_id, custom_name, tracker_id} = asset
    if (asset.company_id === companyId && tracker_id)
      assigned.push({...tracker(tracker_id), asset: {asset_id, custom_name}})
  }
  const used = new Set(assigned.map(({tracker_id}) => tracker_id))
  const unassigned = [1, 2, 3, 4]
    .map(number => tracker(companyId * 100 + number))
    .filter(({tracker_id}) => !used.has(tracker_id))
  return {assigned, unassigned}
}
