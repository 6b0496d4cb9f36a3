import type {CompanyKeypadCode, KeypadCodeAssignment} from '@/api-types/assets'
import {SIGN_IN_ENDED} from '@/identity/errors'
import {logError} from '@/platform/logError'
import {
  companyKeypadCodesFetchError,
  companyKeypadCodesFetchStart,
  companyKeypadCodesFetchSuccess,
} from '@/store/companyKeypadCodes'
import {
  KEYPAD_CODE_STATUS_IDS,
  keypadCodesFetchError,
  keypadCodesFetchStart,
  keypadCodesFetchSuccess,
  PENDING_DELETION,
} from '@/store/keypadCodes'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {refusalOf} from '../request/ApiError'
import {type ApiResponse, expectSuccess, expectList} from '../request/send'
import {sendIdempotent} from '../request/sendOnce'
import {KeypadEndpoints} from '../resources/keypads'

/** Where the codes of a machine belong: to its rental while it is on rent, else to the asset itself. */
export type KeypadOwner = {kind: 'asset' | 'rental'; id: number}

const REQUESTS = {
  asset: {
    load: KeypadEndpoints.fetchAssetKeypadCodes,
    assign: KeypadEndpoints.assignAssetKeypadCode,
    remove: KeypadEndpoints.removeAssetKeypadCode,
  },
  rental: {
    load: KeypadEndpoints.fetchRentalKeypadCodes,
    assign: KeypadEndpoints.assignRentalKeypadCode,
    remove: KeypadEndpoints.removeRentalKeypadCode,
  },
}

/** Leaves out assignments without a code: they open nothing, and a screen would fail on them. */
const withCode = <Code extends {keypad_code: object | null}>(codes: Code[]) =>
  codes.filter(({keypad_code}) => keypad_code)

/** The last request for each list of codes. Only its answer is stored: earlier ones may arrive later, out of date. */
const lastAsked: Record<string, object> = {}

/** Loads the codes that a machine has now. Rejects after any failure, which the caller tells the user. */
export const fetchKeypadCodes =
  ({kind, id}: KeypadOwner): AppThunk<Promise<KeypadCodeAssignment[]>> =>
  async dispatch => {
    const request = (lastAsked[`${kind} ${id}`] = {})
    dispatch(keypadCodesFetchStart())
    try {
      const codes = withCode(await expectList<KeypadCodeAssignment>(REQUESTS[kind].load(id)))
      const isLast = lastAsked[`${kind} ${id}`] === request
      dispatch(isLast ? keypadCodesFetchSuccess({[`${kind}Id`]: id}, codes) : keypadCodesFetchError())
      return codes
    } catch (failure) {
      dispatch(keypadCodesFetchError())
      throw failure
    }
  }

/** Loads all codes of the user's company. Rejects after any failure, which the caller tells the user. */
export const fetchCompanyKeypadCodes = (): AppThunk<Promise<CompanyKeypadCode[]>> => async dispatch => {
  dispatch(companyKeypadCodesFetchStart())
  try {
    const codes = withCode(await expectList<CompanyKeypadCode>(KeypadEndpoints.fetchCompanyKeypadCodes()))
    dispatch(companyKeypadCodesFetchSuccess(codes))
    return codes
  } catch (failure) {
    dispatch(companyKeypadCodesFetchError())
    throw failure
  }
}

type Change = {
  send: () => Promise<ApiResponse>
  isDone: (codes: KeypadCodeAssignment[]) => boolean
  problem: string
}

/** Changes the codes of a keypad. Shows a failure and rejects, because users must know who can open the machine. */
const change =
  (owner: KeypadOwner, {send, isDone, problem}: Change): AppThunk<Promise<void>> =>
  async dispatch => {
    try {
      await sendIdempotent({
        send: () => expectSuccess(send()).then(() => true),
        find: async () => isDone(await dispatch(fetchKeypadCodes(owner))),
      })
    } catch (error) {
      logError('changeKeypadCodes', {error, context: owner})
      const isSignInOver = refusalOf(error) === SIGN_IN_ENDED
      dispatch(displayToast(isSignInOver ? SIGN_IN_ENDED : problem, 'error'))
      throw error
    }
  }

const {installed, pending} = KEYPAD_CODE_STATUS_IDS

/** Whether a code is on the keypad or soon will be. A colleague may have removed it, or the keypad has refused it. */
const isToStay = (status: number) =>
  [...installed, ...pending].includes(status) && status !== PENDING_DELETION

/** Puts a code on a keypad. `name` is the name of the code, for messages to the user. */
export const assignKeypadCode = (owner: KeypadOwner, keypadCodeId: number, name: string) =>
  change(owner, {
    send: () => REQUESTS[owner.kind].assign(owner.id, keypadCodeId),
    isDone: codes =>
      codes.some(
        ({keypad_code, keypad_code_assignment_status_id: status}) =>
          keypad_code.keypad_code_id === keypadCodeId && isToStay(status),
      ),
    problem: `Unable to assign keypad code ${name} to ${owner.kind} ${owner.id}.`,
  })

export const removeKeypadCode = (owner: KeypadOwner, assignmentId: number, name: string) =>
  change(owner, {
    send: () => REQUESTS[owner.kind].remove(owner.id, assignmentId),
    isDone: codes =>
      codes.every(
        ({keypad_code_assignment_id, keypad_code_assignment_status_id}) =>
          keypad_code_assignment_id !== assignmentId || keypad_code_assignment_status_id === PENDING_DELETION,
      ),
    problem: `Unable to remove keypad code ${name} from ${owner.kind} ${owner.id}.`,
  })
