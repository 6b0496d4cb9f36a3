import {Kernel} from '../request/Kernel'
import {dispatch, getState, NO_ANSWER, shownToast, startFakeServer} from './fakeServer'
import {assignKeypadCode, fetchKeypadCodes, type KeypadOwner, removeKeypadCode} from './keypads'

jest.mock('@/platform/logError')

const rental: KeypadOwner = {kind: 'rental', id: 4}
const CODES = 'get /rentals/4/keypad-codes'
const ASSIGN = 'post /rentals/4/assign-keypad-code'
const REMOVE = 'delete /rentals/4/assign-keypad-code/31'

const assignment = (keypad_code_assignment_status_id: number) => ({
  keypad_code_assignment_id: 31,
  keypad_code_assignment_status_id,
  keypad_code: {keypad_code_id: 7},
})

it('keeps the known keypad codes if they cannot be reloaded', async () => {
  const {answers} = startFakeServer({[CODES]: [200, [assignment(2)]]})
  await dispatch(fetchKeypadCodes(rental))
  for (const answer of [[200, {message: 'busy'}], [500, []], [NO_ANSWER]] as [number, unknown?][]) {
    answers[CODES] = answer
    await expect(dispatch(fetchKeypadCodes(rental))).rejects.toBeInstanceOf(Error)
    expect(getState().keypadCodes).toMatchObject({byRentalId: {4: [assignment(2)]}, status: 'idle'})
  }
})

it('leaves out an assignment without a keypad code, and shows the others', async () => {
  startFakeServer({[CODES]: [200, [{...assignment(1), keypad_code: null}, assignment(2)]]})
  await dispatch(fetchKeypadCodes(rental))
  expect(getState().keypadCodes.byRentalId).toEqual({4: [assignment(2)]})
})

it('keeps the latest list of codes if an earlier request answers later', async () => {
  startFakeServer({})
  const answer: ((codes: object[]) => void)[] = []
  Kernel.setClient({
    request: () =>
      new Promise(resolve => answer.push(content => resolve({status: 200, ok: true, content, headers: {}}))),
  })
  const loads = [dispatch(fetchKeypadCodes(rental)), dispatch(fetchKeypadCodes(rental))]
  answer[1]([assignment(2)])
  await loads[1]
  answer[0]([])
  await loads[0]
  expect(getState().keypadCodes).toMatchObject({byRentalId: {4: [assignment(2)]}, status: 'idle'})
})

const put = () => assignKeypadCode(rental, 7, 'Yard')
const take = () => removeKeypadCode(rental, 31, 'Yard')
const PUT_FAILED = 'error: Unable to assign keypad code Yard to rental 4.'
const TAKE_FAILED = 'error: Unable to remove keypad code Yard from rental 4.'

it.each([
  ['assigns a code', ASSIGN, [201, {}], put, [], undefined],
  ['assigns a code even if the answer got lost', ASSIGN, [NO_ANSWER], put, [assignment(1)], undefined],
  ['shows an error if assigning a code is refused', ASSIGN, [403], put, [], PUT_FAILED],
  ['shows an error if a colleague is removing the code', ASSIGN, [409], put, [assignment(3)], PUT_FAILED],
  ['removes a code', REMOVE, [204], take, [assignment(2)], undefined],
  ['removes a code after an answer without content', REMOVE, [200], take, [assignment(2)], undefined],
  ['removes a code even if the answer got lost', REMOVE, [NO_ANSWER], take, [assignment(3)], undefined],
  // In these cases, the code still opens the machine.
  ['shows an error if removing a code is refused', REMOVE, [403], take, [assignment(2)], TAKE_FAILED],
  ['shows an error if removing a code fails', REMOVE, [500], take, [assignment(2)], TAKE_FAILED],
  ['shows an error if a removal cannot be confirmed', REMOVE, [NO_ANSWER], take, undefined, TAKE_FAILED],
] as const)('%s', async (_, request, answer, change, codes, toast) => {
  startFakeServer({[request]: [...answer], [CODES]: codes ? [200, codes] : [NO_ANSWER]})
  const outcome = await dispatch(change()).then(
    () => undefined,
    () => 'failed',
  )
  expect(outcome).toBe(toast && 'failed')
  expect(shownToast()).toBe(toast)
})
