import type {AssetRecord} from '@/api-types/assets'
import type {AssetReservation, Rental} from '@/api-types/rentals'
import {BuildConfig} from '@/config/BuildConfig'
import {setAssets} from '@/store/assets'
import {setRentals} from '@/store/rentals'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import {setAssetSchedule} from '@/store/velloqs'
import {openUrl} from '@/utils/openUrl'

import {DeliveryPublishers} from '../deliveries'
import {RentalPublishers} from '../rentals'
import {RENTAL_STATUS} from '../rentalStatus'
import {flatten, rentalsSchema} from '../schemas'
import {VelloqPublishers} from '../velloqs'
import {rentalFields} from '../XFieldsMasks'
import {fetchBatchedAssetStatuses} from './assets'
import {byFlag, follow, isReported} from './follow'

const {DRAFT, PENDING, SCHEDULED, ON_RENT, OFF_RENT, COMPLETED, CANCELED, BILLED} = RENTAL_STATUS

type RentalStatus = (typeof RENTAL_STATUS)[keyof typeof RENTAL_STATUS]

/** Stores rentals with their assets and yields the ids of these. `areAll`: no other machine is on rent. */
const store =
  (rentals: Rental[], areAll = false): AppThunk<number[]> =>
  (dispatch, getState) => {
    const flat = flatten(rentals, rentalsSchema)
    dispatch(setAssets(flat.entities))
    dispatch(setRentals(flat))

    const known = areAll ? flat.entities.rentals : getState().rentals.rentals
    const returned = Object.values(getState().assets.assets).filter(
      ({isTypeRental, rental_id}) => isTypeRental && known?.[`${rental_id}`]?.rental_status_id !== ON_RENT,
    )
    dispatch(
      setAssets({assets: Object.fromEntries(returned.map(asset => [asset.asset_id, unlinked(asset)]))}),
    )
    return Object.keys(flat.entities.assets ?? {}).map(Number)
  }

const unlinked = (asset: AssetRecord) => ({
  ...asset,
  isTypeRental: false,
  rental_id: null,
  start_date: null,
})

const fetchRentalsByStatus =
  (statuses: RentalStatus[], isBusyShown: boolean): AppThunk<Promise<number[]>> =>
  dispatch => {
    const options = {search: {rental_status_id: statuses}, headers: {'X-Fields': rentalFields()}}
    return follow(dispatch, RentalPublishers.fetchCompanyRentals(options), {
      log: {label: `fetchCompanyRentals( rental_status_id: ${statuses} )`},
      busy: isBusyShown ? byFlag() : undefined,
      success: 'rentals',
      onSuccess: ({rentals}) => dispatch(store(rentals, statuses.includes(ON_RENT))),
    })
  }

/** Rentals that are yet to end. Rejects when no list came. */
export const fetchRentals =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  async dispatch => {
    const assetIds = await dispatch(
      fetchRentalsByStatus([DRAFT, PENDING, SCHEDULED, ON_RENT, OFF_RENT], isBusyShown),
    )
    dispatch(fetchBatchedAssetStatuses({assetIds})).catch(isReported)
  }

/** Rentals of the past. Rejects when no list came. */
export const fetchHistoricalRentals =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  async dispatch => {
    await dispatch(fetchRentalsByStatus([COMPLETED, CANCELED, BILLED], isBusyShown))
  }

/** Resolves after a failure too. The details screen is empty without its rental, so the user hears of any failure. */
export const fetchRental =
  (rentalId: number): AppThunk<Promise<void>> =>
  dispatch =>
    follow(
      dispatch,
      {...RentalPublishers.fetchRental(rentalId), isNeverSilent: true},
      {
        log: {label: `fetchRental( ${rentalId} )`},
        busy: byFlag(),
        success: 'rental',
        onSuccess({rental}) {
          if (!rental.rental_id) throw new Error('The answer was no rental.')
          dispatch(store([rental]))
        },
      },
    ).catch(isReported)

const changeStatus =
  (
    rentalId: number,
    rental_status_id: RentalStatus,
    name: string,
    done: string,
    isRefreshing: boolean,
  ): AppThunk =>
  (dispatch, getState) => {
    const companyId = getState().auth.user.company?.company_id ?? ''
    follow(dispatch, RentalPublishers.updateCompanyRental(rentalId, companyId, {rental_status_id}), {
      log: {label: `RentalJobs.updateCompanyRental( ${rentalId}, ${companyId}, ${name} )`},
      busy: byFlag(isRefreshing),
      success: 'updated',
      onSuccess({rental}) {
        if (rental) dispatch(store([rental]))
        else dispatch(fetchRental(rentalId))
        dispatch(displayToast(`Rental ${rentalId} was successfully ${done}.`, 'success'))
      },
    }).catch(isReported)
  }

export const cancelRental = (rentalId: number, isRefreshing = false) =>
  changeStatus(rentalId, CANCELED, 'CANCELLED', 'cancelled', isRefreshing)

export const offRent = (rentalId: number, isRefreshing = false) =>
  changeStatus(rentalId, OFF_RENT, 'OFF_RENT', 'off-rented', isRefreshing)

/** Rejects when the inspection was not saved. */
export const createDeliveryInspection =
  (deliveryId: number, body: object, isRefreshing = false): AppThunk<Promise<void>> =>
  dispatch =>
    follow(dispatch, DeliveryPublishers.createDeliveryInspection(deliveryId, body), {
      log: {label: `deliveryInspection ( ${deliveryId}, ${JSON.stringify(body)}  )`},
      busy: byFlag(isRefreshing),
      success: 'delivery',
      onSuccess: () => {},
    })

type Dates = {start_date?: Date | string; end_date?: Date | string}

/** Moves a quick rental. Rejects when its dates stay as they were. */
export const patchVelloq =
  (rentalId: number, changes: Dates, isRefreshing = false): AppThunk<Promise<void>> =>
  dispatch =>
    follow(dispatch, VelloqPublishers.patchRental(rentalId, changes), {
      log: {label: `onVelloq( ${rentalId}, ${JSON.stringify(changes)}  )`},
      busy: byFlag(isRefreshing),
      success: 'rental',
      onSuccess({rental}) {
        dispatch(store([rental]))
        dispatch(displayToast(`Rental ${rentalId} was successfully updated.`, 'success'))
      },
    })

/** Starts or ends a quick rental. Rejects when it did not happen. */
export const patchStatus =
  (rentalId: number, statusId: RentalStatus, isRefreshing = false): AppThunk<Promise<void>> =>
  dispatch =>
    follow(dispatch, VelloqPublishers.patchStatus(rentalId, {rental_status_id: statusId}), {
      log: {label: `VelloqsJobs.patchStatus( ${rentalId}, { rental_status_id: ${statusId} }  )`},
      busy: byFlag(isRefreshing),
      success: 'updated',
      onSuccess() {
        const done = {[ON_RENT]: 'started', [OFF_RENT]: 'ended'}[statusId as number] ?? 'updated'
        dispatch(displayToast(`Rental ${rentalId} was successfully ${done}.`, 'success'))
      },
    })

export const getRentalContractUrl = (contractId: number | string) =>
  `${BuildConfig.contractsUrl ?? ''}/c/${contractId}`

/** The edition whose rental terms are one page for everybody. */
const NZ_APPLICATION_ID = 5

/** Opens the contract of an order, if it has one. */
export const fetchRentalAgreementUrl =
  (orderId: number): AppThunk =>
  (dispatch, getState) => {
    const {white_label_application_id} = getState().auth.user.company ?? {}
    if (white_label_application_id === NZ_APPLICATION_ID && BuildConfig.nzContractOverrideUrl) {
      openUrl(BuildConfig.nzContractOverrideUrl)
      return
    }
    follow(dispatch, RentalPublishers.fetchRentalAgreement(orderId), {
      log: {label: 'fetchRentalAgreementUrl()'},
      busy: byFlag(),
      success: 'agreement',
      onSuccess: ({agreement}) => openUrl(getRentalContractUrl(agreement.contract_id)),
    }).catch(isReported)
  }

type ScheduleResult = {status: 'assets'; schedules: AssetReservation[]} | {status: 'error' | 'complete'}

/** When the asset of a quick rental is taken. Never rejects; the result tells how it went, "error" without an answer. */
export const fetchAssetSchedule =
  (assetId: number): AppThunk<Promise<ScheduleResult>> =>
  dispatch => {
    const stream = VelloqPublishers.fetchAssetSchedule(assetId)
    let failure: 'error' | 'complete' = 'complete'
    stream.subscribe(({name}) => {
      if (name === 'fatalError') failure = 'error'
    })
    return follow(dispatch, stream, {
      log: {label: 'VelloqsJobs.fetchAssetSchedule'},
      busy: byFlag(),
      success: 'assets',
      onSuccess({assets: schedules}) {
        dispatch(setAssetSchedule(assetId, schedules))
        return {status: 'assets' as const, schedules}
      },
    }).catch(() => ({status: failure}))
  }
