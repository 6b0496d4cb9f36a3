import {useState} from 'react'

import type {BranchRecord} from '@/api-types/people'
import {useCompanyBranches, useFetchAllBranches} from '@/assets/queries/branches'

import {findBranches, offerBranches} from './branchRules'
import {usePicker} from './usePicker'

type Options = {
  selectedBranchIDs?: number[]
  /** Offers the branches of outside maintenance companies too. */
  includeMSP?: boolean
  allowMultiple?: boolean
  initialQuery?: string
}

const keyOf = ({branch_id}: BranchRecord) => branch_id

/** The branches to choose from, a search in them, and the selection. */
export function useBranchPicker({
  selectedBranchIDs = [],
  includeMSP = false,
  allowMultiple,
  initialQuery = '',
}: Options) {
  const [searchQuery, setSearchQuery] = useState(initialQuery)
  const company = useCompanyBranches()
  const msp = useFetchAllBranches('list', {is_third_party_msp: true}, {enabled: includeMSP})

  const lists = {companyBranches: company.data, mspBranches: includeMSP ? msp.data : undefined}
  const initiallySelectedOptions = findBranches(lists, selectedBranchIDs)
  const picker = usePicker({
    initiallySelectedOptions,
    allowMultiple,
    keyOf,
  })
  const isLoading = company.isLoading || msp.isLoading
  const failed = [company, msp].filter(({isLoadingError}) => isLoadingError)

  return {
    ...offerBranches(lists, searchQuery, selectedBranchIDs),
    ...picker,
    isLoading,
    /** Some of the caller's branches are in a list that is still to come: to apply now would drop them. */
    isIncomplete: isLoading && initiallySelectedOptions.length < selectedBranchIDs.length,
    /** Asks again for what could not be loaded; absent when nothing has failed. */
    retry: failed.length > 0 ? () => failed.forEach(({refetch}) => void refetch()) : undefined,
    searchQuery,
    setSearchQuery,
  }
}
