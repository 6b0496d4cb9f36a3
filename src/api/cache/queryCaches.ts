import type {QueryClient} from '@tanstack/react-query'

/** All that keep answers of the server. Each adds itself, so that sign-out can empty them without loading them. */
export const queryCaches: QueryClient[] = []
