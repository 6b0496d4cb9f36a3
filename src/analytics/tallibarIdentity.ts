import {CORVANE_COMPANY_ID, HALVAST_COMPANY_ID} from '@/config/constants'

/** The signed-in person as the analytics relay knows them. */
export type TallibarIdentity = {
  unique_identity: string
  user_id: number
  user_name: string
  first_name: string
  last_name: string
  email_address: string
  company_id: number
  company_name: string
  company_timezone: string
  user_timezone: string
  phone_number: string
  /** Whether somebody else is signed in as this user. */
  mimic_user: boolean
  cached: boolean
  /** Proves to the in-app messaging service that the user is who the app says. */
  user_hash: string
  user_created_at: string
}

type MaybeIdentity = Pick<TallibarIdentity, 'company_id'> | null | undefined

export type Tracer = {setUser(user: Record<string, unknown>): void}

export const setTracerUser = (tracer: Tracer, identity: TallibarIdentity) =>
  tracer.setUser({
    id: identity.unique_identity,
    email: identity.email_address,
    company_id: String(identity.company_id),
    company_name: identity.company_name,
    user_id: String(identity.user_id),
    user_name: identity.user_name,
  })

export const isCompany = (identity: MaybeIdentity, companyIds: number | number[]) =>
  Boolean(identity?.company_id) && [companyIds].flat().includes(identity!.company_id)

export const isCorvaneOr = (identity: MaybeIdentity, companyIds: number | number[] = []) =>
  isCompany(identity, [CORVANE_COMPANY_ID, ...[companyIds].flat()])

export const isHalvastOr = (identity: MaybeIdentity, companyIds: number | number[] = []) =>
  isCompany(identity, [HALVAST_COMPANY_ID, ...[companyIds].flat()])
