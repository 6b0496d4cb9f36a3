import type {AssetRecord} from '@/api-types/assets'
import type {AssetReservation, Rental} from '@/api-types/rentals'
import {BuildConfig} from '@/config/BuildConfig'
import {setAssets} from '@/store/assets'
import {setRentals} from '@/store/rentals'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import {setAssetSchedule} from '@/store/velloqs'
import {isSameTime} from '@/utils/isSameTime'
import {openUrl} from '@/utils/openUrl'

import {isRefusal} from '../request/ApiError'
import {type ApiResponse, expectList, expectRecord, expectSuccess} from '../request/send'
import {sendIdempotent} from '../request/sendOnce'
import {hasError} from '../request/stream'
import {RentalEndpoints, RentalPublishers, withPhoto} from '../resources/rentals'
import {flatten, rentalsSchema} from '../resources/schemas'
import {VelloqEndpoints} from '../resources/velloqs'
import {rentalFields} from '../resources/XFieldsMasks'
import {RENTAL_STATUS} from '../rules/rentalStatus'
import {fetchBatchedAssetStatuses} from './assets'
import {setLoading, runRequest, ignoreFailure} from './runRequest'
import {createStaleResponseGuard} from './staleResponseGuard'

const {DRAFT, PENDING, SCHEDULED, ON_RENT, OFF_RENT, COMPLETED, CANCELED, BILLED} = RENTAL_STATUS

type RentalStatus = (typeof RENTAL_STATUS)[keyof typeof RENTAL_STATUS]

const loads = createStaleResponseGuard()

/** Stores loaded rentals and their assets. `areAll`: these are all running rentals, so no other machine is on rent. */
const store =
  (rentals: Rental[], load: number, areAll = false): AppThunk =>
  (dispatch, getState) => {
    const newest = rentals.filter(({rental_id}) => loads.isNewest(rental_id, load))
    const flat = flatten(newest, rentalsSchema)
    dispatch(setAssets(flat.entities))
    dispatch(setRentals(flat))

    const held = getState().rentals.rentals
    const came = new Set<unknown>(rentals.map(({rental_id}) => rental_id))
    const returned = Object.values(getState().assets.assets).filter(
      ({isTypeRental, rental_id}) =>
        isTypeRental &&
        (held[`${rental_id}`]?.rental_status_id !== ON_RENT || (areAll && !came.has(rental_id))),
    )
    dispatch(
      setAssets({assets: Object.fromEntries(returned.map(asset => [asset.asset_id, unlinked(asset)]))}),
    )
  }

const unlinked = (asset: AssetRecord) => ({
  ...asset,
  isTypeRental: false,
  rental_id: null,
  start_date: null,
})

const fetchRentalsByStatus =
  (statuses: RentalStatus[], isBusyShown: boolean): AppThunk<Promise<Rental[]>> =>
  dispatch => {
    const options = {search: {rental_status_id: statuses}, headers: {'X-Fields': rentalFields()}}
    const load = loads.begin()
    return runRequest(dispatch, RentalPublishers.fetchCompanyRentals(options), {
      log: {label: `fetchCompanyRentals( rental_status_id: ${statuses} )`},
      busy: isBusyShown ? setLoading() : undefined,
      success: 'rentals',
      onSuccess({rentals}) {
        dispatch(store(rentals, load, statuses.includes(ON_RENT)))
        return rentals
      },
    })
  }

const CURRENT: RentalStatus[] = [DRAFT, PENDING, SCHEDULED, ON_RENT, OFF_RENT]

/** Loads the rentals that have not ended yet. Rejects if no list came. */
export const fetchRentals =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const rentals = await dispatch(fetchRentalsByStatus(CURRENT, isBusyShown))
    const assetIds = rentals.flatMap(({equipment}) => equipment?.asset_id ?? [])
    dispatch(fetchBatchedAssetStatuses({assetIds})).catch(ignoreFailure)

    // Rentals that the list no longer holds have ended. They are loaded again, so that no screen shows them as running.
    const came = new Set(rentals.map(({rental_id}) => rental_id))
    const leftOut = Object.values(getState().rentals.rentals).filter(
      ({rental_id, rental_status_id}) => CURRENT.includes(rental_status_id) && !came.has(rental_id),
    )
    dispatch(refetch(leftOut.map(({rental_id}) => rental_id))).catch(ignoreFailure)
  }

/** Loads rentals again, one after another: there may be a hundred, and the screens have other things to load. */
const refetch =
  (rentalIds: number[]): AppThunk<Promise<void>> =>
  async dispatch => {
    for (const id of rentalIds)
      await dispatch(fetchRental(id)).catch(failure => {
        if (!isRefusal(failure)) throw failure // the others would fail too
      })
  }

/** Loads the rentals of the past. Rejects if no list came. */
export const fetchHistoricalRentals =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  async dispatch => {
    await dispatch(fetchRentalsByStatus([COMPLETED, CANCELED, BILLED], isBusyShown))
  }

/** Loads all that is known of a rental. Rejects after any failure, which the caller tells the user. */
export const fetchRental =
  (rentalId: number): AppThunk<Promise<Rental>> =>
  async dispatch => {
    const load = loads.begin()
    const rental = await expectRecord<Rental>(RentalEndpoints.fetchRental(rentalId))
    if (!rental.rental_id) throw new Error('The answer was no rental.')
    dispatch(store([withPhoto(rental)], load))
    return rental
  }

type Change = {
  send: () => Promise<ApiResponse>
  /** Whether the rental shows that the change has been made. */
  isDone: (rental: Rental) => boolean
  /** What has happened, as in "Rental 12 was successfully ended." */
  done: string
}

/**
 * Changes a rental. Resolves after the server has made the change and the store holds the changed rental. Rejects if
 * the rental hasn't changed, which the form tells the user.
 */
const change =
  (rentalId: number, {send, isDone, done}: Change): AppThunk<Promise<void>> =>
  async dispatch => {
    await sendIdempotent({
      async send() {
        const rental = (await expectSuccess(send())) as Rental | undefined
        loads.invalidateRunning(rentalId)
        // An answer with only the changed fields must not replace the stored rental, which has its machine and deliveries.
        if (rental?.equipment !== undefined) dispatch(store([withPhoto(rental)], loads.begin()))
        // Without a rental in it, the answer may come from a gateway, and proves nothing.
        else if (!isDone(await dispatch(fetchRental(rentalId)))) throw new Error('The rental is as it was.')
        return true
      },
      find: async () => isDone(await dispatch(fetchRental(rentalId))),
    })
    dispatch(displayToast(`Rental ${rentalId} was successfully ${done}.`, 'success'))
  }

const changeStatus =
  (rentalId: number, rental_status_id: RentalStatus, done: string): AppThunk<Promise<void>> =>
  (dispatch, getState) => {
    const companyId = getState().auth.user.company?.company_id ?? ''
    return dispatch(
      change(rentalId, {
        send: () => RentalEndpoints.updateCompanyRental(rentalId, companyId, {rental_status_id}),
        isDone: rental => rental.rental_status_id === rental_status_id,
        done,
      }),
    )
  }

export const cancelRental = (rentalId: number) => changeStatus(rentalId, CANCELED, 'cancelled')

export const offRent = (rentalId: number) => changeStatus(rentalId, OFF_RENT, 'off-rented')

/** Starts or ends a quick rental. */
export const patchStatus = (rentalId: number, rental_status_id: RentalStatus) =>
  change(rentalId, {
    send: () => VelloqEndpoints.patchStatus(rentalId, {rental_status_id}),
    isDone: rental => rental.rental_status_id === rental_status_id,
    done: {[ON_RENT]: 'started', [OFF_RENT]: 'ended'}[rental_status_id as number] ?? 'updated',
  })

type Dates = {start_date?: string; end_date?: string}

/** Changes the dates of a quick rental. */
export const patchVelloq = (rentalId: number, changes: Dates) =>
  change(rentalId, {
    send: () => VelloqEndpoints.patchRental(rentalId, changes),
    isDone(rental) {
      const wanted = Object.entries(changes) as [keyof Dates, string][]
      return wanted.length > 0 && wanted.every(([field, date]) => isSameTime(rental[field] ?? '', date))
    },
    done: 'updated',
  })

export const getRentalContractUrl = (contractId: number | string) =>
  `${BuildConfig.contractsUrl ?? ''}/c/${contractId}`

/** The app's edition for New Zealand, where one page holds the rental terms of all customers. */
const NZ_APPLICATION_ID = 5

const NO_AGREEMENT = 'There is no rental agreement yet.'
const NOT_OPENED = 'The rental agreement could not be opened. Please try again.'

/** Opens the contract of an order. If there is none, a toast says so. */
export const fetchRentalAgreementUrl =
  (orderId: number): AppThunk =>
  (dispatch, getState) => {
    const {white_label_application_id} = getState().auth.user.company ?? {}
    if (white_label_application_id === NZ_APPLICATION_ID && BuildConfig.nzContractOverrideUrl) {
      openUrl(BuildConfig.nzContractOverrideUrl)
      return
    }
    const stream = RentalPublishers.fetchRentalAgreement(orderId)
    // Subscribes before `runRequest`, whose toast says more about some failures and then replaces this one.
    stream.subscribe(event => {
      if (event.name === 'no rental contract found') dispatch(displayToast(NO_AGREEMENT, 'info'))
      else if (hasError(event, 'agreement')) dispatch(displayToast(NOT_OPENED, 'error'))
    })
    runRequest(dispatch, stream, {
      log: {label: 'fetchRentalAgreementUrl()'},
      busy: setLoading(),
      success: 'agreement',
      onSuccess: ({agreement}) => openUrl(getRentalContractUrl(agreement.contract_id)),
    }).catch(ignoreFailure)
  }

/** Loads the reservations of a quick rental's asset. Rejects after any failure, which the caller tells the user. */
export const fetchAssetSchedule =
  (assetId: number): AppThunk<Promise<AssetReservation[]>> =>
  async dispatch => {
    const schedule = await expectList<AssetReservation>(VelloqEndpoints.fetchAssetSchedule(assetId))
    dispatch(setAssetSchedule(assetId, schedule))
    return schedule
  }
