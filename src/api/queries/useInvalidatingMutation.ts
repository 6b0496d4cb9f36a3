import {type QueryKey, useMutation, useQueryClient} from '@tanstack/react-query'

/** Makes a mutation that changes records on the server. Then all queries whose keys begin with `stale` run again. */
export function useInvalidatingMutation<Change, Answer>(
  send: (change: Change) => Promise<Answer>,
  stale?: (change: Change) => QueryKey,
) {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: send,
    onSuccess: (_, change) => (stale ? cache.invalidateQueries({queryKey: stale(change)}) : undefined),
  })
}
