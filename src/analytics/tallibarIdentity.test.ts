import {FAKE_IDENTITIES, generateFakeIdentity} from './fakeIdentities'
import {isCompany, isCorvaneOr, isHalvastOr, setTracerUser} from './tallibarIdentity'

const of = (company_id: unknown) => ({company_id: company_id as number})

it.each([
  [isCorvaneOr(of(1854)), true],
  [isCorvaneOr(of('1854')), false],
  [isCorvaneOr(of(0), 0), false],
  [isCorvaneOr(undefined), false],
  [isCorvaneOr(of(7), 7), true],
  [isCorvaneOr(of(9), [7, 9]), true],
  [isHalvastOr(of(6302)), true],
  [isHalvastOr(of(1854)), false],
  [isCompany(of(0), 0), false],
  [isCompany(of(7), [7]), true],
])('recognizes companies by their id (case %#)', (actual, expected) => expect(actual).toBe(expected))

it('creates fake users that cannot be confused with real ones', () => {
  expect(FAKE_IDENTITIES.map(({mimic_user}) => mimic_user).filter(Boolean)).toHaveLength(4)
  const fake = generateFakeIdentity()
  expect(fake).toMatchObject({mimic_user: false, user_id: 0, company_id: 0})
  expect(fake.unique_identity).toBe(`${fake.first_name} ${fake.last_name} (0)`)
  expect(
    generateFakeIdentity({
      mimic_user: true,
      email_address: 'a@b.example',
      first_name: 'Ann',
      last_name: 'Lee',
    }),
  ).toMatchObject({unique_identity: 'a@b.example as Ann Lee (0)', user_name: 'Ann Lee'})
})

it('sends the ids of the user to the log service as text', () => {
  const setUser = jest.fn()
  setTracerUser({setUser}, generateFakeIdentity({company_id: 1854, user_id: 17}))
  expect(setUser).toHaveBeenCalledWith(expect.objectContaining({company_id: '1854', user_id: '17'}))
})
