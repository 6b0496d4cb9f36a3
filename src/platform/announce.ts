import type {Announce} from './announce.types'

/** Does nothing, because Android and browsers read live regions themselves. */
export const announce: Announce = () => {}
