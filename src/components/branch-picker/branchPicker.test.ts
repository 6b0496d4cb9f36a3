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
])('names the outside branch %s', (name, title) => {
  expect(formatThirdPartyBranchName(branch(1, name))).toBe(title)
})

it('offers each branch once, what is selected first, and searches outside branches by company too', () => {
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
  ])('with several allowed: %s', (allowMultiple, taps, selected) => {
    const {result} = pick(allowMultiple)
    taps.forEach(option => act(() => result.current.handleSelect(option)))
    expect(ids(result.current.selectedOptions)).toEqual(selected)
  })

  it('takes up what was selected before when its list comes late, and keeps the taps made meanwhile', () => {
    const {result, rerender} = pick(true, [north])
    act(() => result.current.handleSelect({...north}))
    act(() => result.current.handleSelect(austin))
    rerender([north, waco])
    expect(ids(result.current.selectedOptions)).toEqual([9, 7])
  })
})
