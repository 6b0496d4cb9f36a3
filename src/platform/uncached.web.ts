import type {Uncached} from './uncached.types'

// Don't use a header here: the browser would first ask each server whether it allows the header. Some servers don't.
export const uncached: Uncached = request => ({...request, cache: 'no-store'})
