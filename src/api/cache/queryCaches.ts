import type {QueryClient} from '@tanstack/react-query'

/** All caches of server answers. Each cache adds itself, so that the sign-out can empty them without importing them. */
export const queryCaches: QueryClient[] = []
