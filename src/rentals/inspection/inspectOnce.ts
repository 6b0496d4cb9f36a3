import {isRefusal, refusalOf} from '@/api/request/ApiError'
import {tieToUser} from '@/api/request/sameUser'
import {expectSuccess} from '@/api/request/send'
import {sendOnce} from '@/api/request/sendOnce'
import {DeliveryEndpoints} from '@/api/resources/deliveries'
import {RENTAL_STATUS} from '@/api/rules/rentalStatus'
import {fetchAssetStatusByAssetId} from '@/api/thunks/assets'
import {fetchRental, patchStatus} from '@/api/thunks/rentals'
import type {AssetStatusRecord} from '@/api-types/assets'
import type {DeliveryRecord} from '@/api-types/orders'
import type {Rental} from '@/api-types/rentals'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import type {PhotoUploadFile} from '@/uploads/photoFiles'
import {uploadPresignedPhotos} from '@/uploads/uploadPresignedPhotos'

import {mustChangeStatus} from '../rentalRules'

export type InspectionForm = {
  selectedPhotos: PhotoUploadFile[]
  isDamageNoted: boolean
  /** This is sent even if the user has switched `isDamageNoted` off again. */
  damageDescription: string | null
}

export const emptyInspection: InspectionForm = {
  selectedPhotos: [],
  isDamageNoted: false,
  damageDescription: null,
}

/** The new status of a quick rental: the user takes the machine, or gives it back. */
export type NextStatus = typeof RENTAL_STATUS.ON_RENT | typeof RENTAL_STATUS.OFF_RENT

/** What the user has entered in an inspection. The meters are not in it: they run on between two attempts. */
type Findings = {damage_description: string | null; photo_filenames: string[]}

type Inspection = {
  rental: Rental
  deliveryId: number
  /** Set if the rental starts or ends with this inspection. */
  nextStatus?: NextStatus
  form: InspectionForm
  /** Called with the share of the photos that has been sent, in percent. */
  onProgress: (percent: number) => void
}

const NOT_SUBMITTED = 'There was a problem submitting the inspection.'
const OUTDATED = 'The inspection was already recorded on your last try, without your latest changes.'

const describePhotosNotSent = (nextStatus?: NextStatus) =>
  nextStatus
    ? `Your equipment is ${nextStatus === RENTAL_STATUS.ON_RENT ? 'on rent and ready to use' : 'off rent'}; however, we weren't able to submit your photos. Please try and add later.`
    : 'We were not able to submit your photos. Please try again later'

const hasPhotos = (delivery: DeliveryRecord | null | undefined, names: string[]) =>
  names.every(name => delivery?.delivery_photos?.some(({photo}) => photo?.filename === name))

/** Resolves to true if this inspection was recorded. A colleague's inspection would have photos with other names. */
const findInspection =
  (rentalId: number, deliveryId: number, {photo_filenames}: Findings): AppThunk<Promise<true | undefined>> =>
  async dispatch => {
    const {drop_off_delivery, return_delivery} = await dispatch(fetchRental(rentalId))
    const delivery = [drop_off_delivery, return_delivery].find(one => one?.delivery_id === deliveryId)
    return hasPhotos(delivery, photo_filenames) || undefined
  }

/** Returns what the meters show now. Looks up the machine too, because it may be replaced while the form is open. */
const readMeters =
  ({
    rental_id,
    equipment,
  }: Rental): AppThunk<Promise<{hours_reading: number | null; fuel_level: number | null}>> =>
  async (dispatch, getState) => {
    const assetId = getState().rentals.rentals[rental_id]?.equipment ?? equipment?.asset_id
    let status: AssetStatusRecord | undefined = getState().assetStatuses.byAssetId[assetId ?? '']
    // The screen has loaded only the meters of the machine that it shows. A machine without a tracker has none.
    if (assetId && !status) status = await dispatch(fetchAssetStatusByAssetId(assetId)).catch(() => undefined)
    return {hours_reading: status?.hours ?? null, fuel_level: status?.fuel_level ?? null}
  }

/**
 * Makes a function that inspects a machine only once, however often the user tries. It starts or ends the rental,
 * uploads the photos, and records the inspection. Each attempt continues where the last one failed. Resolves to true if
 * all is done. If not, the user has been told why.
 */
export function inspectOnce() {
  const record = sendOnce<Findings, true>()
  return ({rental, deliveryId, nextStatus, form, onProgress}: Inspection): AppThunk<Promise<boolean>> =>
    async dispatch => {
      const {rental_id} = rental
      const assertSameUser = tieToUser()
      let problem = NOT_SUBMITTED
      try {
        if (nextStatus && mustChangeStatus(rental, nextStatus)) {
          await dispatch(patchStatus(rental_id, nextStatus))
          assertSameUser()
        }
        problem = describePhotosNotSent(nextStatus)
        const photo_filenames = await uploadPresignedPhotos(form.selectedPhotos, onProgress)
        assertSameUser()

        problem = NOT_SUBMITTED
        const findings: Findings = {damage_description: form.damageDescription, photo_filenames}
        const {isOutdated} = await record(findings, {
          send: async () => {
            const inspection = {...(await dispatch(readMeters(rental))), ...findings}
            assertSameUser()
            await expectSuccess(DeliveryEndpoints.createDeliveryInspection(deliveryId, inspection))
            return true
          },
          find: earlier => dispatch(findInspection(rental_id, deliveryId, earlier)),
        })
        if (isOutdated) dispatch(displayToast(OUTDATED, 'warning'))
        return true
      } catch (error) {
        logError('inspectOnce', {error, context: {rentalId: rental_id, deliveryId}})
        dispatch(displayToast(refusalOf(error) ?? problem, 'error'))
        // A colleague may have recorded the inspection first. Then the screen below must show it.
        if (isRefusal(error)) await dispatch(fetchRental(rental_id)).catch(() => {})
        return false
      }
    }
}
