import {RENTAL_STATUS} from '@/api/rules/rentalStatus'
import type {KeypadOwner} from '@/api/thunks/keypads'
import type {AssetRecord, CompanyKeypadCode, KeypadCodeAssignment} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'
import {KEYPAD_CODE_STATUS_IDS} from '@/store/keypadCodes'
import type {Table} from '@/store/tables'
import {getFullName} from '@/utils/getFullName'

/** A code of the company, or a code that is on a keypad. */
export type NamedCode = Pick<
  CompanyKeypadCode,
  'keypad_code' | 'name' | 'user' | 'user_id' | 'is_local_code'
> &
  Partial<Pick<KeypadCodeAssignment, 'keypad_code_assignment_status_id'>>

export const getKeypadCodeName = ({name, user, is_local_code}: NamedCode) =>
  name || getFullName(user) || (is_local_code ? 'Local Code' : 'Unnamed Code')

/** Returns a code with the name that the company gives it now. The digits stay those on the keypad. */
export const withCompanyCode = <Code extends NamedCode>(
  code: Code,
  companyCodes: Table<CompanyKeypadCode>,
): Code => {
  const {keypad_code} = code
  const {keypad_code_id: _, ...current} = companyCodes[keypad_code.keypad_code_id] ?? {}
  return {...code, ...current, keypad_code}
}

const byText = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)

/** Sorts codes by status, and then by name. */
export const sortKeypadCodes = <Code extends NamedCode>(codes: Code[]) =>
  [...codes].sort(
    (a, b) =>
      (a.keypad_code_assignment_status_id ?? 0) - (b.keypad_code_assignment_status_id ?? 0) ||
      byText(getKeypadCodeName(a), getKeypadCodeName(b)),
  )

const {installed, pending} = KEYPAD_CODE_STATUS_IDS

const withStatus = (assignments: KeypadCodeAssignment[], statuses: number[]) =>
  assignments.filter(({keypad_code_assignment_status_id: status}) => statuses.includes(status))

/** Splits codes into those on the keypad, those that are being added or removed, and those that could be added. */
export function splitKeypadCodes(
  assignments: KeypadCodeAssignment[],
  companyCodes: Table<CompanyKeypadCode>,
) {
  const inUse = withStatus(assignments, [...installed, ...pending])
  const taken = new Set(inUse.map(({keypad_code}) => keypad_code.keypad_code_id))
  return {
    pending: withStatus(inUse, pending),
    installed: withStatus(inUse, installed),
    available: Object.values(companyCodes).filter(({keypad_code_id}) => !taken.has(keypad_code_id)),
  }
}

/** Tells whose codes open the machine: those of its rental, or its own if it has no rental or the rental has ended. */
export function getKeypadOwner(
  assetId: number,
  asset: Pick<AssetRecord, 'rental_id'> | undefined,
  rentals: Table<Pick<Rental, 'rental_status_id'>>,
): KeypadOwner {
  const rentalId = asset?.rental_id
  const hasEnded = rentals[rentalId ?? '']?.rental_status_id > RENTAL_STATUS.OFF_RENT
  return rentalId && !hasEnded ? {kind: 'rental', id: rentalId} : {kind: 'asset', id: assetId}
}
