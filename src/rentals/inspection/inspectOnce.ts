import {expectConfirmation} from '@/api/request/expectRecord'
import {refusalOf} from '@/api/request/fetchAndValidate'
import {isRefusal} from '@/api/request/isRefusal'
import {tieToUser} from '@/api/request/sameUser'
import {sendOnce} from '@/api/request/sendOnce'
import {DeliveryEndpoints} from '@/api/resources/deliveries'
import {RENTAL_STATUS} from '@/api/rules/rentalStatus'
import {fetchRental, patchStatus} from '@/api/thunks/rentals'
import type {AssetStatusRecord} from '@/api-types/assets'
import type {DeliveryRecord} from '@/api-types/orders'
import type {Rental} from '@/api-types/rentals'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import type {PhotoUploadFile} from '@/uploads/photoFiles'
import {uploadPresignedPhotos} from '@/uploads/uploadPresignedPhotos'

export type InspectionForm = {
  selectedPhotos: PhotoUploadFile[]
  isDamageNoted: boolean
  /** It is sent even when the switch above it is off again. */
  damageDescription: string | null
}

export const emptyInspection: InspectionForm = {
  selectedPhotos: [],
  isDamageNoted: false,
  damageDescription: null,
}

/** What taking a quick rental, or giving it back, does to it. */
export type Turn = typeof RENTAL_STATUS.ON_RENT | typeof RENTAL_STATUS.OFF_RENT

/** What the user has put into an inspection; the meters run on between two tries. */
type Findings = {damage_description: string | null; photo_filenames: string[]}

type Inspection = {
  rental: Rental
  deliveryId: number
  /** The rental starts or ends with this inspection. */
  turn?: Turn
  /** What the machine's meters show. */
  status?: AssetStatusRecord
  form: InspectionForm
  /** Hears how much of the photos has been sent. */
  onProgress: (percent: number) => void
}

const NOT_SUBMITTED = 'There was a problem submitting the inspection.'
const NOT_SHOWN = 'The inspection was recorded, but the rental could not be loaded. Please try again.'
const OUTDATED = 'The inspection was already recorded on your last try, without your latest changes.'

const describePhotosNotSent = (turn?: Turn) =>
  turn
    ? `Your equipment is ${turn === RENTAL_STATUS.ON_RENT ? 'on rent and ready to use' : 'off rent'}; however, we weren't able to submit your photos. Please try and add later.`
    : 'We were not able to submit your photos. Please try again later'

const hasPhotos = (delivery: DeliveryRecord | null | undefined, names: string[]) =>
  names.every(name => delivery?.delivery_photos?.some(({photo}) => photo?.filename === name))

/** Whether the rental has this inspection, and not a colleague's: photos are stored under names of their own. */
const findInspection =
  (rentalId: number, deliveryId: number, {photo_filenames}: Findings): AppThunk<Promise<true | undefined>> =>
  async dispatch => {
    const {drop_off_delivery, return_delivery} = await dispatch(fetchRental(rentalId))
    const delivery = [drop_off_delivery, return_delivery].find(one => one?.delivery_id === deliveryId)
    return hasPhotos(delivery, photo_filenames) || undefined
  }

/**
 * Makes a function that inspects a machine once, however often it is tried: the rental starts or ends, the photos are
 * stored, the inspection is recorded, and the rental comes back with it. Each try begins where the last one failed.
 * Resolves with whether all is done; if not, the user has been told why.
 */
export function inspectOnce() {
  const record = sendOnce<Findings, true>()
  /** There once the inspection is recorded: with which findings, unless they are those of an earlier try. */
  let recorded: {findings?: string} | undefined

  return ({rental, deliveryId, turn, status, form, onProgress}: Inspection): AppThunk<Promise<boolean>> =>
    async dispatch => {
      const {rental_id, rental_status_id} = rental
      const assertSameUser = tieToUser()
      let problem = NOT_SUBMITTED
      try {
        if (turn && rental_status_id !== turn) {
          await dispatch(patchStatus(rental_id, turn))
          assertSameUser()
        }
        problem = describePhotosNotSent(turn)
        const photo_filenames = await uploadPresignedPhotos(form.selectedPhotos, onProgress)
        assertSameUser()

        problem = NOT_SUBMITTED
        const findings: Findings = {damage_description: form.damageDescription, photo_filenames}
        if (!recorded) {
          const {isOutdated} = await record(findings, {
            send: async () => {
              const meters = {hours_reading: status?.hours ?? null, fuel_level: status?.fuel_level ?? null}
              await expectConfirmation(
                DeliveryEndpoints.createDeliveryInspection(deliveryId, {...meters, ...findings}),
              )
              return true
            },
            find: earlier => dispatch(findInspection(rental_id, deliveryId, earlier)),
          })
          recorded = {findings: isOutdated ? undefined : JSON.stringify(findings)}
        }
        problem = NOT_SHOWN
        await dispatch(fetchRental(rental_id))
        if (recorded.findings !== JSON.stringify(findings)) dispatch(displayToast(OUTDATED, 'warning'))
        recorded = undefined
        return true
      } catch (error) {
        logError('inspectOnce', {error, context: {rentalId: rental_id, deliveryId}})
        dispatch(displayToast(refusalOf(error) ?? problem, 'error'))
        // A colleague may have been faster: then the screen below must say so, too.
        if (isRefusal(error)) await dispatch(fetchRental(rental_id)).catch(() => {})
        return false
      }
    }
}
