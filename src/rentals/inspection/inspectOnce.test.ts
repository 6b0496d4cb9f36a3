import {dispatch, NO_ANSWER, shownToast, startFakeServer} from '@/api/thunks/fakeServer'
import type {AssetStatusRecord} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {updateAssetStatuses} from '@/store/assetStatuses'
import type {PhotoUploadFile} from '@/uploads/photoFiles'
import {uploadPresignedPhotos} from '@/uploads/uploadPresignedPhotos'

import {emptyInspection, inspectOnce, type NextStatus} from './inspectOnce'

jest.mock('@/platform/logError')
jest.mock('@/uploads/uploadPresignedPhotos', () => ({uploadPresignedPhotos: jest.fn()}))

const POST = 'post /deliveries/3/delivery-inspections'
const rental = {rental_id: 4, rental_status_id: 5, drop_off_delivery_id: 3} as Rental

/** The rental with an inspection that has these photos. */
const inspected = (...names: string[]) => ({
  ...rental,
  drop_off_delivery: {
    delivery_id: 3,
    delivery_details: {},
    delivery_photos: names.map(filename => ({photo: {filename}})),
  },
})

function openForm(opened: {rental: Rental; nextStatus?: NextStatus} = {rental}) {
  const inspect = inspectOnce()
  return (...names: string[]) => {
    jest.mocked(uploadPresignedPhotos).mockResolvedValue(names)
    const form = {...emptyInspection, selectedPhotos: names.map(uri => ({uri}) as PhotoUploadFile)}
    return dispatch(inspect({...opened, deliveryId: 3, form, onProgress: () => {}}))
  }
}

it('saves an inspection only once if the first answer got lost', async () => {
  const {answers, requests} = startFakeServer({
    [POST]: [NO_ANSWER],
    'get /rentals/4': [NO_ANSWER],
  })
  const submit = openForm()
  expect(await submit('a.png')).toBe(false)
  answers['get /rentals/4'] = [200, inspected('a.png')]
  expect(await submit('a.png', 'b.png')).toBe(true)
  expect(shownToast()).toMatch(/^warning: .* without your latest changes/)
  expect(requests.filter(request => request === POST)).toHaveLength(1)
})

it("does not mistake a colleague's inspection for its own after a lost answer", async () => {
  const {answers, requests} = startFakeServer({
    [POST]: [NO_ANSWER],
    'get /rentals/4': [200, inspected('other.png')],
  })
  const submit = openForm()
  expect(await submit('a.png')).toBe(false)
  answers[POST] = [409, {message: 'Inspected already.'}]
  expect(await submit('a.png')).toBe(false)
  expect(shownToast()).toBe('error: Inspected already.')
  // The screen must show the colleague's inspection, too.
  expect(requests.slice(-2)).toEqual([POST, 'get /rentals/4'])
})

it('saves the hours of the asset that the rental really starts with', async () => {
  const {bodies, requests} = startFakeServer({
    'patch /velloqs/4/rental-status': [200, {...rental, equipment: {asset_id: 8}}],
    'get /rentals/4': [200, inspected('a.png')],
    'get /assets/8/status': [200, {asset_id: 8, hours: 800}],
    [POST]: [201, {delivery_id: 3}],
  })
  dispatch(updateAssetStatuses([{asset_id: 7, hours: 700} as AssetStatusRecord]))
  const shown = {...rental, rental_status_id: 4, equipment: {asset_id: 7}} as Rental
  expect(await openForm({rental: shown, nextStatus: 5})('a.png')).toBe(true)
  expect(bodies[requests.indexOf(POST)]).toMatchObject({hours_reading: 800})
})

it('sends nothing if another user signs in meanwhile', async () => {
  const {requests} = startFakeServer({})
  const submission = openForm()('a.png')
  Object.assign(KernelAuthentication, {getUserId: () => 6})
  expect(await submission).toBe(false)
  expect(requests).toEqual([])
})
