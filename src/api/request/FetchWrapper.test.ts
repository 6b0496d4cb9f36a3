import {logError} from '@/platform/logError'
import store from '@/store'
import {dismissToast} from '@/store/toast'

import {CHANGE_FAILED, FetchWrapper, getEnvironment} from './FetchWrapper'
import {completer, createPublisher, Emitter, normalizer, responseHandler} from './stream'

jest.mock('@/platform/logError')

const shownToast = () => {
  const {isVisible, message} = store.store.getState().toast
  return isVisible ? [message.type, message.text] : undefined
}

function answerWith(status: number, content: unknown, isChange: boolean) {
  const emitter = Emitter(isChange)
  const publisher = createPublisher(emitter)
  const seen: string[] = []
  FetchWrapper(normalizer(emitter), 'label', {name: 'request'}).subscribe(({name}) => seen.push(name))
  if (status)
    responseHandler({
      response: {status, ok: status < 300, content, headers: {request_id: 'r1'}},
      publisher,
      emitter,
    })
  else publisher('fatalError')
  return seen
}

beforeEach(() => {
  jest.mocked(logError).mockClear()
  store.store.dispatch(dismissToast())
})

const READ = false
const CHANGE = true

it.each([
  [200, READ, {message: 'all is well'}, [], undefined],
  [201, CHANGE, {}, ['created'], undefined],
  [400, READ, {message: {hours: 'too low'}}, ['badRequest'], ['error', '{"hours":"too low"}']],
  [401, READ, undefined, ['unauthorized'], ['error', 'You are unauthorized to perform this action.']],
  [
    403,
    READ,
    {message: 'no'},
    ['forbidden'],
    ['warning', 'You do not have permission to perform this action.'],
  ],
  [404, READ, {}, ['notFound'], ['error', 'Sorry the resource you were looking for could not be found!']],
  [409, READ, {message: 'Locked'}, ['conflict'], ['error', 'Locked']],
  [422, READ, {}, ['error'], undefined],
  [422, CHANGE, {}, ['error'], ['error', CHANGE_FAILED]],
  [
    500,
    CHANGE,
    '<html>',
    ['serverError'],
    ['error', 'The server encountered an error. Please contact engineering.'],
  ],
  [503, READ, {}, ['serviceUnavailable'], undefined],
  [503, CHANGE, {}, ['serviceUnavailable'], ['error', CHANGE_FAILED]],
  [0, READ, undefined, ['fatalError'], undefined],
  [0, CHANGE, undefined, ['fatalError'], ['error', CHANGE_FAILED]],
])('shows the right error, if any, for a %i (change: %s): %j', (status, isChange, content, events, toast) => {
  const seen = answerWith(status, content, isChange)
  expect(seen.filter(name => name !== 'complete')).toEqual(events)
  expect(shownToast()).toEqual(toast)

  const env = getEnvironment()
  const message = toast?.[1]
  if (!toast) expect(logError).not.toHaveBeenCalled()
  else
    expect(logError).toHaveBeenCalledWith(
      `${env} - label ${message}`,
      expect.objectContaining({
        context: {name: 'request', message, requestId: status ? 'r1' : undefined, env},
      }),
    )
})

it('sends all events to a late subscriber, even if another subscriber throws an error', () => {
  const emitter = Emitter()
  const publisher = createPublisher(emitter)
  emitter.subscribe(() => {
    throw new Error('A screen that cannot draw this')
  })
  publisher('starting')
  responseHandler({
    map: {
      200: (_, publish) => {
        publish('deleted')
        completer(emitter, publish)
      },
    },
    response: {status: 200, ok: true, content: null, headers: {}},
    publisher,
    emitter,
  })
  const late: unknown[] = []
  emitter.subscribe(event => late.push(event))
  expect(late).toEqual([{name: 'starting'}, {name: 'deleted'}, {name: 'complete'}])
})
