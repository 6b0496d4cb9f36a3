import {useState} from 'react'

import {useCompanyBranches, useFetchAllBranches} from '@/api/queries/branches'
import type {BranchRecord} from '@/api-types/people'

import {findBranches, offerBranches} from './branchRules'
import {usePicker} from './usePicker'

type Options = {
  selectedBranchIDs?: number[]
  /** Also offers the branches of outside maintenance companies. */
  includeMSP?: boolean
  allowMultiple?: boolean
  initialQuery?: string
}

const keyOf = ({branch_id}: BranchRecord) => branch_id

/** Returns the branches to choose from, the search text and the selection. */
export function useBranchPicker({
  selectedBranchIDs = [],
  includeMSP = false,
  allowMultiple = false,
  initialQuery = '',
}: Options) {
  const [searchQuery, setSearchQuery] = useState(initialQuery)
  const company = useCompanyBranches()
  const msp = useFetchAllBranches('list', {is_third_party_msp: true}, {enabled: includeMSP})

  const lists = {companyBranches: company.data, mspBranches: includeMSP ? msp.data : undefined}
  // A user who adds a branch wants to keep the selected ones. So they are kept by their ids while a list is missing.
  const isMissingList = !company.data || (includeMSP && !msp.data)
  const picker = usePicker({
    initiallySelectedOptions: findBranches(lists, selectedBranchIDs, allowMultiple && isMissingList),
    allowMultiple,
    keyOf,
  })
  const failed = [company, msp].filter(({isLoadingError}) => isLoadingError)

  return {
    ...offerBranches(lists, searchQuery, selectedBranchIDs),
    ...picker,
    isLoading: company.isLoading || msp.isLoading,
    /** Loads the lists that have failed again. Undefined if nothing has failed. */
    retry: failed.length > 0 ? () => failed.forEach(({refetch}) => void refetch()) : undefined,
    searchQuery,
    setSearchQuery,
  }
}
