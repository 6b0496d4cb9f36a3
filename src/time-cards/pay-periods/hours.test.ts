import {divideSummaryIntoWeeks, getFormattedHourTotalsFromSummaryTotals} from './hours'

// Monday the 1st to Monday the 15th.
const days = Array.from({length: 15}, (_, index) => ({date: `2024-01-${String(index + 1).padStart(2, '0')}`}))

it.each([
  ['MONDAY', [[15, 8], [7, 1]]], // prettier-ignore
  ['Sunday', [[15, 14], [13, 7], [6, 1]]], // prettier-ignore
  [undefined, [[15, 1]]],
])('splits a pay period into weeks that begin on %s', (start_of_work_week, weeks) => {
  const spans = divideSummaryIntoWeeks({days}, {start_of_work_week}).map(week =>
    [week[0], week.at(-1)!].map(({date}) => Number(date.slice(-2))),
  )
  expect(spans).toEqual(weeks)
})

it('returns one empty week without days, and calculates percentages even for 0 hours', () => {
  expect(divideSummaryIntoWeeks()).toEqual([[]])
  expect(getFormattedHourTotalsFromSummaryTotals({total_hours: 0, regular_hours: 0})).toMatchObject({
    total: '0h 0m',
    regularPercentage: 0,
  })
  expect(
    getFormattedHourTotalsFromSummaryTotals({total_hours: 10, regular_hours: 8, overtime_hours: 2}),
  ).toMatchObject({regular: '8h 0m', regularPercentage: 80, overtimePercentage: 20, assignedPercentage: 0})
})
