import {openUrl} from '@/utils/openUrl'

import {CHANGE_FAILED} from '../FetchWrapper'
import {dispatch, getState, NO_ANSWER, settle, shownToast, startFakeServer} from './fakeServer'
import {
  cancelRental,
  createDeliveryInspection,
  fetchAssetSchedule,
  fetchHistoricalRentals,
  fetchRental,
  fetchRentalAgreementUrl,
  fetchRentals,
  patchStatus,
  patchVelloq,
} from './rentals'

jest.mock('@/platform/logError')
jest.mock('@/utils/openUrl')

const LIST = 'get /companies/9/rentals'
const rental = {rental_id: 4, rental_status_id: 5, order: {order_id: 6}, equipment: {asset_id: 7}}

it('loads rentals with their assets and the state of these', async () => {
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

it.each([[500], [NO_ANSWER]])('rejects when no list of rentals came (%i)', async status => {
  startFakeServer({[LIST]: [status]})
  await expect(dispatch(fetchHistoricalRentals())).rejects.toBeUndefined()
  expect(getState().loading.isVisible).toBe(false)
})

it.each([
  [404, {message: 'No such rental'}, 'error: No such rental'],
  [503, undefined, `error: ${CHANGE_FAILED}`],
  [200, {}, `error: ${CHANGE_FAILED}`],
  [NO_ANSWER, undefined, `error: ${CHANGE_FAILED}`],
])('says why the details of a rental stay empty (%i)', async (status, content, toast) => {
  startFakeServer({'get /rentals/4': [status, content]})
  await dispatch(fetchRental(4))
  expect(getState().rentals.rentalIds).toEqual([])
  expect(shownToast()).toBe(toast)
})

it('shows the new status of a canceled rental, whether the server sends it or not', async () => {
  const canceled = {...rental, rental_status_id: 8}
  startFakeServer({'patch /companies//rentals/4': [204], 'get /rentals/4': [200, canceled]})
  dispatch(cancelRental(4))
  await settle()
  await settle()
  expect(getState().rentals.rentals[4].rental_status_id).toBe(8)
  expect(shownToast()).toBe('success: Rental 4 was successfully cancelled.')
})

it('takes the link to its rental off a machine once that has ended', async () => {
  const onRent = (rental_id: number, asset_id: number) => ({...rental, rental_id, equipment: {asset_id}})
  const linkOf = (assetId: number) => getState().assets.assets[assetId].rental_id
  const {answers} = startFakeServer({[LIST]: [200, [onRent(1, 7), onRent(2, 8), onRent(3, 9)]]})
  await dispatch(fetchRentals(false))

  // A colleague has ended the second, and its machine is out again.
  answers['get /rentals/1'] = [200, {...onRent(1, 7), rental_status_id: 6}]
  answers[LIST] = [200, [onRent(1, 7), onRent(4, 8)]]
  await dispatch(fetchRental(1))
  expect([7, 8, 9].map(linkOf)).toEqual([null, 2, 3])
  await dispatch(fetchRentals(false))
  expect([7, 8, 9].map(linkOf)).toEqual([1, 4, null])
  expect(getState().assets.assets[9].isTypeRental).toBe(false)
  await settle()
})

it.each([
  ['post /deliveries/3/delivery-inspections', () => createDeliveryInspection(3, {})],
  ['patch /velloqs/4', () => patchVelloq(4, {end_date: '2026-03-01'})],
  ['patch /velloqs/4/rental-status', () => patchStatus(4, 5)],
])('rejects whatever refuses %s', async (request, change) => {
  for (const [status, toast] of [
    [409, 'error: Taken'],
    [400, `error: ${CHANGE_FAILED}`],
    [503, `error: ${CHANGE_FAILED}`],
    [NO_ANSWER, `error: ${CHANGE_FAILED}`],
  ] as const) {
    startFakeServer({[request]: [status, status === 409 ? {message: 'Taken'} : {}]})
    await expect(dispatch(change())).rejects.not.toBeInstanceOf(Error)
    expect(shownToast()).toBe(toast)
    expect(getState().loading.isVisible).toBe(false)
  }
})

it('names what happened to a quick rental', async () => {
  startFakeServer({'patch /velloqs/4/rental-status': [200]})
  await dispatch(patchStatus(4, 5))
  expect(shownToast()).toBe('success: Rental 4 was successfully started.')
  await dispatch(patchStatus(4, 4))
  expect(shownToast()).toBe('success: Rental 4 was successfully updated.')
})

it.each([
  [200, [], {status: 'assets', schedules: []}],
  [500, undefined, {status: 'complete'}],
  [NO_ANSWER, undefined, {status: 'error'}],
])('tells how loading a schedule went (%i)', async (status, content, result) => {
  startFakeServer({'get /velloqs/assets/7/schedule': [status, content]})
  await expect(dispatch(fetchAssetSchedule(7))).resolves.toEqual(result)
})

it('opens the contract of an order', async () => {
  startFakeServer({'get /orders/6/contracts': [200, [{type: 'rental', contract_id: 31}]]})
  dispatch(fetchRentalAgreementUrl(6))
  await settle()
  expect(openUrl).toHaveBeenCalledWith(expect.stringMatching(/\/c\/31$/))
})
