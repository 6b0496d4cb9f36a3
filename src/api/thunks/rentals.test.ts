import {openUrl} from '@/utils/openUrl'

import {dispatch, getState, NO_ANSWER, settle, shownToast, startFakeServer} from './fakeServer'
import {
  cancelRental,
  fetchHistoricalRentals,
  fetchRental,
  fetchRentalAgreementUrl,
  fetchRentals,
  offRent,
  patchStatus,
  patchVelloq,
} from './rentals'

jest.mock('@/platform/logError')
jest.mock('@/utils/openUrl')

const LIST = 'get /companies/9/rentals'
const rental = {rental_id: 4, rental_status_id: 5, order: {order_id: 6}, equipment: {asset_id: 7}}

it('loads rentals together with their assets and asset statuses', async () => {
  const {requests, bodies} = startFakeServer({[LIST]: [200, [rental, {rental_id: 5}]]})
  await dispatch(fetchRentals(false))
  expect(getState().rentals).toMatchObject({
    rentals: {4: {order: 6, equipment: 7}},
    rentalIds: [4, 5],
    orders: {6: {}},
  })
  expect(getState().assets.assets[7]).toMatchObject({isTypeRental: true, rental_id: 4})
  expect(requests).toEqual([LIST, 'post /users/5/assets/statuses'])
  expect(bodies[1]).toEqual({asset_ids: [7]})
  await settle()
})

it.each([[500], [NO_ANSWER]])('hides the loading overlay if rentals cannot be loaded (%i)', async status => {
  startFakeServer({[LIST]: [status]})
  await expect(dispatch(fetchHistoricalRentals())).rejects.toBeUndefined()
  expect(getState().loading.isVisible).toBe(false)
})

it.each([
  [404, {message: 'No such rental'}],
  [200, {}],
  [200, undefined],
  [NO_ANSWER, undefined],
])('fails and stores nothing if the answer contains no rental (%i, %j)', async (status, content) => {
  startFakeServer({'get /rentals/4': [status, content]})
  await expect(dispatch(fetchRental(4))).rejects.toBeInstanceOf(Error)
  expect(getState().rentals.rentalIds).toEqual([])
})

it('loads a rental separately, and only once, if it is missing in the new list', async () => {
  const {answers, requests} = startFakeServer({[LIST]: [200, [rental, {rental_id: 5, rental_status_id: 4}]]})
  await dispatch(fetchRentals(false))
  answers[LIST] = [200, [{rental_id: 5, rental_status_id: 4}]]
  // The record of one rental may name the machine only as `equipment_id`.
  const ended = {...rental, rental_status_id: 7, equipment_id: 7, equipment: {equipment_id: 7}}
  answers['get /rentals/4'] = [200, ended]
  await dispatch(fetchRentals(false))
  await settle()
  expect(getState().rentals.rentals[4]).toMatchObject({rental_status_id: 7, equipment: 7})
  await dispatch(fetchRentals(false))
  await settle()
  expect(requests.filter(request => request === 'get /rentals/4')).toHaveLength(1)
})

it('removes the link from a machine to its rental when the rental has ended', async () => {
  const onRent = (rental_id: number, asset_id: number) => ({...rental, rental_id, equipment: {asset_id}})
  const linkOf = (assetId: number) => getState().assets.assets[assetId].rental_id
  const {answers} = startFakeServer({[LIST]: [200, [onRent(1, 7), onRent(2, 8), onRent(3, 9)]]})
  await dispatch(fetchRentals(false))

  // A colleague has ended the second rental, and its machine is on rent again.
  answers['get /rentals/1'] = [200, {...onRent(1, 7), rental_status_id: 6}]
  answers[LIST] = [200, [onRent(1, 7), onRent(4, 8)]]
  await dispatch(fetchRental(1))
  expect([7, 8, 9].map(linkOf)).toEqual([null, 2, 3])
  await dispatch(fetchRentals(false))
  expect([7, 8, 9].map(linkOf)).toEqual([1, 4, null])
  expect(getState().assets.assets[9].isTypeRental).toBe(false)
  await settle()
})

const end_date = '2026-03-01T12:00:00.000Z'
const changes = [
  ['patch /companies//rentals/4', () => cancelRental(4), {rental_status_id: 8}, 'cancelled'],
  ['patch /companies//rentals/4', () => offRent(4), {rental_status_id: 6}, 'off-rented'],
  ['patch /velloqs/4/rental-status', () => patchStatus(4, 5), {rental_status_id: 5}, 'started'],
  ['patch /velloqs/4', () => patchVelloq(4, {end_date}), {end_date: '2026-03-01T12:00:00Z'}, 'updated'],
] as const

// If the answer to a press got lost, the server refuses the next press, although the change has been made.
it.each(changes)('%s succeeds if the rental shows the change', async (request, makeChange, fields, done) => {
  const changed = {...rental, ...fields}
  const answers = [[200, changed], [200, {rental_id: 4, ...fields}], [204], [NO_ANSWER], [409, {}]] as const
  for (const answer of answers) {
    startFakeServer({[request]: [...answer], 'get /rentals/4': [200, changed]})
    await dispatch(makeChange())
    expect(getState().rentals.rentals[4]).toMatchObject({...fields, equipment: 7})
    expect(shownToast()).toBe(`success: Rental 4 was successfully ${done}.`)
  }
})

it.each(changes)('%s fails if the rental has not changed', async (request, makeChange) => {
  const before = {...rental, rental_status_id: 3, end_date: '2026-02-01T12:00:00Z'}
  for (const answer of [[409, {message: 'Taken'}], [500], [NO_ANSWER], [200], [200, {}]] as const)
    for (const look of [[200, before], [NO_ANSWER]] as const) {
      startFakeServer({[request]: [...answer], 'get /rentals/4': [...look]})
      await expect(dispatch(makeChange())).rejects.toBeInstanceOf(Error)
      expect(shownToast()).toBeUndefined()
    }
})

it('keeps a changed rental if an earlier load answers later', async () => {
  const {answers} = startFakeServer({[LIST]: [200, [rental]], 'get /rentals/4': [200, rental]})
  const loading = [dispatch(fetchRental(4)), dispatch(fetchRentals(false))]
  answers['patch /companies//rentals/4'] = [200, {...rental, rental_status_id: 6}]
  // The fake server has already read the answers to both loads. They arrive after the answer to the change.
  await dispatch(offRent(4))
  await Promise.all(loading)
  expect(getState().rentals.rentals[4].rental_status_id).toBe(6)
  expect(getState().assets.assets[7].isTypeRental).toBe(false)
  await settle()
})

it('reports a refused change as failed even if it changes no field', async () => {
  startFakeServer({'patch /velloqs/4': [403], 'get /rentals/4': [200, rental]})
  await expect(dispatch(patchVelloq(4, {}))).rejects.toBeInstanceOf(Error)
})

it('opens the rental agreement of an order, or shows why it cannot be opened', async () => {
  const {answers} = startFakeServer({'get /orders/6/contracts': [200, [{type: 'rental', contract_id: 31}]]})
  dispatch(fetchRentalAgreementUrl(6))
  await settle()
  expect(openUrl).toHaveBeenCalledWith(expect.stringMatching(/\/c\/31$/))
  for (const [answer, toast] of [
    [[200, [{type: 'credit', contract_id: 32}]], 'info: There is no rental agreement yet.'],
    [[NO_ANSWER], 'error: The rental agreement could not be opened. Please try again.'],
    [[403], 'warning: You do not have permission to perform this action.'],
  ] as const) {
    answers['get /orders/6/contracts'] = [...answer] as [number, unknown?]
    dispatch(fetchRentalAgreementUrl(6))
    await settle()
    expect(shownToast()).toBe(toast)
  }
  expect(openUrl).toHaveBeenCalledTimes(1)
})
