import type {Uncached} from './uncached.types'

// Not by a header: the browser would first ask each server whether it takes one, and some don't.
export const uncached: Uncached = request => ({...request, cache: 'no-store'})
