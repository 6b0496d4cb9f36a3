import {useInfiniteQuery} from '@tanstack/react-query'

import {expectRecord} from '@/api/request/expectRecord'
import {WorkOrderEndpoints} from '@/api/resources/workOrders'
import type {KnowledgeBaseEntry} from '@/api-types/workOrders'

const PAGE_SIZE = 20

type Search = {make?: string; model?: string; searchText: string}

const toQuery = ({make, model, searchText}: Search, page_number: number) => ({
  page_number,
  page_size: PAGE_SIZE,
  query: [make, model, searchText].filter(Boolean).join(' '),
  // What the user looks for must be in each entry. Make and model alone may say too much.
  match_all: searchText ? true : undefined,
})

/** Between two pages, a new entry may have moved an old one on to the next. */
const withoutDoubles = (entries: KnowledgeBaseEntry[]) => [
  ...new Map(entries.map(entry => [entry.id, entry])).values(),
]

/** What was found so far. Each search has a place of its own, so an answer can't come into another one. */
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
