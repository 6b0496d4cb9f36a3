import {act, renderHook} from '@testing-library/react-native'

import type {BranchRecord} from '@/api-types/people'

import {findBranches, formatThirdPartyBranchName, offerBranches} from './branchRules'
import {usePicker} from './usePicker'

const branch = (branch_id: number, name: string, company = 'Acme'): BranchRecord => ({
  branch_id,
  name,
  company: {company_id: 1, name: company},
})
const north = branch(3, 'North Yard')
const dallas = branch(5, 'Dallas, TX')
const austin = branch(7, 'Austin')
const waco = branch(9, 'Waco', 'Northern Service')
const ids = (branches?: BranchRecord[]) => branches?.map(({branch_id}) => branch_id)

it.each([
  ['North Yard', 'Acme - North Yard'],
  ['A,B,C', 'Acme - A, B'],
  ['Dallas, TX', 'Acme - Dallas,  TX'],
])('shows the branch "%s" of another company as "%s"', (name, title) => {
  expect(formatThirdPartyBranchName(branch(1, name))).toBe(title)
})

it('lists each branch once, selected ones first, and finds branches of other companies by company name', () => {
  const lists = {companyBranches: [austin, dallas, north], mspBranches: [dallas, waco]}
  const offered = (query: string, selected: number[]) => {
    const {companyBranches, mspBranches} = offerBranches(lists, query, selected)
    return [ids(companyBranches), ids(mspBranches)]
  }
  expect(offered('', [9, 3])).toEqual([
    [3, 7],
    [9, 5],
  ])
  expect(offered('nor', [])).toEqual([[3], [9]])
  expect(ids(findBranches(lists, [5, 404, 7]))).toEqual([5, 7])
  expect(ids(findBranches(lists, [5, 404, 7], true))).toEqual([5, 404, 7])
})

describe('usePicker', () => {
  const pick = (allowMultiple: boolean, initiallySelectedOptions: BranchRecord[] = []) =>
    renderHook(
      (initial: BranchRecord[]) => {
        const keyOf = ({branch_id}: BranchRecord) => branch_id
        return usePicker({initiallySelectedOptions: initial, allowMultiple, keyOf})
      },
      {initialProps: initiallySelectedOptions},
    )

  it.each([
    [true, [dallas, austin, dallas], [7]],
    [false, [dallas, austin], [7]],
    [false, [dallas, dallas], [5]],
  ])('selects or unselects tapped branches, several allowed: %s', (allowMultiple, taps, selected) => {
    const {result} = pick(allowMultiple)
    taps.forEach(option => act(() => result.current.handleSelect(option)))
    expect(ids(result.current.selectedOptions)).toEqual(selected)
  })

  it('adds an earlier selection that loads late, and keeps the taps made meanwhile', () => {
    const {result, rerender} = pick(true, [north])
    act(() => result.current.handleSelect({...north}))
    act(() => result.current.handleSelect(austin))
    rerender([north, waco])
    expect(ids(result.current.selectedOptions)).toEqual([9, 7])
  })
})
