import {sendIdempotent} from './sendOnce'

it.each<[string, unknown, isGone: boolean]>([
  ['done if only the answer got lost', new Error('offline'), true],
  ['failed if the request got lost', new Error('offline'), false],
  ['done if somebody else has already deleted the record', {status: 404}, true],
  ['failed after a 404 if the record still exists', {status: 404}, false],
  ['failed if the server refuses it', {status: 403}, false],
])('reports a deletion as %s', async (_, failure, isGone) => {
  const deletion = sendIdempotent({send: () => Promise.reject(failure), find: async () => isGone})
  if (isGone) await expect(deletion).resolves.toBe(true)
  else await expect(deletion).rejects.toBe(failure)
})
