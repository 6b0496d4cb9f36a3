import {answer, type Call, found, refuse, type Routes} from '../routes'
import {assign, assignmentStatus, PENDING_DELETION} from '../seed/keypads'
import {assetOf} from './assets'
import {rentalOf} from './rentals'

const OFF_RENT = 6

/**
 * Makes a function that tells whether a code belongs to the rental or machine of this request. Codes that were assigned
 * for a rental belong to the rental, not to the machine.
 */
const isOf = (call: Call) => {
  const {rentalId} = call.params
  const asset = rentalId ? found(rentalOf(call).equipment, 'Equipment') : assetOf(call)
  return ({keypad, rental_id}: {keypad: {asset_id: number}; rental_id: number | null}) =>
    rentalId ? rental_id === Number(rentalId) : rental_id === null && keypad.asset_id === asset.asset_id
}

const codesOn = (call: Call) => [...call.data.keypads.assignments.values()].filter(isOf(call))

function assignCode(call: Call) {
  const {data, user, params, body} = call
  const rental = params.rentalId ? rentalOf(call) : undefined
  if (rental && rental.rental_status_id > OFF_RENT) refuse(409, `Rental ${rental.rental_id} has ended.`)
  const {asset_id} = rental ? found(rental.equipment, 'Equipment') : assetOf(call)
  const asset = data.assets.get(asset_id)!
  found(asset.keypad, 'Keypad')
  const code = found(
    data.keypads.codes
      .get(user.company_id)
      ?.find(({keypad_code_id}) => keypad_code_id === body.keypad_code_id),
    'Keypad code',
  )
  if (codesOn(call).some(({keypad_code}) => keypad_code.keypad_code_id === code.keypad_code_id))
    refuse(409, 'This code is on the keypad already.')
  const assignment = assign(code, asset, rental?.rental_id ?? null, data.newId)
  data.keypads.assignments.set(assignment.keypad_code_assignment_id, assignment)
  return answer(201, assignment)
}

/** Marks a code for deletion. It still works until the machine's tracker reports the next time. */
function removeCode(call: Call) {
  const id = Number(call.params.assignmentId)
  const assignment = found(
    codesOn(call).find(({keypad_code_assignment_id}) => keypad_code_assignment_id === id),
    'Keypad code',
  )
  Object.assign(assignment, assignmentStatus(PENDING_DELETION))
  return answer(204)
}

export const keypadRoutes: Routes = {
  'GET /companies/:companyId/keypad-codes': ({data, user}) => data.keypads.codes.get(user.company_id) ?? [],
  'GET /assets/:assetId/keypad-codes': codesOn,
  'GET /rentals/:rentalId/keypad-codes': codesOn,
  'POST /assets/:assetId/assign-keypad-code': assignCode,
  'POST /rentals/:rentalId/assign-keypad-code': assignCode,
  'DELETE /assets/:assetId/assign-keypad-code/:assignmentId': removeCode,
  'DELETE /rentals/:rentalId/assign-keypad-code/:assignmentId': removeCode,
}
