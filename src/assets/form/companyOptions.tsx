import {useCompanyBranches} from '@/api/queries/branches'
import {useCompanyDotNumbers, useUnassignedTrackers} from '@/api/queries/company'
import {useUser} from '@/api/queries/useQueryFor'
import {useUserOrganizations} from '@/api/queries/user'
import {getTrackerName} from '@/assets/assetHelpers'

import type {AssetFormValues} from './assetForm'
import {OptionList} from './OptionList'

/** The options for an asset's branch, tracker, DOT number and groups. They come from the user's company. */

type Props<Value> = {chosen?: Value; onChoose: (value: Value) => void}

export const BranchOptions = ({chosen, onChoose}: Props<NonNullable<AssetFormValues['assetBranch']>>) => (
  <OptionList
    name="branches"
    query={useCompanyBranches()}
    keyOf={({branch_id}) => branch_id}
    labelOf={({name}) => name}
    chosenKeys={[chosen?.branch_id]}
    onPress={({branch_id, name}) => onChoose({branch_id, name})}
  />
)

type Tracker = NonNullable<AssetFormValues['assetTracker']>

export const TrackerOptions = ({chosen, onChoose}: Props<Tracker>) => (
  <OptionList
    name="unassigned trackers"
    query={useUnassignedTrackers()}
    keyOf={({tracker_id}) => tracker_id}
    labelOf={getTrackerName}
    chosenKeys={[chosen?.tracker_id]}
    onPress={({tracker_id, device_serial, tracker_type}) =>
      onChoose({tracker_id, device_serial, tracker_type})
    }
  />
)

export const DotNumberOptions = ({
  chosen,
  onChoose,
}: Props<NonNullable<AssetFormValues['assetDotNumber']>>) => (
  <OptionList
    name="DOT numbers"
    query={useCompanyDotNumbers(useUser().company_id)}
    keyOf={({dot_number_id}) => dot_number_id}
    labelOf={({dot_number}) => String(dot_number ?? '')}
    keyboardType="number-pad"
    chosenKeys={[chosen?.dot_number_id]}
    onPress={({dot_number_id, dot_number}) => onChoose({dot_number_id, dot_number})}
  />
)

/** Calls `onChoose` after each tap, so that the choice is kept when the picker is closed. */
export const GroupOptions = ({chosen = [], onChoose}: Props<NonNullable<AssetFormValues['assetGroup']>>) => (
  <OptionList
    name="groups"
    isMultiple
    query={useUserOrganizations()}
    keyOf={({organization_id}) => organization_id}
    labelOf={({name}) => name}
    chosenKeys={chosen.map(({organization_id}) => organization_id)}
    onPress={({organization_id, name}) => {
      const others = chosen.filter(group => group.organization_id !== organization_id)
      onChoose(others.length < chosen.length ? others : [...chosen, {organization_id, name}])
    }}
  />
)
