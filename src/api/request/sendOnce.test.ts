import {deleteOnce} from './sendOnce'

it.each<[string, unknown, isGone: boolean, isDone: boolean]>([
  ['only the answer got lost', new Error('offline'), true, true],
  ['the request got lost', new Error('offline'), false, false],
  ['somebody was faster', {status: 404}, true, true],
  ['something else is missing', {status: 404}, false, false],
  ['the server refuses', {status: 403}, true, false],
])('knows whether something is deleted when %s', async (_, failure, isGone, isDone) => {
  const deletion = deleteOnce({send: () => Promise.reject(failure), isGone: async () => isGone})
  if (isDone) await expect(deletion).resolves.toBeUndefined()
  else await expect(deletion).rejects.toBe(failure)
})
