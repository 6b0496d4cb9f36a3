import {useInfiniteQuery} from '@tanstack/react-query'

import {expectRecord} from '@/api/request/send'
import {WorkOrderEndpoints} from '@/api/resources/workOrders'
import type {KnowledgeBaseEntry} from '@/api-types/workOrders'

const PAGE_SIZE = 20

type Search = {make?: string; model?: string; searchText: string}

const toQuery = ({make, model, searchText}: Search, page_number: number) => ({
  page_number,
  page_size: PAGE_SIZE,
  query: [make, model, searchText.trim()].filter(Boolean).join(' '),
  // Each result must contain all words of a search. With only make and model, one matching word is enough, because
  // requiring all of them may find too little.
  match_all: searchText ? true : undefined,
})

/**
 * Removes double entries. If a new entry is added between two requests, an old one moves to the
 * next page and comes again.
 */
const withoutDoubles = (entries: KnowledgeBaseEntry[]) => [
  ...new Map(entries.map(entry => [entry.id, entry])).values(),
]

/**
 * Returns what was found so far. Each search has its own entry in the cache, so its answer can't
 * appear in another search.
 */
export function useKnowledgeBase(search: Search) {
  const {data, isPending, isLoadingError, refetch, ...pages} = useInfiniteQuery({
    queryKey: ['knowledge-base', search],
    queryFn: ({pageParam}) =>
      expectRecord<KnowledgeBaseEntry[]>(
        WorkOrderEndpoints.fetchWorkOrderKnowledgeBase({search: toQuery(search, pageParam)}),
      ),
    initialPageParam: 1,
    getNextPageParam: (page, all) => (page.length < PAGE_SIZE ? undefined : all.length + 1),
    gcTime: 0,
    staleTime: Infinity,
    retry: false, // the screen offers to try again
  })
  const {hasNextPage, isFetchingNextPage, isFetchNextPageError, fetchNextPage} = pages

  return {
    entries: withoutDoubles(data?.pages.flat() ?? []),
    isLoading: isPending,
    hasFailed: isLoadingError,
    reload: refetch,
    isLoadingMore: isFetchingNextPage,
    hasMoreFailed: isFetchNextPageError && !isFetchingNextPage,
    loadMore: () => {
      if (hasNextPage && !isFetchingNextPage) void fetchNextPage()
    },
  }
}
