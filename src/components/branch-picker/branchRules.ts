import type {BranchRecord} from '@/api-types/people'

/** Moves the selected branches to the front. Apart from that, the order stays the same. */
export function sortBranchesSelectedBranchesFirst(branches: BranchRecord[], selectedIds: number[]) {
  const isSelected = ({branch_id}: BranchRecord) => selectedIds.includes(branch_id)
  return [...branches.filter(isSelected), ...branches.filter(branch => !isSelected(branch))]
}

/** Names a branch of another company by the company, and by place and state out of "Dallas, TX, main yard". */
export function formatThirdPartyBranchName({name, company}: BranchRecord) {
  const [place, state] = name.split(',')
  return [company?.name, state ? `${place}, ${state}` : name].filter(Boolean).join(' - ')
}

const contains = (text: string, query: string) => text.toLowerCase().includes(query.toLowerCase())

type Lists = {companyBranches?: BranchRecord[]; mspBranches?: BranchRecord[]}

/** The lists as the picker shows them: searched, with selected branches first, and no branch in both lists. */
export function offerBranches({companyBranches, mspBranches}: Lists, query: string, selectedIds: number[]) {
  const mspIds = new Set(mspBranches?.map(({branch_id}) => branch_id))
  const isFound = (branch: BranchRecord) => contains(branch.name, query)
  const isMspFound = (branch: BranchRecord) =>
    isFound(branch) || contains(formatThirdPartyBranchName(branch), query)
  const offered = (branches: BranchRecord[] | undefined) =>
    branches && sortBranchesSelectedBranchesFirst(branches, selectedIds)

  return {
    companyBranches: offered(
      companyBranches?.filter(({branch_id}) => !mspIds.has(branch_id)).filter(isFound),
    ),
    mspBranches: offered(mspBranches?.filter(isMspFound)),
  }
}

/** The records for these ids. Ids that are in neither list are left out, or get a record without a name. */
export function findBranches(
  {companyBranches = [], mspBranches = []}: Lists,
  ids: number[],
  keepsUnknown = false,
): BranchRecord[] {
  const byId = new Map([...companyBranches, ...mspBranches].map(branch => [branch.branch_id, branch]))
  return ids.flatMap(id => byId.get(id) ?? (keepsUnknown ? {branch_id: id, name: ''} : []))
}
