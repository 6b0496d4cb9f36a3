import type {TallibarIdentity} from './tallibarIdentity'

type Person = Pick<TallibarIdentity, 'first_name' | 'last_name' | 'email_address' | 'user_id' | 'mimic_user'>

const namesOf = ({first_name, last_name, email_address, user_id, mimic_user}: Person) => {
  const user_name = `${first_name} ${last_name}`
  return {user_name, unique_identity: `${mimic_user ? `${email_address} as ` : ''}${user_name} (${user_id})`}
}

function person(
  mimic_user: boolean,
  first_name: string,
  last_name: string,
  company_name: string,
  timezone: string,
  phone_number: string,
  user_hash: string,
): TallibarIdentity {
  const email_address = `${first_name}.${last_name}@example.com`.toLowerCase()
  const identity = {mimic_user, first_name, last_name, email_address, user_id: 0}
  return {
    ...identity,
    ...namesOf(identity),
    company_id: 0,
    company_name,
    company_timezone: timezone,
    user_timezone: timezone,
    phone_number,
    cached: mimic_user,
    user_hash,
    user_created_at: '2024-05-15T09:30:00.000Z',
  }
}

// prettier-ignore
export const FAKE_IDENTITIES = [
  person(false, 'Nora', 'Whitfield', 'Whitfield Earthworks', 'America/Chicago', '+15555550100', '8b0e7153bf7c3706d85c524e44006655'),
  person(false, 'Marcus', 'Oyelaran', 'Harbor Lift Co', 'America/New_York', '+15555550101', '9a6656c90bd5482a90a29b9fa5ff5180'),
  person(false, 'Elena', 'Brandt', 'Brandt Tiefbau', 'Europe/Berlin', '+15555550102', 'bc0dbc0e15637ebb8e3b91d26ab4a829'),
  person(false, 'Tomasz', 'Wilk', 'Wilk Site Services', 'Europe/Warsaw', '+15555550103', 'a95249f512c17b8ed411fa644d35db41'),
  person(false, 'Aroha', 'Ngata', 'Southern Yard Hire', 'Pacific/Auckland', '+15555550104', 'd94e5efaf89fc43c5fa52f8b2b19b8f8'),
  person(false, 'Diego', 'Salcedo', 'Mesa Grading', 'America/Denver', '+15555550105', '9a50f8a8e9bb8bdb5eba456bf92d5d98'),
  person(true, 'Priya', 'Raman', 'Corvane', 'America/Chicago', '+15555550106', '065e5751f75143a5f61debc267b0bc8d'),
  person(true, 'Jonah', 'Feld', 'Corvane', 'America/Los_Angeles', '+15555550107', '3b1939a9b4ddbe45cf642b0c3a4acdd7'),
  person(true, 'Camille', 'Aubert', 'Corvane', 'America/Toronto', '+15555550108', 'f9fcc589f8d0a9f94f03e7914c0f87f1'),
  person(true, 'Samuel', 'Okafor', 'Corvane', 'America/New_York', '+15555550109', '7f8499ff30499a90ebb4108e360ddfcf'),
]

const pickAny = <Item>(items: Item[]) => items[Math.floor(Math.random() * items.length)]

/** Makes the identity of a person who doesn't exist, with the given fields. */
export function generateFakeIdentity(given: Partial<TallibarIdentity> = {}): Readonly<TallibarIdentity> {
  const {mimic_user = false} = given
  const row = pickAny(FAKE_IDENTITIES.filter(fake => fake.mimic_user === mimic_user))
  const identity = {
    mimic_user,
    first_name: given.first_name || row.first_name,
    last_name: given.last_name || row.last_name,
    email_address: given.email_address || row.email_address,
    user_id: given.user_id || row.user_id,
  }
  return Object.freeze({
    ...row,
    ...identity,
    ...namesOf(identity),
    user_created_at: new Date().toISOString(),
    ...given,
  })
}
