import {type QueryKey, useMutation, useQueryClient} from '@tanstack/react-query'

/** A change of the server's records. Once it has succeeded, all answers whose key begins with `stale` are old. */
export function useChange<Change, Answer>(
  send: (change: Change) => Promise<Answer>,
  stale?: (change: Change) => QueryKey,
) {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: send,
    onSuccess: (_, change) => (stale ? cache.invalidateQueries({queryKey: stale(change)}) : undefined),
  })
}
