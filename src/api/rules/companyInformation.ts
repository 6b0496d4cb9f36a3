import type {CompanyRecord, LocationRecord} from '@/api-types/people'
import {KernelStorage} from '@/kernel/KernelStorage'

type Address = Partial<Pick<LocationRecord, 'street_1' | 'street_2' | 'city' | 'zip_code' | 'state'>>

const joined = (parts: unknown[], separator: string, endPad: string) => {
  const text = parts.filter(Boolean).join(separator)
  return text && text + endPad
}

/** Writes an address, or a part of it, in one line. `endPad` follows unless the text is empty. */
export const AddressFormatter = {
  getStreet: ({street_1, street_2}: Address, endPad = ' ') => joined([street_1, street_2], ' ', endPad),
  getState: ({state}: Address) => state?.abbreviation || false,
  getCityState: (address: Address, endPad = ' ') =>
    joined([address.city, AddressFormatter.getState(address)], ', ', endPad),
  getZip: ({zip_code}: Address, endPad = '') => joined([zip_code], '', endPad),
  toString(address?: Address | null) {
    const place = AddressFormatter.getCityState(address ?? {})
    return (
      AddressFormatter.getStreet(address ?? {}, place ? ', ' : ' ') +
      place +
      AddressFormatter.getZip(address ?? {})
    )
  },
}

const PATH = 'company.information'

/** Keeps the loaded company record while its user is signed in. */
export const CompanyInformationCache = {
  getInformation: () => KernelStorage.Session.get(PATH) as CompanyRecord | undefined,
  setInformation: (company: CompanyRecord) => KernelStorage.Session.set(PATH, company),
  getAddress: ({billing_location}: {billing_location?: Address | null}) =>
    AddressFormatter.toString(billing_location),
}
