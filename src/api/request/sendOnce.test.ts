import {sendIdempotent} from './sendOnce'

it.each<[string, unknown, isGone: boolean]>([
  ['only the answer got lost', new Error('offline'), true],
  ['the request got lost', new Error('offline'), false],
  ['somebody was faster', {status: 404}, true],
  ['something else is missing', {status: 404}, false],
  ['the server refuses', {status: 403}, false],
])('knows whether something is deleted when %s', async (_, failure, isGone) => {
  const deletion = sendIdempotent({send: () => Promise.reject(failure), find: async () => isGone})
  if (isGone) await expect(deletion).resolves.toBe(true)
  else await expect(deletion).rejects.toBe(failure)
})
