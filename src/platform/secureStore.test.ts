import {secureStore} from './secureStore'

const mockPhone = {
  entries: new Map<string, string>(),
  /** How many more changes succeed before the app is killed. */
  changesLeft: Infinity,
  change(apply: () => void) {
    if (this.changesLeft-- <= 0) throw new Error('killed')
    apply()
  },
}
const {entries} = mockPhone

jest.mock('expo-secure-store', () => ({
  getItemAsync: async (key: string) => mockPhone.entries.get(key) ?? null,
  setItemAsync: async (key: string, value: string) => {
    if (value.length > 2048) throw new Error('too long')
    mockPhone.change(() => mockPhone.entries.set(key, value))
  },
  deleteItemAsync: async (key: string) => mockPhone.change(() => mockPhone.entries.delete(key)),
}))

beforeEach(() => {
  entries.clear()
  mockPhone.changesLeft = Infinity
})

const LONG = 'old-'.repeat(1500)
const LONGER = 'néw🚜'.repeat(1000)

it.each([[''], ['short'], [LONG], [LONGER]])('stores, reads and removes text of any length', async value => {
  await secureStore.setItem('token', value)
  expect(await secureStore.getItem('token')).toBe(value)
  await secureStore.removeItem('token')
  expect(await secureStore.getItem('token')).toBeNull()
  expect(entries.size).toBe(0)
})

it('reads and replaces a value that an earlier version of the app has stored', async () => {
  entries.set('token', 'v1.M-old')
  expect(await secureStore.getItem('token')).toBe('v1.M-old')
  await secureStore.setItem('token', 'new')
  expect(await secureStore.getItem('token')).toBe('new')
})

it('keeps the old or the new value, never a mix, if the app is killed while saving', async () => {
  const seen = new Set<string | null>()
  for (let changes = 0, isDone = false; !isDone; changes++) {
    entries.clear()
    mockPhone.changesLeft = Infinity
    await secureStore.setItem('token', LONG)

    mockPhone.changesLeft = changes
    isDone = await secureStore.setItem('token', LONGER).then(
      () => true,
      () => false,
    )
    mockPhone.changesLeft = Infinity
    const value = await secureStore.getItem('token')
    expect([LONG, LONGER]).toContain(value)
    seen.add(value)

    await secureStore.removeItem('token')
    expect([...entries.keys()]).toEqual([])
  }
  expect(seen.size).toBe(2)
})

it('does not read a value while another one is being written', async () => {
  await secureStore.setItem('token', LONG)
  const writing = secureStore.setItem('token', LONGER)
  expect(await secureStore.getItem('token')).toBe(LONGER)
  await writing
})
