import {createData} from './seed'

afterEach(() => jest.useRealTimers())

it.each([
  ['on a Friday evening in the company’s time zone', '2027-01-09T02:00Z'],
  ['on a Saturday morning', '2027-01-09T16:00Z'],
  ['shortly after midnight UTC', '2027-01-12T00:05Z'],
])('creates no future and no overlapping time entries %s', (_, now) => {
  jest.useFakeTimers({now: new Date(now)})
  const {entries, users} = createData('')
  const ends = entries.map(({end_date}) => Date.parse(end_date ?? new Date().toISOString()))
  expect(Math.max(...ends)).toBeLessThanOrEqual(Date.now())

  for (const userId of users.keys()) {
    const own = entries.filter(({user_id}) => user_id === userId)
    const overlapping = own.filter(({start_date}, index) => start_date < (own[index - 1]?.end_date ?? ''))
    expect(overlapping).toEqual([])
  }
})
